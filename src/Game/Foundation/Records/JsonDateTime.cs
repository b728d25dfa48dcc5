namespace Utilities;

/// <summary>A moment as saved records keep it: the 100-nanosecond steps since the year 1601, UTC.</summary>
public struct JsonDateTime
{
    public long value;

    public static implicit operator DateTime(JsonDateTime saved) => DateTime.FromFileTimeUtc(saved.value);

    /// <summary>What was before all steps, such as a moment that was never set, is the first one.</summary>
    public static implicit operator JsonDateTime(DateTime time) => new() { value = time.Year < 1602 ? 0 : time.ToFileTime() };
}

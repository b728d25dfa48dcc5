using Engine.Interface;

namespace Game.Look;

/// <summary>How long something takes or has left, and when it was.</summary>
public static class Clocks
{
    /// <summary>The two largest units that say something: "3h 12m".</summary>
    public static string InWords(TimeSpan time)
    {
        var texts = Texts.Current;
        time = TimeSpan.FromSeconds(Math.Ceiling(Math.Max(0, time.TotalSeconds)));
        ReadOnlySpan<(int Count, string Unit)> units =
            [(time.Days, "Common.Days"), (time.Hours, "Common.Hours"), (time.Minutes, "Common.Minutes"), (time.Seconds, "Common.Seconds")];
        var first = 0;
        while (first < units.Length - 1 && units[first].Count == 0) first++;
        var words = $"{units[first].Count}{texts[units[first].Unit]}";
        return first < units.Length - 1 && units[first + 1] is { Count: > 0 } next ? $"{words} {next.Count}{texts[next.Unit]}" : words;
    }

    /// <summary>When something happened, as the chosen language writes it: "12/5/2026 2:30 PM".</summary>
    public static string Moment(DateTime utc) => utc.ToLocalTime().ToString("g", Texts.Current.Culture);

    /// <summary>Lets the words tell how long something still takes, second by second.</summary>
    public static Text Counts(this Text text, Func<TimeSpan> left) =>
        text.Follows(() => (long)Math.Ceiling(left().TotalSeconds), static seconds => InWords(TimeSpan.FromSeconds(seconds)));
}

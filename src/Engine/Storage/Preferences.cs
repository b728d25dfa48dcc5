/*
 * Keeps all values as text in one sorted dictionary, which is loaded from the profile when the
 * object is made and written back whole. Getters and setters touch memory only; a change goes
 * through SaveSoon, which sets a flag and schedules Save. Save, which Dispose calls too, does
 * nothing unless the flag is set.
 */
using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Numbers and words that this process remembers by key. Changes are on the disk a frame later.</summary>
public sealed class Preferences : IDisposable
{
    const string FileName = "preferences.json";

    public static Preferences Current => World.Current.Slot<Preferences>();

    readonly World world = World.Current;
    readonly ProfileFiles files = ProfileFiles.Current;
    readonly SortedDictionary<string, string> values;
    bool changed;

    /// <summary>
    /// Starts empty when the file is missing or unreadable. The saved entries are copied because
    /// the deserialized dictionary would order and match keys by the culture, not ordinally.
    /// </summary>
    public Preferences() => values = files.Read(FileName, content =>
        JsonSerializer.Deserialize<SortedDictionary<string, string>>(content)) is { } saved
            ? new(saved, StringComparer.Ordinal)
            : new(StringComparer.Ordinal);

    public bool Has(string key) => values.ContainsKey(key);

    public string GetString(string key, string missing = "") => values.GetValueOrDefault(key, missing);

    public int GetInt(string key, int missing = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : missing;

    public float GetFloat(string key, float missing = 0) =>
        float.TryParse(GetString(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
            ? value : missing;

    public void Set(string key, string value)
    {
        if (values.TryGetValue(key, out var old) && old == value) return;
        values[key] = value;
        SaveSoon();
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    /// <summary>
    /// The invariant culture keeps the text independent of the machine's language: 1.5 isn't saved
    /// as "1,5", which GetFloat would reject and answer with the fallback.
    /// </summary>
    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Delete(string key)
    {
        if (values.Remove(key)) SaveSoon();
    }

    public void DeleteAll()
    {
        values.Clear();
        SaveSoon();
    }

    /// <summary>Many changes of one frame cost one file.</summary>
    void SaveSoon()
    {
        if (changed) return;
        changed = true;
        world.Scheduler.After(0, Save, realTime: true);
    }

    public void Save()
    {
        if (!changed) return;
        changed = false;
        files.Write(FileName, JsonSerializer.SerializeToUtf8Bytes(values));
    }

    void IDisposable.Dispose() => Save();
}

using System.Globalization;
using System.Text.Json;
using Entry = System.Collections.Generic.Dictionary<string, string>;

namespace Engine;

/// <summary>
/// The table "UI Text": what the interface says, in the language that was chosen. Each file of assets/texts holds the
/// words of one subject, with all languages side by side:
/// <code>"Level": { "en-US": "Level {LVL}", "tr-TR": "Seviye {LVL}" }</code>
/// </summary>
public sealed class Texts
{
    public static Texts Current => World.Current.Slot<Texts>();

    readonly World world = World.Current;
    Dictionary<string, Entry>? table;

    /// <summary>The languages that the game speaks. The first one stands in where another lacks a text.</summary>
    public IReadOnlyList<string> Locales { get; } = ["en-US", "tr-TR"];

    /// <summary>The chosen one of <see cref="Locales"/>.</summary>
    public string Locale
    {
        get;
        set
        {
            if (field == value) return;
            if (!Locales.Contains(value)) throw new ArgumentException($"The game does not speak {value}.");
            field = value;
            Culture = CultureInfo.GetCultureInfo(value);
            Version++;
            Changed?.Invoke();
        }
    } = "en-US";

    /// <summary>How the chosen language writes numbers and dates.</summary>
    public CultureInfo Culture { get; private set; } = CultureInfo.GetCultureInfo("en-US");

    /// <summary>How many of something, as players read it: 12,480. Nothing when it isn't known.</summary>
    public static string Number(long? count) => count?.ToString("N0", Current.Culture) ?? "";

    /// <summary>Raised after another language was chosen.</summary>
    public event Action? Changed;

    /// <summary>Counts the changes of language.</summary>
    public int Version { get; private set; }

    /// <summary>A text as the table holds it. Where one is missing, its key shows.</summary>
    public string this[string key]
    {
        get
        {
            table ??= Load();
            if (!table.TryGetValue(key, out var entry)) return key;
            return entry.TryGetValue(Locale, out var text) || entry.TryGetValue(Locales[0], out text) ? text : key;
        }
    }

    /// <summary>Whether there is a text in some language, so that no other language has to stand in.</summary>
    public bool Has(string key, string locale) =>
        (table ??= Load()).TryGetValue(key, out var entry) && entry.ContainsKey(locale);

    Dictionary<string, Entry> Load()
    {
        var all = new Dictionary<string, Entry>();
        var folder = world.Settings.File("texts");
        if (!Directory.Exists(folder)) return all;
        foreach (var file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
        {
            var subject = JsonSerializer.Deserialize<Dictionary<string, Entry>>(File.ReadAllText(file))!;
            foreach (var (key, entry) in subject)
                if (!all.TryAdd(key, entry)) world.Logger.Error($"The text {key} is given twice, again in {file}.");
        }
        return all;
    }
}

using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// A text of the table with the values of its variables: <c>new LocalizedText("Level") { ["LVL"] = 3 }</c>. Whoever
/// shows it compares <see cref="Value"/> with what it shows: the same string comes back until something changes.
/// </summary>
public sealed partial class LocalizedText(string key = "")
{
    readonly Dictionary<string, object?> variables = [];
    string? value;
    int version;

    public string Key
    {
        get;
        set => (field, this.value) = (value, null);
    } = key;

    /// <summary>A variable, which the text names in braces. Numbers are written as the language does.</summary>
    public object? this[string variable]
    {
        get => variables.GetValueOrDefault(variable);
        set
        {
            if (variables.TryGetValue(variable, out var old) && Equals(old, value)) return;
            variables[variable] = value;
            this.value = null;
        }
    }

    public string Value
    {
        get
        {
            var texts = Texts.Current;
            if (value is not null && version == texts.Version) return value;
            version = texts.Version;
            return value = Write(texts);
        }
    }

    string Write(Texts texts) => Variable.Replace(texts[Key], match =>
        variables.TryGetValue(match.Groups[1].Value, out var found)
            ? string.Format(texts.Culture, "{0}", found)
            : match.Value);

    public override string ToString() => Value;

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Variable { get; }
}

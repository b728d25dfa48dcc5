namespace Workbench;

/// <summary>
/// A command line such as "name file.png --size 1080x1920 --at 2": plain words in order, and switches with a value.
/// </summary>
sealed class Arguments(string[] words)
{
    readonly List<string> plain = [.. words.Where((word, i) => !IsSwitch(word) && (i == 0 || !IsSwitch(words[i - 1])))];

    static bool IsSwitch(string word) => word.StartsWith("--", StringComparison.Ordinal);

    public string? this[string name] =>
        Array.IndexOf(words, $"--{name}") is >= 0 and var i ? words.ElementAtOrDefault(i + 1) : null;

    public Arguments With(string name, string value) => new([.. words, $"--{name}", value]);

    public bool Has(string name) => words.Contains($"--{name}");

    public IEnumerable<string> WordsFrom(int index) => plain.Skip(index);

    public double Number(string name, double otherwise) =>
        this[name] is { } text ? double.Parse(text, System.Globalization.CultureInfo.InvariantCulture) : otherwise;

    public string? Word(int index) => plain.ElementAtOrDefault(index);

    public string Word(int index, string what) =>
        plain.ElementAtOrDefault(index) ?? throw new ArgumentException($"{what} is missing.");
}

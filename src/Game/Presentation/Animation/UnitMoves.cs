using System.Collections.Concurrent;
using System.Text.Json;

namespace Game.Presentation;

/// <summary>
/// What a unit shows in each state and at each event: a line of "assets/data/moves.json". "+Idle" and "-Idle" turn a
/// switch of its animator on and off, "!Fire" pulls a trigger, "@Spawn" plays a state and "~Death" fades to one; any
/// other word is an action of <see cref="UnitAnimationController"/>. Of words with "|" between them each has its turn,
/// of those with "?" one is drawn.
/// </summary>
public sealed record UnitMoves
{
    static readonly ConcurrentDictionary<string, (char Sign, string Name)[]> lines = new();

    public string Stopped { get; init; } = "";
    public string Moving { get; init; } = "";
    public string Attacking { get; init; } = "";

    /// <summary>In the second way of attacking, if it is not like the first.</summary>
    public string? Attacking2 { get; init; }
    public string Stealth { get; init; } = "";

    /// <summary>At every shot or blow.</summary>
    public string Attack { get; init; } = "";
    /// <summary>When it takes aim, a moment before each blow.</summary>
    public string LookAt { get; init; } = "face !WindUp";

    /// <summary>When something stuns it; like <see cref="Stopped"/> unless told otherwise.</summary>
    public string? Idle { get; init; }
    public string Spawn { get; init; } = "";
    public string Death { get; init; } = "";

    /// <summary>When it comes to be and when it ends.</summary>
    public string Attached { get; init; } = "";
    public string Detached { get; init; } = "";

    /// <summary>Names that only code uses.</summary>
    public string Also { get; init; } = "";

    IEnumerable<(char Sign, string Name)> Words => Read(
        string.Join(' ', Stopped, Moving, Attacking, Attacking2, Stealth, Attack, LookAt, Idle, Spawn, Death, Attached,
            Also)
        .Replace('|', ' ').Replace('?', ' '));

    public IReadOnlyList<string> Bools => Named("+-");
    public IReadOnlyList<string> Triggers => Named("!");
    public IReadOnlyList<string> States => Named("@~");

    /// <summary>Words without a sign: the actions that it asks for.</summary>
    public IReadOnlyList<string> Actions => Named(" ");

    List<string> Named(string signs) => [.. Words.Where(w => signs.Contains(w.Sign)).Select(w => w.Name).Distinct()];

    /// <summary>The words of a line with their signs. Names are written with "." for a blank.</summary>
    internal static (char Sign, string Name)[] Read(string line) => lines.GetOrAdd(line, static line =>
        [.. line.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static word =>
            word.Contains('|') ? ('|', word) : word.Contains('?') ? ('?', word)
                : char.IsLetter(word[0]) ? (' ', word) : (word[0], word[1..].Replace('.', ' ')))]);

    public static IReadOnlyDictionary<string, UnitMoves> Of(World world) =>
        ReadOnce<Dictionary<string, UnitMoves>>.Of(world.Options.AssetFolder, static folder =>
            JsonSerializer.Deserialize<Dictionary<string, UnitMoves>>(
                File.ReadAllText(Path.Combine(folder, "data", "moves.json")), DataFormat.Options)!);
}

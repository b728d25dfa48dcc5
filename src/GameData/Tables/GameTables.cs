using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace GameData;

/// <summary>The tables that game, match server and backend share: the files of "data" below the assets' folder.</summary>
public sealed class GameTables
{
    static readonly ConcurrentDictionary<string, Lazy<GameTables>> read = new();

    static readonly JsonSerializerOptions format = new()
    {
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    readonly Dictionary<string, CardRow> byName;

    GameTables(string assetFolder)
    {
        Cards = Read<CardRow>("cards.json");
        Towers = Read<TowerRow>("towers.json");
        byName = Cards.ToDictionary(card => card.Name, StringComparer.Ordinal);

        IReadOnlyList<T> Read<T>(string file) =>
            JsonSerializer.Deserialize<T[]>(File.ReadAllText(Path.Combine(assetFolder, "data", file)), format)!;
    }

    /// <summary>Reads the tables once in a process; they never change.</summary>
    public static GameTables Of(string assetFolder) =>
        read.GetOrAdd(assetFolder, static folder => new(() => new GameTables(folder))).Value;

    public IReadOnlyList<CardRow> Cards { get; }
    public IReadOnlyList<TowerRow> Towers { get; }

    public CardRow? Card(string name) => byName.GetValueOrDefault(name);
}

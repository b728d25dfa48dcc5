using System.Text.Json;
using System.Text.Json.Serialization;
using _Scripts.ShopSystem;
using VelnorHttpService;
using VelnorHttpService.Velnor.CardService.Dto;

namespace GameData;

/// <summary>
/// The tables that game, match server and backend share: the files of "data" below the assets' folder.
/// </summary>
public sealed class GameTables
{
    static readonly JsonSerializerOptions format = new()
    {
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    readonly string folder;
    readonly Dictionary<string, CardRow> byName;
    readonly Dictionary<string, CardRow> byId;
    readonly Dictionary<string, CardDto> records;

    GameTables(string assetFolder)
    {
        folder = Path.Combine(assetFolder, "data");
        Cards = Read<CardRow[]>("cards");
        Towers = Read<TowerRow[]>("towers");
        byName = Cards.ToDictionary(card => card.Name, StringComparer.Ordinal);
        byId = Cards.ToDictionary(card => card.Id, StringComparer.Ordinal);

        Arenas = Read<ArenaRow[]>("economy/arenas");
        BotNames = Read<string[]>("economy/bot-names");
        FirstNames = Read<string[]>("economy/first-names");
        Chests = Read<ChestRow[]>("economy/chests");
        DailyOffer = Read<DailyOfferRow[]>("economy/daily-offer");
        DailyRewards = Read<Reward[][]>("economy/daily-rewards");
        Levels = new(Read<LevelRow[]>("economy/levels"));
        Match = Read<MatchRules>("economy/match");
        NewPlayer = Read<NewPlayerRules>("economy/new-player");
        Pass = Read<PassTable>("economy/pass");
        Products = Read<ProductRow[]>("economy/products");
        Shelves = Read<ShopData[]>("economy/shelves");
        Boosters = Read<BoosterRow[]>("economy/boosters");
        Upgrades = Read<UpgradeTable>("economy/upgrades");
        Chains = Read<ChainRow[]>("chain/chains");
        Figures = Read<FigureRow[]>("chain/figures");
        Catalogue = [.. Cards.Select(Describe)];
        records = Catalogue.ToDictionary(card => card.Id, StringComparer.Ordinal);
    }

    /// <summary>Reads the tables once in a process; they never change.</summary>
    public static GameTables Of(string assetFolder) =>
        ReadOnce<GameTables>.Of(assetFolder, static folder => new(folder));

    public IReadOnlyList<CardRow> Cards { get; }
    public IReadOnlyList<TowerRow> Towers { get; }

    public IReadOnlyList<ChainRow> Chains { get; }
    public IReadOnlyList<FigureRow> Figures { get; }

    /// <summary>The cards with all their numbers, as they travel.</summary>
    public IReadOnlyList<CardDto> Catalogue { get; }

    /// <summary>From the lowest on.</summary>
    public IReadOnlyList<ArenaRow> Arenas { get; }

    /// <summary>What bots are called: the names are such as players choose.</summary>
    public IReadOnlyList<string> BotNames { get; }

    /// <summary>With a number behind it each is the name of a new player.</summary>
    public IReadOnlyList<string> FirstNames { get; }
    public IReadOnlyList<ChestRow> Chests { get; }
    public IReadOnlyList<DailyOfferRow> DailyOffer { get; }

    /// <summary>What each day brings.</summary>
    public IReadOnlyList<IReadOnlyList<Reward>> DailyRewards { get; }
    public LevelTable Levels { get; }
    public MatchRules Match { get; }
    public NewPlayerRules NewPlayer { get; }
    public PassTable Pass { get; }
    public IReadOnlyList<ProductRow> Products { get; }

    /// <summary>How the shop shows its products, in the order in which they stand there.</summary>
    public IReadOnlyList<ShopData> Shelves { get; }
    public IReadOnlyList<BoosterRow> Boosters { get; }
    public UpgradeTable Upgrades { get; }

    public CardRow? Card(string name) => byName.GetValueOrDefault(name);
    public CardRow? CardById(string id) => byId.GetValueOrDefault(id);

    /// <summary>A card with all its numbers.</summary>
    public CardDto Record(string id) => records[id];

    /// <summary>A player's towers in the order in which readers find them: base, side tower, built tower.</summary>
    public List<TowerDto> TowersAt(int level) =>
        [.. new[] { TowerType.Base, TowerType.Guard, TowerType.Constructable }
            .Select(type => Towers.First(tower => tower.Type == type).ToDto(level))];

    /// <summary>The arena that some trophies reach.</summary>
    public ArenaRow ArenaAt(long trophies) => Arenas.Last(arena => arena.Trophies <= trophies);

    CardDto Describe(CardRow card)
    {
        var record = card.ToDto();
        record.UpgradeRequirements = Upgrades.Of(card.Rarity);
        return record;
    }

    T Read<T>(string name)
    {
        var file = Path.Combine(folder, name + ".json");
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(file), format)!;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{name}.json: {error.Message}", error);
        }
    }
}

using GameCore.Bots;
using GameCore.Multiplayer;
using GameData;
using Units;
using VelnorHttpService;

namespace Workbench.Battle;

/// <summary>
/// A whole match between two simulated players, on the same server that people play on: from the battle scene to the
/// record of the winner. The same seed gives the same match.
/// </summary>
public sealed class Duel : IDisposable
{
    public const int Blue = 2, Red = 3, DeckSize = 8;

    const double LongestMatch = 600;

    readonly LocalMatchHistory history = new();
    readonly List<SimulatedPlayer> players = [];
    readonly Dictionary<int, BotBrain> bots = [];

    readonly Dictionary<int, (Fighter Fighter, BotProfile Profile)> fighters = [];

    /// <summary>With decks by chance, between bots of some skill, or else between two simulated players.</summary>
    public Duel(ulong seed, GameMode mode = GameMode.Clash, int level = 1, (float Blue, float Red)? botSkills = null)
        : this(WorldOf(seed), mode, Fighter.Anybody(level, botSkills?.Blue), Fighter.Anybody(level, botSkills?.Red)) { }

    /// <summary>Between two who have their own cards, as players have who meet.</summary>
    public Duel(ulong seed, Fighter blue, Fighter red) : this(WorldOf(seed), GameMode.Clash, blue, red) { }

    public Duel(World world, GameMode mode, int level) : this(world, mode, Fighter.Anybody(level), Fighter.Anybody(level)) { }

    Duel(World world, GameMode mode, Fighter blue, Fighter red)
    {
        World = world;
        World.Run(() =>
        {
            TestMatch.Open(mode, history, tables => (BlueDeck, RedDeck) = (Join(Blue, blue, tables), Join(Red, red, tables)));
            Listen();
            World.On(Phase.Simulate, Think);
        });
    }

    static World WorldOf(ulong seed) => new(new() { Seed = seed, StartUtc = DateTime.UnixEpoch });

    public World World { get; }
    public IReadOnlyList<Card> BlueDeck { get; private set; } = [];
    public IReadOnlyList<Card> RedDeck { get; private set; } = [];
    public Dictionary<(int Team, string Card), int> Plays { get; } = [];

    /// <summary>The winner's team; -1 for a draw, none while the match runs.</summary>
    public int? Winner { get; private set; }
    public bool HadOvertime { get; private set; }
    public bool HadTieBreaker { get; private set; }

    /// <summary>Seconds from the first round to the end.</summary>
    public double Length { get; private set; }

    /// <summary>What the backend has been told in the end.</summary>
    public HistoryEndDto? Result => history.Ended.SingleOrDefault();

    /// <summary>What happens, with the seconds since the match began.</summary>
    public event Action<double, string>? Happened;

    double startedAt;

    List<Card> Join(int team, Fighter fighter, GameTables tables)
    {
        var profile = fighter.Brings();
        fighters[team] = (fighter, profile);
        var deck = profile.Draw();
        TestMatch.Join(team, tables, profile.BotTowerAndBaseLevel, Skirmish.Side(team), deck,
            name => profile.BotDeck.Find(card => card.Card == name)?.CardLevel ?? 1);
        return deck;
    }

    void Listen()
    {
        ServerUnitManager.OnServerCardSpawn += (card, unit, team) => CountPlay(card, unit, team);
        ServerMatchManager.TowerDestroyed += team => Tell($"{Skirmish.Side(team)} loses a tower");
        ServerMatchManager.MatchOvertime += () => Tell("overtime", HadOvertime = true);
        ServerMatchManager.MatchTieBreaker += () => Tell("tie-breaker", HadTieBreaker = true);
        ServerMatchManager.MatchEnded += winner =>
        {
            (Winner, Length) = (winner, Seconds);
            Tell(winner == -1 ? "a draw" : $"{Skirmish.Side(winner)} wins");
        };
    }

    /// <summary>Seconds since the first round began.</summary>
    public double Seconds => World.Time.FixedNow - startedAt;

    void Tell(string text, bool _ = true) => Happened?.Invoke(Seconds, text);

    double lastPlay = -1;

    /// <summary>A card counts once, however many units it has.</summary>
    void CountPlay(Card card, BasicUnitBehaviour? unit, int team)
    {
        if (lastPlay == World.Time.FixedNow && lastCard == (team, card.Name)) return;
        (lastPlay, lastCard) = (World.Time.FixedNow, (team, card.Name));
        Plays[lastCard] = Plays.GetValueOrDefault(lastCard) + 1;
        if (Explains && ServerPlayerManager.Instance!.GetPlayerInfoByConnectionId(team)!.IsBot) return; // it tells more itself
        var at = unit.Exists() ? $" at {unit.Self.Position.X:0.0} {unit.Self.Position.Z:0.0}" : "";
        Tell($"{Skirmish.Side(team)} plays {card.Name}{at}");
    }

    (int, string) lastCard;

    /// <summary>Plays until the server has shut itself down.</summary>
    public void Play()
    {
        while (!World.IsQuitting && World.Time.FixedNow < LongestMatch) World.Step();
    }

    float gainSpeed = 1;

    void Think()
    {
        if (startedAt == 0)
        {
            if (!SceneSetupManager.CurrentInstance.SetupCompleted) return;
            startedAt = World.Time.FixedNow;
            Add(Blue, BlueDeck);
            Add(Red, RedDeck);
            ServerMatchManager.Instance.StartGame(GameStartType.MainRound);
        }
        if (Winner is not null || !SceneSetupManager.CurrentInstance.StartGameSetupCompleted) return;
        if (ServerEnergyController.EnergyGainSpeedMultiplier is var speed && speed != gainSpeed)
            Tell($"energy grows {gainSpeed = speed} times as fast");
        foreach (var player in players) player.Think();
    }

    void Add(int team, IReadOnlyList<Card> deck)
    {
        var (fighter, profile) = fighters[team];
        if (fighter.Skill < 0)
        {
            players.Add(new(team, team == Blue, deck));
            return;
        }
        var isEven = fighter.IsPerson && !Follows;
        ServerPlayerManager.Instance!.GetPlayerInfoByConnectionId(team)!.IsBot = true;
        if (!isEven) ServerPlayerManager.Instance.BotOpponentPlayer = new() { SkillModifierRange = fighter.Skill };
        var bot = bots[team] = BotBrain.Add(team, new() { BotDeck = [.. deck.Select(card => profile.BotDeck.Find(own => own.Card == card.Name)!)] },
            isEven ? fighter.Skill : null);
        bot.Measured += (time, bytes) => Thoughts.Add((time.TotalMilliseconds, bytes));
        if (Explains) bot.Explained += text => Tell($"{Skirmish.Side(team)} {text}");
    }

    public float EnergyOf(int team) => bots.TryGetValue(team, out var bot)
        ? bot.BotEnergyController.CurrentEnergy : ServerEnergyController.GetControllerByTeamID(team)!.CurrentEnergy;

    /// <summary>Milliseconds and bytes of each time that a bot has thought.</summary>
    public List<(double Time, long Bytes)> Thoughts { get; } = new(10000);

    /// <summary>Whether the skill is only that of the beginning, and then follows the match as against people.</summary>
    public bool Follows { get; init; }

    /// <summary>Whether the bots tell their reasons.</summary>
    public bool Explains { get; init; }

    public void Dispose() => World.Dispose();
}

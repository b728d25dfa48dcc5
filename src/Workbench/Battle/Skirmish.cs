using Engine.Network;
using GameCore.AdressableManagement;
using GameCore.Multiplayer;
using GameData;
using Units;

namespace Workbench.Battle;

/// <summary>A world with the battleground and two sides, where units are put down by hand and fight it out.</summary>
public sealed class Skirmish : IDisposable
{
    public const int Blue = 2, Red = 3;

    Referee referee = null!;

    public Skirmish(ulong seed = 1, int level = 1, bool hasRiver = true, bool hasClient = false)
        : this(new World(new() { Seed = seed, StartUtc = DateTime.UnixEpoch }), level, hasRiver, hasClient) { }

    /// <summary>In a world that may also be seen: then this process is a player too, the blue one.</summary>
    public Skirmish(World world, int level = 1, bool hasRiver = true, bool hasClient = false)
    {
        World = world;
        World.Run(() =>
        {
            UnitTemplates.Define(World);
            BattleNetwork.Define();
            _ = hasClient ? Network.Current.StartSinglePlayer() : Network.Current.StartServer();
            if (hasClient)
            {
                ClientPlayerManager.PlayerInfos = [new() { Id = Blue, IsMe = true }, new() { Id = Red }];
                World.Spawn(new SceneObject("Events") { new GlobalEntityEventListener() });
            }
            World.Spawn(new SceneObject("Referee") { (referee = new(this)) });
            var tables = GameTables.Current;
            AllCardsList.Instance = AllCardsList.Of(tables);
            TestMatch.Join(Blue, tables, level);
            TestMatch.Join(Red, tables, level);
            World.Spawn(Battleground.Build(hasRiver));
        });
    }

    public World World { get; }

    /// <summary>Whether the units act.</summary>
    public bool GamePlaying
    {
        get => referee.GamePlaying;
        set => referee.Play(value);
    }

    /// <summary>What has happened, with the seconds at which it did.</summary>
    public List<string> Timeline { get; } = [];

    public IReadOnlyList<BasicUnitBehaviour> Units => Ask(() => ObjectiveTargetManager.Instance.AllUnits.ToList());

    public T Ask<T>(Func<T> question) => World.Run(question);

    /// <summary>Puts a unit down for a team.</summary>
    public BasicUnitBehaviour Place(string name, int team, float x, float z)
    {
        Load(name);
        return Put(name, team, x, z);
    }

    /// <summary>The same for a unit that has been loaded.</summary>
    public BasicUnitBehaviour Put(string name, int team, float x, float z) =>
        Ask(() =>
        {
            var entity = ServerUnitManager.Instance.SummonUnit(UnitTemplates.IdOf(name), new(x, 0, z),
                Quaternion.Identity, team, null);
            var unit = entity.Self.Require<BasicUnitBehaviour>();
            unit.OnDeath += () => Note($"{Side(team)} {name} falls");
            return unit;
        });

    void Load(string name)
    {
        if (Ask(() => AddressableManager.ZarnPrefabDictionary.ContainsKey(UnitTemplates.IdOf(name)))) return;
        var load = Ask(() => UnitTemplates.Load(name));
        for (var tries = 0; !load.IsCompleted && tries < 100; tries++) World.Step();
        load.GetAwaiter().GetResult();
    }

    /// <summary>Gives each side its base and towers.</summary>
    public void PlaceObjectives()
    {
        Load("BaseBlue");
        Load("TowerBlue");
        PutObjectives();
    }

    public void PutObjectives()
    {
        foreach (var (team, z) in new[] { (Blue, -1), (Red, 1) })
        {
            var (main, left, right) = (Put("BaseBlue", team, 0, 13 * z), Put("TowerBlue", team, -5.5f, 9 * z),
                Put("TowerBlue", team, 5.5f, 9 * z));
            World.Run(() => ObjectiveTargetManager.Instance.TeamObjectivesList.Add(new(team, main, left, right)));
        }
    }

    public static string Side(int team) => team == Blue ? "blue" : "red";

    void Note(string text) => Timeline.Add($"{World.Time.FixedNow,6:0.0} s  {text}");

    /// <summary>Knows no rounds and no winner: only notes what falls.</summary>
    sealed class Referee(Skirmish fight) : ClashMatchManager
    {
        public void Play(bool on) => GamePlaying = on;

        public override void RegisterTowerDestroyed(int team, bool XIsPositive, bool deathByBaseKill) => fight.Note(
            $"{Side(team)} loses its {(XIsPositive ? "right" : "left")} tower{(deathByBaseKill ? " with its base" : "")}");

        public override void RegisterBaseDestroyed(int team)
        {
            fight.Note($"{Side(team)} loses its base");
            GamePlaying = false;
        }
    }

    public void Dispose() => World.Dispose();
}

using Engine.Network;
using GameCore.Multiplayer;
using GameData;
using Units;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Battle;

/// <summary>A world with the battleground and two sides, where units are put down by hand and fight it out.</summary>
public sealed class Skirmish : IServerMatchManager, IDisposable
{
    public const int Blue = 2, Red = 3;

    public Skirmish(ulong seed = 1, int level = 1, bool hasRiver = true)
    {
        World = new(new() { Seed = seed, StartUtc = DateTime.UnixEpoch });
        World.Run(() =>
        {
            UnitTemplates.Define(World);
            Network.Current.Entities.Templates = new AddressableZarnPrefabPool();
            Network.Current.StartServer(new() { Schema = BattleSchema.Table });
            ServerMatchManager.Instance = this;
            var tables = GameTables.Of(World.Options.AssetFolder);
            AllCardsList.Instance = AllCardsList.Of(tables);
            Join(Blue, tables, level);
            Join(Red, tables, level);
            World.Spawn(Battleground.Build(hasRiver));
        });
    }

    public World World { get; }
    public bool GamePlaying { get; set; } = true;

    /// <summary>What has happened, with the seconds at which it did.</summary>
    public List<string> Timeline { get; } = [];

    public IReadOnlyList<BasicUnitBehaviour> Units => Ask(() => ObjectiveTargetManager.Instance.AllUnits.ToList());

    static void Join(int team, GameTables tables, int level)
    {
        var players = ServerPlayerManager.Instance!;
        players.playerInfos.Add(new() { Id = team, TeamState = new() });
        players.serverUserInfos.Add(new()
        {
            ConnectionId = team,
            Inventory = new()
            {
                CardInventoryDto = [.. tables.Cards.Select(card => new InventoryDto { CardId = card.Id, Level = level })],
                TowerDtos = [.. tables.Towers.Select(tower => tower.ToDto(level))],
            },
        });
    }

    public T Ask<T>(Func<T> question)
    {
        var answer = default(T)!;
        World.Run(() => answer = question());
        return answer;
    }

    /// <summary>Puts a unit down for a team.</summary>
    public BasicUnitBehaviour Place(string name, int team, float x, float z)
    {
        Load(name);
        return Ask(() =>
        {
            var entity = ServerUnitManager.Instance.SummonUnit(UnitTemplates.IdOf(name), new(x, 0, z), Quaternion.Identity, team, null);
            var unit = entity.Self.Require<BasicUnitBehaviour>();
            unit.OnDeath += () => Note($"{Side(team)} {name} falls");
            return unit;
        });
    }

    void Load(string name)
    {
        var load = Ask(() => UnitTemplates.Load(name));
        for (var tries = 0; !load.IsCompleted && tries < 100; tries++) World.Step();
        load.GetAwaiter().GetResult();
    }

    /// <summary>Gives each side its base and towers.</summary>
    public void PlaceObjectives() => _ = new[] { Blue, Red }.Select(team =>
    {
        var z = team == Blue ? -1 : 1;
        var (main, left, right) = (Place("BaseBlue", team, 0, 13 * z), Place("TowerBlue", team, -5.5f, 9 * z),
            Place("TowerBlue", team, 5.5f, 9 * z));
        World.Run(() => ObjectiveTargetManager.Instance.TeamObjectivesList.Add(new(team, main, left, right)));
        return team;
    }).Count();

    public static string Side(int team) => team == Blue ? "blue" : "red";

    void Note(string text) => Timeline.Add($"{World.Time.FixedNow,6:0.0} s  {text}");

    public void RegisterTowerDestroyed(int team, bool XIsPositive, bool deathByBaseKill) =>
        Note($"{Side(team)} loses its {(XIsPositive ? "right" : "left")} tower{(deathByBaseKill ? " with its base" : "")}");

    public void RegisterBaseDestroyed(int team)
    {
        Note($"{Side(team)} loses its base");
        GamePlaying = false;
    }

    public void Dispose() => World.Dispose();
}

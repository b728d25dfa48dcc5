using GameCore.Multiplayer;
using Units;
using VelnorHttpService;
using Workbench.Battle;

namespace Game.Tests.Matches;

/// <summary>A match server in which nobody plays but the test.</summary>
public sealed class Arena : IDisposable
{
    public const int Blue = 2, Red = 3;

    public Arena(GameMode mode = GameMode.Clash, bool hasStarted = true)
    {
        World.Logger.Written += line => Lines.Add(line.Text);
        World.Run(() => TestMatch.Open(mode, History, static tables =>
        {
            TestMatch.Join(Blue, tables, level: 1);
            TestMatch.Join(Red, tables, level: 1);
        }));
        for (var i = 0; i < 100 && !Ask(() => SceneSetupManager.CurrentInstance.SetupCompleted); i++) World.Step();
        World.Run(() => World.Spawn(new SceneObject("Ear") { (Heard = new()) }));
        if (!hasStarted) return;
        World.Run(() => Match.StartGame(GameStartType.MainRound));
        World.Step();
        World.Step();
    }

    public World World { get; } = new(new() { StartUtc = DateTime.UnixEpoch });
    public LocalMatchHistory History { get; } = new();
    public List<string> Lines { get; } = [];

    /// <summary>The match's events, as clients would hear them.</summary>
    public Ear Heard { get; private set; } = new();

    public static IServerMatchManager Match => ServerMatchManager.Instance;

    public T Ask<T>(Func<T> question) => World.Run(question);

    public BasicUnitBehaviour Base(int team) => Ask(() => Objectives(team).mainBase!);
    public BasicUnitBehaviour Tower(int team, bool left = true) =>
        Ask(() => (left ? Objectives(team).leftTower : Objectives(team).rightTower)!);

    static TeamObjectives Objectives(int team) =>
        ObjectiveTargetManager.Instance.TeamObjectivesList.Find(objectives => objectives.teamId == team)!;

    public void Fell(BasicUnitBehaviour unit) => World.Run(() => unit.TakeDamage(new(99999), false));

    public ServerEnergyController Energy(int team) => Ask(() => ServerEnergyController.GetControllerByTeamID(team)!);

    public Card Card(string name) => Ask(() => AllCardsList.Instance!.GetCardByName(name)!);

    public int Count(int team, string unit) => Ask(() =>
        ServerUnitManager.Instance.GetTeamUnits(team)!.AllUnits.Count(entity => entity.Name == $"{unit}(Clone)"));

    /// <summary>What has come of work that is done.</summary>
    public static T Done<T>(Task<T> work) =>
        work.IsCompleted ? work.GetAwaiter().GetResult() : throw new TimeoutException();

    public static PlayedCardInfo At(params Vector3[] places) => new() { SpawnPositions = [.. places] };

    public void Dispose() => World.Dispose();

    public sealed class Ear : GlobalEventListener
    {
        public List<string> All { get; } = [];
        public int? Winner { get; private set; }

        public override void OnEvent(GameStartEvent evnt) => All.Add($"start {evnt.GameStartToken!.StartType}");
        public override void OnEvent(HistoryStartEvent evnt) => All.Add("history start");
        public override void OnEvent(HistoryEndEvent evnt) => All.Add("history end");
        public override void OnEvent(GameStateProgressEvent evnt) =>
            All.Add(evnt.StateToken is { ChangeType: ProgressChangeType.RoundStatusChanged } token
                ? $"{token.StatusOfRound}" : $"{evnt.StateToken!.ChangeType}");

        public override void OnEvent(GameEndEvent evnt)
        {
            All.Add("end");
            Winner = evnt.GameEndToken!.WinnerTeamId;
        }
    }
}

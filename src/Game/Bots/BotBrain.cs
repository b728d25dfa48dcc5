using System.Diagnostics;
using Engine.Behaviour;
using GameCore.Tutorial;

namespace GameCore.Bots;

/// <summary>
/// A bot: plays a side of the match on the server, by the rules that people play by. What it does follows from its
/// strategy, a graph; this part sets it up and plays the cards that the strategy decides on.
/// </summary>
public sealed partial class BotBrain : ModifiedScenelet
{
    public const int HandSize = 4;

    /// <summary>A person doesn't look at everything fifty times a second either.</summary>
    const float SecondsToLook = 0.1f;

    sealed class State
    {
        public BotBrain? Instance;
        public bool IsFirstMatch, IsFirstMatchTestMode;
    }

    static State Now => World.Current.Slot<State>();

    /// <summary>The bot of the match; none among people.</summary>
    public static BotBrain? Instance => Now.Instance.OrNone();

    /// <summary>The player's first match ever: the bot finds out how well the player does.</summary>
    public static bool IsFirstMatch { get => Now.IsFirstMatch; set => Now.IsFirstMatch = value; }

    /// <summary>Developers want to see how good the bot takes itself to be.</summary>
    public static bool IsFirstMatchTestMode { get => Now.IsFirstMatchTestMode; set => Now.IsFirstMatchTestMode = value; }

    BehaviourGraph? strategy;
    double looksAt;
    PlayerMoveListener? _playerMovelistener;
    BotEmoteSender? _botEmoteSender;

    /// <summary>The side that it plays, which is its player's id.</summary>
    public int Team { get; private set; }

    /// <summary>Its own half of the field is that of larger z (1) or smaller z (-1).</summary>
    public int Side { get; private set; } = 1;

    /// <summary>How good it is for the whole match, from 0 to 1. None lets it follow the player.</summary>
    public float? FixedSkill { get; set; }

    /// <summary>How its cards do against those of the other side.</summary>
    public RoundCardMatrix Matrix { get; private set; } = null!;

    public BotCardControllerServer BotCardController => Self.Require<BotCardControllerServer>();
    public BotEnergyControllerServer BotEnergyController => Self.Require<BotEnergyControllerServer>();

    /// <summary>The other side.</summary>
    public PlayerInfo? Opponent => ServerPlayerManager.Instance?.playerInfos.Find(player => player.Id != Team);

    /// <summary>What the other side defends; none before the match has begun.</summary>
    public TeamObjectives? EnemyObjectives
    {
        get
        {
            foreach (var objectives in ObjectiveTargetManager.Instance.TeamObjectivesList)
                if (objectives.teamId != Team) return objectives;
            return null;
        }
    }

    /// <summary>Tells what the bot does and why, for whoever wants to know.</summary>
    public event Action<string>? Explained;

    public bool IsExplaining => Explained is not null;
    public void Explain(string text) => Explained?.Invoke(text);

    /// <summary>What the bot has weighed up last; told when it acts on it.</summary>
    public string Reason { get; set; } = "";

    /// <summary>How strong the attacks on both sides are, and what stands against them.</summary>
    public string Threats { get; set; } = "";

    /// <summary>Tells how long it has thought and how much memory that took, for whoever measures it.</summary>
    public event Action<TimeSpan, long>? Measured;

    /// <summary>Makes the bot of a team. It begins when the match does.</summary>
    public static BotBrain Add(int team, BotProfile profile, float? fixedSkill = null)
    {
        var bot = Network.Current.Entities.Instantiate(ZarnPrefabs.BotControllers).Self.Require<BotBrain>();
        bot.FixedSkill = fixedSkill;
        bot.StartBotBrain(team, profile);
        return bot;
    }

    protected override void OnCreated()
    {
        if (!Architecture.IsServer) Self.Destroy();
        else if (Instance is null) Now.Instance = this;
    }

    void StartBotBrain(int team, BotProfile profile)
    {
        Team = team;
        Side = ServerPlayerManager.Instance?.IndexOfPlayer(team) == 0 ? -1 : 1;
        BotEnergyController.Setup(SceneSetupManager.StartEnergy, SceneSetupManager.MaxEnergy,
            SceneSetupManager.SecondsPerEnergy);
        BotCardController.Setup(profile.Draw(), HandSize);
        Matrix = new(profile, this);
        if (TutorialManager.IsTutorialActive) return; // it waits for a lesson that needs it
        ChooseCorrectStrategy();
        _playerMovelistener = new(this);
        if (BotEmoteTemplateDatabase.Instance.GetRandomTemplate() is { } feelings)
            _botEmoteSender = new(feelings, this, _playerMovelistener);
    }

    public void ActivateBotBrainForTutorial() => ChooseCorrectStrategy();

    void ChooseCorrectStrategy()
    {
        var mode = TutorialManager.IsTutorialActive ? GameMode.Clash : GameModeManager.CurrentGameMode;
        var suitable = BotSettings.Instance.AvailableStrategies.FindAll(strategy => strategy.SuitableGameMode == mode);
        var chosen = IsFirstMatch && !TutorialManager.IsTutorialActive
            ? suitable.Find(static strategy => strategy.Type == BotStrategy.StrategyType.FirstRound) : null;
        strategy = (chosen ?? suitable.FirstOrDefault())?.Make(this);
    }

    protected override void OnFixedStep()
    {
        if (strategy is null || World.Time.FixedNow < looksAt) return;
        looksAt = World.Time.FixedNow + SecondsToLook;
        if (Measured is null)
        {
            strategy.Tick();
            return;
        }
        var (start, bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
        strategy.Tick();
        Measured(Stopwatch.GetElapsedTime(start), GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    protected override void OnDestroyed()
    {
        _playerMovelistener?.Dispose();
        _botEmoteSender?.Dispose();
    }
}

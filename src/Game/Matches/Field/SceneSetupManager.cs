namespace GameCore.Multiplayer;

/// <summary>
/// Turns a freshly loaded battle scene into a battlefield. It holds what the scene brings along; each mode does the rest
/// in its own way.
/// </summary>
public sealed partial class SceneSetupManager : GlobalEventListener
{
    sealed class State
    {
        public SceneSetupManager? Scene;
        public bool HistoryEnded;
    }

    static State Now => World.Current.Slot<State>();
    static SceneSetupManager Scene =>
        Now.Scene.OrNone() ?? throw new InvalidOperationException("There is no battle scene.");

    public Template? serverManagersPrefab;

    /// <summary>The middle of the battlefield.</summary>
    public SceneObject? gameOrigin;
    public int startEnergy = 5, maxEnergy = 10;
    public float secondsPerEnergy = 2.8f;

    /// <summary>The share of the next point above which a card may wait for it.</summary>
    public float queueEnergyPercentage = 0.8f;

    /// <summary>What can be built on captured ground.</summary>
    public ConstructableTowers? towersList;

    /// <summary>The setup of the current mode.</summary>
    public static ISceneSetupManager CurrentInstance => GameModeManager.CurrentGameMode == GameMode.CaptureArea
        ? CaptureAreaSceneSetupManager.Instance
        : ClashSceneSetupManager.Instance;

    public static SceneSetupManager? SerializeInstance => Now.Scene.OrNone();
    public static Template? ServerManagersPrefab => Scene.serverManagersPrefab;
    public static Vector3 GameOrigin => SerializeInstance?.gameOrigin.OrNone()?.Position ?? default;
    public static int StartEnergy => Scene.startEnergy;
    public static int MaxEnergy => Scene.maxEnergy;
    public static float SecondsPerEnergy => Scene.secondsPerEnergy;
    public static float QueueEnergyPercentage => Scene.queueEnergyPercentage;
    public static ConstructableTowers? TowersList => Scene.towersList;
    public static SceneObject Transform => Scene.Self;

    /// <summary>The backend has been told of the end of the match. A process tells it once.</summary>
    public static bool HistoryEnded
    {
        get => Now.HistoryEnded;
        set => Now.HistoryEnded = value;
    }

    protected override void OnCreated()
    {
        Now.Scene = this;
        ZarnEventMediator.ZarnEventReceived += OnZarnEventReceived;
        if (Architecture.IsServer) CurrentInstance.SetupServer();
        if (!Architecture.IsClient) return;
        ClientSpellManager.Initialize();
        ClientBuffManager.Initialize();
        ClientBombManager.Initialize();
    }

    static void OnZarnEventReceived(NetworkEvent evnt)
    {
        if (evnt is GameStartEvent start) CurrentInstance.OnEvent(start);
        if (evnt is ConstructUnitEvent construct) CurrentInstance.OnEvent(construct);
    }

    protected override void OnDestroyed()
    {
        ZarnEventMediator.ZarnEventReceived -= OnZarnEventReceived;
        var setup = CurrentInstance;
        if (!setup.SetupCompleted) return;
        if (setup.WasServer) ServerPlayerManager.Instance?.DestroyInstance();
        setup.SetupCompleted = setup.StartGameSetupCompleted = false;
    }
}

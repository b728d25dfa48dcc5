/*
 * Turns objects on outside live servers, and separately keeps a replaceable RunTimeData in a slot
 * of the current World.
 */
namespace GameCore;

/// <summary>Shows objects to players of development servers.</summary>
public sealed class DevelopmentModeObjectActivator : Scenelet
{
    public List<SceneObject> objectsToEnableInDevMode = [];

    protected override void OnStart()
    {
        // On live servers the objects are left as the scene has them, not switched off, so they
        // should start inactive.
        if (MatchmakingManager.CurrentServerListingMode == ServerListingMode.Live) return;
        foreach (var target in objectsToEnableInDevMode) target.Active = true;
    }
}

/// <summary>Facts about this run that anybody may switch.</summary>
public static class RunTimeDataManager
{
    sealed class State
    {
        public RunTimeData _rtdInstance = new();
    }

    public static RunTimeData RTDInstance
    {
        get => World.Current.Slot<State>()._rtdInstance;
        set => World.Current.Slot<State>()._rtdInstance = value;
    }
}

public sealed class RunTimeData
{
    /// <summary>
    /// False until somebody sets it.
    /// </summary>
    public bool IsDebugMode;
}

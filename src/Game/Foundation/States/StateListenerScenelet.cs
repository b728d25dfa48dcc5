using Models;

namespace GameStateSystem;

/// <summary>A component that shows or acts only in some states of the game.</summary>
public abstract class StateListenerScenelet : ModifiedScenelet, IStateListener
{
    /// <summary>Switches the object off when it is created and has entered its state, if that is current.</summary>
    public bool StartDisabled;

    public List<GameState> activeGameStates = [];

    public virtual List<GameState> ActiveStates
    {
        get => activeGameStates;
        set => activeGameStates = value;
    }

    public abstract void OnEnterState(GameState state);
    public abstract void OnStateChanged(GameState state);
    public abstract void OnExitState(GameState state);

    protected override void OnCreated()
    {
        GameStateManager.Instance?.SubscribeStateListener(this);
        if (StartDisabled) Self.Active = false;
    }

    protected override void OnDestroyed() => GameStateManager.Forget(this);
}

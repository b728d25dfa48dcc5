using Models;

namespace GameStateSystem;

/// <summary>A settings asset that acts in some states of the game, once it has subscribed itself.</summary>
public abstract class StateListenerScriptableSingleton<T> : ScriptableSingleton<T>, IStateListener
    where T : StateListenerScriptableSingleton<T>
{
    public List<GameState> activeGameStates = [];

    public virtual List<GameState> ActiveStates
    {
        get => activeGameStates;
        set => activeGameStates = value;
    }

    public virtual void OnEnterState(GameState state) { }
    public virtual void OnStateChanged(GameState state) { }
    public virtual void OnExitState(GameState state) { }

    public void SubscribeListener() => GameStateManager.Instance?.SubscribeStateListener(this);

    protected override void OnUnload() => GameStateManager.Forget(this);
}

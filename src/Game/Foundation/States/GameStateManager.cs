using Models;

namespace GameStateSystem;

public delegate void GameStateHandler(GameState state);

/// <summary>Holds the one current state and tells the listeners when it changes.</summary>
public sealed class GameStateManager : PersistentAutoSingleton<GameStateManager>
{
    sealed class Handlers
    {
        public GameStateHandler? changed;
    }

    public GameState startState = GameState.InitializeState;

    readonly List<IStateListener> _stateListeners = [];

    /// <summary>Setting it tells nobody: see <see cref="ChangeGameState"/>.</summary>
    public GameState CurrentGameState { get; set; }

    public static event GameStateHandler OnGameStateChanged
    {
        add => World.Current.Slot<Handlers>().changed += value;
        remove => World.Current.Slot<Handlers>().changed -= value;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsDestroyed) return;
        foreach (var listener in Listeners)
            if (listener.ActiveStates.Contains(startState)) listener.OnEnterState(startState);
        CurrentGameState = startState;
    }

    /// <summary>
    /// Ends the states of some listeners, tells all of the change, begins the states of others. Until all have been
    /// told, <see cref="CurrentGameState"/> is the old one; one that fails stops the change.
    /// </summary>
    public void ChangeGameState(GameState newState)
    {
        var old = CurrentGameState;
        foreach (var listener in Listeners)
            if (IsOnlyIn(old, newState, listener)) listener.OnExitState(old);
        foreach (var listener in Listeners) listener.OnStateChanged(newState);
        foreach (var listener in Listeners)
            if (IsOnlyIn(newState, old, listener)) listener.OnEnterState(newState);
        CurrentGameState = newState;
        World.Slot<Handlers>().changed?.Invoke(newState);
    }

    static bool IsOnlyIn(GameState one, GameState other, IStateListener listener) =>
        listener.ActiveStates.Contains(one) && !listener.ActiveStates.Contains(other);

    /// <summary>As they are now: who comes or goes during a round of calls counts from the next one on.</summary>
    IEnumerable<IStateListener> Listeners => _stateListeners.ToArray().Where(listener => listener.Exists());

    /// <summary>Adds a listener, which enters its state at once if that is the current one.</summary>
    public void SubscribeStateListener(IStateListener listener)
    {
        _stateListeners.Add(listener);
        if (listener.ActiveStates.Contains(CurrentGameState)) listener.OnEnterState(CurrentGameState);
    }

    public void UnSubscribeStateListener(IStateListener listener) => _stateListeners.Remove(listener);

    /// <summary>Unsubscribes one that ends, without bringing back a manager that ended before it.</summary>
    internal static void Forget(IStateListener listener) =>
        Registration<GameStateManager>.Current.Instance?.UnSubscribeStateListener(listener);
}

/// <summary>Declares the state that its scene stands for, when the scene loads.</summary>
public sealed class GameStateChanger : ModifiedScenelet
{
    public GameState newState;

    protected override void OnCreated() => GameStateManager.Instance?.ChangeGameState(newState);
}

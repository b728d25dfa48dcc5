using Models;

namespace GameStateSystem;

/// <summary>The one component of its class, published as the instance while one of its states is current.</summary>
public abstract class AutoStateSingleton<T> : StateListenerScenelet where T : AutoStateSingleton<T>, new()
{
    /// <summary>The published one, else the first in the scenes, else a new one.</summary>
    public static T Instance =>
        Registration<T>.Current.FindOrCreate(static () => new T(), $"Instance of{typeof(T).FullName}");

    public static bool InstanceExists => Registration<T>.Current.Instance is not null;

    protected override void OnCreated()
    {
        if (Registration<T>.Current.Instance is { } other && !ReferenceEquals(other, this))
        {
            World.Logger.Error(Registration<T>.DuplicateText);
            Destroy();
            return;
        }
        base.OnCreated();
    }

    public sealed override void OnEnterState(GameState state)
    {
        Registration<T>.Current.Instance = (T)this;
        OnEnteredState(state);
    }

    public sealed override void OnExitState(GameState state)
    {
        Registration<T>.Current.Instance = null;
        OnExitedState(state);
    }

    protected abstract void OnEnteredState(GameState state);
    protected abstract void OnExitedState(GameState state);
}

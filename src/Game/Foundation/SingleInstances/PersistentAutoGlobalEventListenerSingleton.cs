/// <summary>The one listener of its class in the program: found or created on first use, kept across scenes.</summary>
public abstract class PersistentAutoGlobalEventListenerSingleton<T> : GlobalEventListener
    where T : PersistentAutoGlobalEventListenerSingleton<T>, new()
{
    /// <summary>The instance; none once the program is ending and it is gone.</summary>
    public static T? Instance => Registration<T>.Current is { _isDestroyedByGameQuit: false } registration
        ? registration.FindOrCreate(static () => new T())
        : null;

    public static void Initialize() => _ = Instance;

    protected override void OnCreated()
    {
        if (Registration<T>.Current.Claim((T)this))
        {
            Self.KeepAcrossScenes();
            return;
        }
        World.Logger.Info(Registration<T>.DuplicateText);
        Unregister();
        Self.Destroy();
    }

    protected override void OnDestroyed()
    {
        var registration = Registration<T>.Current;
        if (registration.Is((T)this)) registration._isDestroyedByGameQuit = true;
    }

    /// <summary>Ends the instance; the next read of <see cref="Instance"/> makes a new one.</summary>
    public virtual void DestroyInstance()
    {
        Registration<T>.Current.Release();
        Self.Destroy();
    }
}

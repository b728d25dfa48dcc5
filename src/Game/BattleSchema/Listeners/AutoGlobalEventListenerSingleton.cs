/// <summary>The one listener of its class in a scene: found or created on first use, gone with the scene.</summary>
public abstract class AutoGlobalEventListenerSingleton<T> : GlobalEventListener
    where T : AutoGlobalEventListenerSingleton<T>, new()
{
    public static T Instance => Registration<T>.Current.FindOrCreate(static () => new T());

    public static bool InstanceExists => Registration<T>.Current.Instance is not null;

    /// <summary>Whether an instance has woken.</summary>
    public static bool Initialized
    {
        get => Registration<T>.Current.Initialized;
        set => Registration<T>.Current.Initialized = value;
    }

    protected override void OnCreated()
    {
        Initialized = true;
        if (Registration<T>.Current.Claim((T)this)) return;
        World.Logger.Error(Registration<T>.DuplicateText);
        Destroy();
    }

    protected override void OnDestroyed()
    {
        if (Registration<T>.Current.Is((T)this)) Initialized = false;
    }
}

/// <summary>
/// The one listener of its class that a scene was built with. It is never created by code; callers may wait for it.
/// </summary>
public abstract class GlobalEventListenerSingleton<T> : GlobalEventListener where T : GlobalEventListenerSingleton<T>
{
    public static T? Instance => Registration<T>.Current.Instance;

    public static bool InstanceExists => Instance is not null;

    /// <summary>Whether an instance has woken.</summary>
    public static bool Initialized
    {
        get => Registration<T>.Current.Initialized;
        set => Registration<T>.Current.Initialized = value;
    }

    public static Task<T> GetInstanceAsync() => Registration<T>.Current.GetInstanceAsync();

    public static Task InstanceReadyTask() => Registration<T>.Current._tcs.Task;

    protected override void OnCreated()
    {
        var registration = Registration<T>.Current;
        if (!registration.Claim((T)this))
        {
            World.Logger.Error(Registration<T>.DuplicateText);
            Destroy();
            return;
        }
        Initialized = true;
        registration._tcs.TrySetResult(true);
    }

    protected override void OnDestroyed()
    {
        if (Registration<T>.Current is not { } registration || !registration.Is((T)this)) return;
        registration.Release();
        Initialized = false;
    }
}

/*
 * Registers one listener per class in the world's Registration<T>, which holds the instance, flag
 * and ready signal. CreateInstance finds or spawns it, and its creation hook claims the place and
 * completes the signal. Reading Instance or awaiting the signal creates nothing, so waiters stay
 * pending until a listener claims the place.
 */
namespace GameCore.Multiplayer;

/// <summary>
/// The one listener of its class in the program, kept across scene loads. It exists from <see cref="CreateInstance"/>
/// to <see cref="DestroyInstance"/>; callers may wait for it.
/// </summary>
public abstract class PersistentGlobalEventListenerSingleton<T> : GlobalEventListener
    where T : PersistentGlobalEventListenerSingleton<T>, new()
{
    public static T? Instance => Registration<T>.Current.Instance;

    public static bool InstanceExists => Instance is not null;

    public static bool Initialized
    {
        get => Registration<T>.Current.Initialized;
        set => Registration<T>.Current.Initialized = value;
    }

    public static void CreateInstance() => Registration<T>.Current.FindOrCreate(static () => new T());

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
        Self.KeepAcrossScenes();
    }

    protected override void OnDestroyed()
    {
        // A rejected duplicate fails this check, so its end leaves the registered instance and
        // signal alone.
        if (Registration<T>.Current.Is((T)this)) Forget();
    }

    public virtual void DestroyInstance()
    {
        // Released first, so OnDestroyed no longer matches this instance and cannot clear a
        // successor's registration.
        Forget();
        Self.Destroy();
    }

    static void Forget()
    {
        Registration<T>.Current.Release();
        Initialized = false;
    }
}

/// <summary>The one component of its class in the program: found or created on first use, kept for good.</summary>
public abstract class PersistentAutoSingleton<T> : ModifiedScenelet where T : PersistentAutoSingleton<T>, new()
{
    /// <summary>The instance; none once the program is ending and it is gone.</summary>
    public static T? Instance => Registration<T>.Current is { _isDestroyedByGameQuit: false } registration
        ? registration.FindOrCreate(static () => new T())
        : null;

    protected override void OnCreated()
    {
        if (Registration<T>.Current.Claim((T)this)) Self.KeepAcrossScenes();
        else Self.Destroy();
    }

    protected override void OnDestroyed()
    {
        var registration = Registration<T>.Current;
        if (registration.Is((T)this)) registration._isDestroyedByGameQuit = true;
    }
}

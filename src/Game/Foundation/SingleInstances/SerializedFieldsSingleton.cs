namespace _Utilities;

/// <summary>The one component of its class that a scene was built with. Callers wait for it, none create it.</summary>
public abstract class SerializedFieldsSingleton<T> : ModifiedScenelet where T : SerializedFieldsSingleton<T>
{
    public static T? Instance => Registration<T>.Current.Instance;

    public static bool InstanceExists => Instance is not null;

    public static Task<T> GetInstanceAsync() => Registration<T>.Current.GetInstanceAsync();

    public static Task InstanceReadyTask() => Registration<T>.Current._tcs.Task;

    protected override void OnCreated()
    {
        if (Registration<T>.Current.Claim((T)this))
        {
            Registration<T>.Current._tcs.TrySetResult(true);
            return;
        }
        World.Logger.Error(Registration<T>.DuplicateText);
        Destroy();
    }

    protected override void OnDestroyed()
    {
        if (Registration<T>.Current.Is((T)this)) Registration<T>.Current.Release();
    }
}

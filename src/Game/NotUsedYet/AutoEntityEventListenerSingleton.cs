namespace Utilities;

/// <summary>The one entity behaviour of its class in a scene: found or created on first use, gone with the scene.</summary>
public abstract class AutoEntityEventListenerSingleton<T1, T2> : EntityEventListener<T2>
    where T1 : AutoEntityEventListenerSingleton<T1, T2>, new()
    where T2 : class, IEntityState
{
    public static T1 Instance => Registration<T1>.Current.FindOrCreate(static () => new T1());

    public static bool InstanceExists => Registration<T1>.Current.Instance is not null;

    protected override void OnCreated()
    {
        if (Registration<T1>.Current.Claim((T1)this)) return;
        World.Logger.Error(Registration<T1>.DuplicateText);
        Destroy();
    }
}

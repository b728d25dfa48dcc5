namespace PanelSystem;

/// <summary>The one panel of its class. It is found also while its page is out of sight and switched off.</summary>
public abstract class AutoSingletonUIPanel<T> : UIPanel where T : AutoSingletonUIPanel<T>, new()
{
    public static T Instance =>
        Registration<T>.Current.FindOrCreate(static () => new T(), $"{typeof(T).FullName} Instance");

    public static bool InstanceExists => Registration<T>.Current.Instance is not null;

    protected override void OnCreated()
    {
        if (Awaken) return;
        base.OnCreated();
        var registration = Registration<T>.Current;
        if (registration.Claim((T)this)) return;
        if (destroyOnSceneReload)
        {
            registration.Instance!.Self.Destroy();
            registration.Instance = (T)this;
            return;
        }
        World.Logger.Error(Registration<T>.DuplicateText);
        Self.Destroy();
    }
}

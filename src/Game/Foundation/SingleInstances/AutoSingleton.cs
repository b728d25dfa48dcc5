namespace Utilities;

/// <summary>The one component of its class in a scene: found or created on first use, gone with the scene.</summary>
public abstract class AutoSingleton<T> : ModifiedScenelet where T : AutoSingleton<T>, new()
{
    public static T Instance => Registration<T>.Current.FindOrCreate(static () => new T());

    public static bool InstanceExists => Registration<T>.Current.Instance is not null;

    protected override void OnCreated()
    {
        if (Registration<T>.Current.Claim((T)this))
        {
            OnInitiate();
            return;
        }
        World.Logger.Error(Registration<T>.DuplicateText);
        Destroy();
    }

    /// <summary>Runs once, for the registered instance only.</summary>
    protected virtual void OnInitiate() { }
}

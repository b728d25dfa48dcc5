namespace VelnorHttpService;

/// <summary>
/// The one service of its class, found or created on first use and kept across scenes. Its requests run on it. Asked
/// for after its end, it begins anew.
/// </summary>
public abstract class PersistentAutoSingleton<T> : SceneletLog where T : PersistentAutoSingleton<T>, new()
{
    public static T Instance =>
        Registration<T>.Current.FindOrCreate(static () => new T(), $"Instance of{typeof(T).FullName}");

    protected override void OnCreated()
    {
        if (Registration<T>.Current.Claim((T)this)) Self.KeepAcrossScenes();
        else Self.Destroy();
    }
}

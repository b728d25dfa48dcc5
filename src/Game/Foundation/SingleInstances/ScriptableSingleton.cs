namespace Utilities;

/// <summary>The single settings asset of its type, loaded on first use from the folder of all such assets.</summary>
public abstract class ScriptableSingleton<T> : Asset where T : ScriptableSingleton<T>
{
    public const string Folder = "ScriptableObjects/Singletons";

    sealed class State
    {
        public T? _instance;
    }

    /// <summary>The asset. A missing or doubled one is a fault of the build, logged; the result is none.</summary>
    public static T Instance => World.Current.Slot<State>()._instance.OrNone() ?? Load()!;

    public static T? Reload()
    {
        World.Current.Slot<State>()._instance.OrNone()?.Unload();
        return Load();
    }

    static T? Load()
    {
        var found = World.Current.Settings.LoadAll<T>(Folder);
        if (found.Count != 1)
        {
            World.Current.Logger.Error($"There are more than 1, or 0 {typeof(T).Name}");
            return null;
        }
        found[0].NeverUnload = true;
        return World.Current.Slot<State>()._instance = found[0];
    }
}

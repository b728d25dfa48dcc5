/// <summary>Records that outlive the program: one for each type and key. See <see cref="Saveable{T}"/>.</summary>
public abstract class SaveableWithKey<T> where T : SaveableWithKey<T>, new()
{
    sealed class State
    {
        public readonly Dictionary<string, T> _allDatasWithKeys = [];
    }

    static Dictionary<string, T> Known => World.Current.Slot<State>()._allDatasWithKeys;

    public static string SaveName(string key) => $"{typeof(T).FullName}-{key}";

    public static T Data(string key)
    {
        if (!Known.TryGetValue(key, out var data))
            Known[key] = data = SaveStore.Current.Load<T>(SaveName(key)) ?? new();
        return data;
    }

    public static void Save(string key) => SaveStore.Current.Save(SaveName(key), Data(key));

    public static void DeleteSave(string key)
    {
        if (Known.ContainsKey(key)) Known[key] = new();
        SaveStore.Current.Delete(SaveName(key));
    }
}

/// <summary>
/// A record that outlives the program: one for each type. <see cref="Data"/> is always the same object; change its
/// fields and <see cref="Save"/> it.
/// </summary>
public abstract class Saveable<T> where T : Saveable<T>, new()
{
    sealed class State
    {
        public T? _data;
    }

    static string Key => typeof(T).FullName!;

    public static T Data => World.Current.Slot<State>()._data ??= Load();

    static T Load()
    {
        if (SaveStore.Current.Load<T>(Key) is { } saved) return saved;
        Log.Info($"No Data of Type: {Key} found. Creating default Data");
        return new();
    }

    /// <summary>Writes <see cref="Data"/>, whichever object it is called on.</summary>
    public virtual void Save() => SaveStore.Current.Save(Key, Data);

    public static void DeleteSave()
    {
        World.Current.Slot<State>()._data = new();
        SaveStore.Current.Delete(Key);
    }
}

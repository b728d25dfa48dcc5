/// <summary>The one plain object of its class in the program, created on first use from whatever thread.</summary>
public abstract class SingletonBase<T> where T : class
{
    sealed class State
    {
        public readonly Lazy<T> Lazy = new(static () => (T)Activator.CreateInstance(typeof(T), nonPublic: true)!);
    }

    public static T Instance => World.Current.Slot<State>().Lazy.Value;
}

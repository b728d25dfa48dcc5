namespace Utilities;

/// <summary>
/// Which component is the single instance of its class in this world. The bases beside this file differ only in who
/// creates it, how long it lives, and what becomes of a second one.
/// </summary>
sealed class Registration<T> where T : Scenelet
{
    T? _instance;

    /// <summary>One that has gone with its scene would keep alive what it holds.</summary>
    public Registration() => World.Current.Scenes.Unloaded += _ => _instance = Instance;

    /// <summary>The ready signal: renewed whenever the instance it spoke of is gone.</summary>
    public TaskCompletionSource<bool> _tcs = NewSignal();

    /// <summary>Those who wait go on after the creation hook, when the instance is complete.</summary>
    static TaskCompletionSource<bool> NewSignal() => new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>Whether the instance has woken, for those that tell.</summary>
    public bool Initialized;

    /// <summary>Persistent instances end only with the program; after that nothing is created any more.</summary>
    public bool _isDestroyedByGameQuit;

    public static Registration<T> Current => World.Current.Slot<Registration<T>>();

    /// <summary>The registered component, or none when there is none or it was destroyed.</summary>
    public T? Instance
    {
        get => _instance.OrNone();
        set => _instance = value;
    }

    public bool Is(T component) => ReferenceEquals(_instance, component);

    /// <summary>Registers a component in its creation hook, unless another one holds the place.</summary>
    public bool Claim(T component)
    {
        if (Instance is { } other && !ReferenceEquals(other, component)) return false;
        _instance = component;
        return true;
    }

    /// <summary>The registered component, else the first active one in the scenes, which is registered.</summary>
    public T? Find() => Instance ??= World.Current.Scenes.FindFirst<T>();

    /// <summary>As <see cref="Find"/>, else a new one on a scene object of its own.</summary>
    public T FindOrCreate(Func<T> create, string? name = null)
    {
        if (Find() is { } found) return found;
        var component = create();
        World.Current.Spawn(new SceneObject(name ?? $"{typeof(T).FullName} Instance") { component });
        return Instance ??= component;
    }

    public async Task<T> GetInstanceAsync()
    {
        await _tcs.Task;
        return Instance!;
    }

    public void Release()
    {
        _instance = null;
        _tcs = NewSignal();
    }

    public static string DuplicateText => $"[{typeof(T).Name}]: Not null, destroy";
}

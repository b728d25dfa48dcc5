namespace Engine;

/// <summary>
/// Everything that runs together: scenes, clocks, scheduler, chance, assets, and the slots of all single instances.
/// Nothing of the game lives in static fields, so one process may hold many worlds, each on a thread at a time.
/// </summary>
public sealed partial class World : IDisposable
{
    [ThreadStatic] static World? stepping;
    static readonly AsyncLocal<World?> started = new();

    readonly WorldContext context;
    readonly ExecutionContext flow;
    readonly Lock slotGate = new();
    object?[] slots = new object?[64];
    Action? entering;
    bool disposed;

    public World(WorldOptions? options = null)
    {
        Options = options ?? new();
        Time = new Clock(Options.StartUtc);
        Random = new RandomSource(Options.Seed);
        ShowRandom = Random.Split();
        Scheduler = new Scheduler(this);
        context = new WorldContext(this);
        flow = CaptureFlow();
        Settings = new Settings(this);
        Content = new Content(this);
        Scenes = new Scenes(this);
    }

    /// <summary>The world that the caller runs in: the one being stepped, or the one that started this work.</summary>
    public static World Current =>
        CurrentOrNone ?? throw new InvalidOperationException("This runs in no world. Use World.Run.");

    public static World? CurrentOrNone => stepping ?? started.Value;

    /// <summary>Whether the caller runs in this world, rather than beside it.</summary>
    internal bool IsStepping => stepping == this;

    public WorldOptions Options { get; }

    public Logger Logger { get; } = new();
    public Clock Time { get; }
    public Scheduler Scheduler { get; }
    public Scenes Scenes { get; }
    public Settings Settings { get; }
    public Content Content { get; }

    /// <summary>The source of all chance that decides something.</summary>
    public RandomSource Random { get; }

    /// <summary>The source of chance that is only looked at or listened to: drawing more never changes a match.</summary>
    public RandomSource ShowRandom { get; }

    /// <summary>
    /// Counts the objects that have moved. While it stands still, places that were read before still hold.
    /// </summary>
    public long PoseChanges { get; internal set; }

    internal HookLists Hooks { get; } = new();

    /// <summary>Raised once, when the program has been asked to end.</summary>
    public event Action? Quitting;

    public bool IsQuitting { get; private set; }

    /// <summary>The one instance of a type that this world keeps, made when it is first asked for, from any thread.</summary>
    public T Slot<T>() where T : class, new()
    {
        var (index, known) = (SlotIndex<T>.Value, slots);
        return index < known.Length && Volatile.Read(ref known[index]) is { } found ? (T)found : MakeSlot<T>(index);
    }

    T MakeSlot<T>(int index) where T : class, new()
    {
        lock (slotGate)
        {
            if (index >= slots.Length) Array.Resize(ref slots, Math.Max(index + 1, slots.Length * 2));
            if (slots[index] is T found) return found;
            var outer = stepping;
            stepping = this; // the constructor may ask for this world and for its slots
            T made;
            try
            {
                made = new T();
            }
            finally
            {
                stepping = outer;
            }
            Volatile.Write(ref slots[index], made);
            return made;
        }
    }

    static int lastSlot = -1;

    static class SlotIndex<T>
    {
        public static readonly int Value = Interlocked.Increment(ref lastSlot);
    }

    /// <summary>
    /// Places an object, with all below it, in the active scene or under a parent, and wakes it. What is spawned while
    /// its scene ends never wakes: hooks that still ask for a manager get one that does nothing.
    /// </summary>
    public SceneObject Spawn(SceneObject root, SceneObject? parent = null)
    {
        if (!root.IsDormant) throw new InvalidOperationException($"{root.Name} is in a world already.");
        if (parent is not null) parent.Add(root);
        else
        {
            Scenes.Active.Adopt(root);
            if (!Scenes.Active.IsUnloading) root.Wake();
        }
        return root;
    }

    /// <summary>Runs work as part of this world: single instances, log and awaits are this world's.</summary>
    public void Run(Action work)
    {
        if (stepping == this)
        {
            work();
            return;
        }
        entering = work;
        ExecutionContext.Run(flow, static state => ((World)state!).Enter(), this);
    }

    /// <summary>Asks something as part of this world.</summary>
    public T Run<T>(Func<T> question)
    {
        var answer = default(T)!;
        Run(new Action(() => answer = question()));
        return answer;
    }

    void Enter()
    {
        var (work, outer) = (entering!, stepping);
        entering = null; // or it would keep alive what it has touched
        stepping = this;
        SynchronizationContext.SetSynchronizationContext(context);
        try
        {
            work();
        }
        finally
        {
            stepping = outer;
        }
    }

    /// <summary>Tells all components that the program goes to the background or comes back.</summary>
    public void Pause(bool paused) => Run(() => Tell(s => s.Pause(paused)));

    /// <summary>Asks the program to end. Whoever runs the world disposes it after the frame.</summary>
    public void Quit()
    {
        if (IsQuitting) return;
        IsQuitting = true;
        Run(() =>
        {
            Tell(static s => s.Quit());
            Quitting?.Invoke();
        });
    }

    /// <summary>The same from any thread: the world ends in its own time, also when it sleeps.</summary>
    public void QuitSoon() => isAskedToQuit = true;

    volatile bool isAskedToQuit;

    void Tell(Action<Scenelet> news)
    {
        foreach (var scene in Scenes.All.Append(Scenes.Persistent).ToList())
            foreach (var root in scene.Roots)
                foreach (var scenelet in root.GetAll<Scenelet>())
                    if (scenelet.IsActive) news(scenelet);
    }

    /// <summary>A component that its scene or its owner ended. Engine parts with lists of their own listen.</summary>
    public event Action<Scenelet>? SceneletDestroyed;

    internal void OnSceneletDestroyed(Scenelet scenelet) => SceneletDestroyed?.Invoke(scenelet);

    public void Dispose()
    {
        if (disposed) return;
        Quit();
        disposed = true;
        Run(Scenes.Close);
        Run(Content.Close);
        Run(() =>
        {
            foreach (var slot in slots) (slot as IDisposable)?.Dispose();
        });
    }

    /// <summary>An execution context in which work that leaves the thread still finds its way back to this world.</summary>
    ExecutionContext CaptureFlow()
    {
        ExecutionContext? captured = null;
        ExecutionContext.Run(ExecutionContext.Capture()!, _ =>
        {
            started.Value = this;
            captured = ExecutionContext.Capture();
        }, null);
        return captured!;
    }
}

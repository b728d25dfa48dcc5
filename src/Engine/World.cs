namespace Engine;

/// <summary>The moments of a frame at which a part of the engine does its work, in their order.</summary>
public enum Phase
{
    /// <summary>Pointers and keys reach the interface, before any component is updated.</summary>
    Input,
    /// <summary>At the start of every tick of real time: packets arrive and are dispatched.</summary>
    Receive,
    /// <summary>In every fixed step, after the components' own: owners simulate what they own.</summary>
    Simulate,
    /// <summary>At the end of every tick of real time: state is sampled and sent.</summary>
    Send,
    /// <summary>After all updates: tweens, animators, particles.</summary>
    Animate,
    /// <summary>After all late updates: interface layout, cameras.</summary>
    Layout,
}

public sealed record WorldOptions
{
    public ulong Seed { get; init; } = 1;
    public DateTime StartUtc { get; init; } = DateTime.UtcNow;

    /// <summary>The folder of this process's own records and preferences; null keeps them in memory.</summary>
    public string? ProfileFolder { get; init; }

    /// <summary>No window, no graphics and no sound device: a dedicated server or a test.</summary>
    public bool IsHeadless { get; init; } = true;

    /// <summary>The program's command line.</summary>
    public IReadOnlyList<string> Arguments { get; init; } = [];

    /// <summary>The folder with the shipped assets: beside the program, or further up while one works on them.</summary>
    public string AssetFolder { get; init; } = FindAssets();

    static string FindAssets()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder is not null && !Directory.Exists(Path.Combine(folder.FullName, "assets"))) folder = folder.Parent;
        return Path.Combine(folder?.FullName ?? AppContext.BaseDirectory, "assets");
    }

    /// <summary>Where content comes from, when it is not that folder.</summary>
    public IPackStore? Packs { get; init; }
}

/// <summary>
/// Everything that runs together: scenes, clocks, scheduler, chance, assets, and the slots of all single instances.
/// Nothing of the game lives in static fields, so one process may hold many worlds, each on a thread at a time.
/// </summary>
public sealed class World : IDisposable
{
    [ThreadStatic] static World? stepping;
    static readonly AsyncLocal<World?> started = new();

    readonly WorldContext context;
    readonly ExecutionContext flow;
    readonly List<Action>[] phases = [.. Enum.GetValues<Phase>().Select(_ => new List<Action>())];
    readonly Lock slotGate = new();
    object?[] slots = new object?[64];
    double ticks, steps, frameSeconds;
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

    /// <summary>
    /// Frames follow a real clock, so loads take the time they take. Otherwise each ends by the next step, and the same
    /// seed gives the same match.
    /// </summary>
    public bool IsRealTime { get; set; }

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

    /// <summary>Has a part of the engine called at its moment of every frame or tick, after those that came before it.</summary>
    public void On(Phase phase, Action work) => phases[(int)phase].Add(work);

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

    /// <summary>One frame that took some seconds of real time, with the fixed steps and ticks that fall into it.</summary>
    public void Frame(double seconds)
    {
        frameSeconds = seconds;
        Run(runFrame ??= RunFrame);
    }

    Action? runFrame;

    /// <summary>Lets real time pass in which nothing runs, as on a phone that is asleep.</summary>
    public void Sleep(double seconds)
    {
        Time.Sleep(seconds);
        if (isAskedToQuit) Quit();
    }

    /// <summary>One frame of exactly one fixed step.</summary>
    public void Step() => Frame(0.02);

    /// <summary>Steps the world through some seconds as fast as it can.</summary>
    public void Advance(double seconds)
    {
        for (var left = (int)Math.Round(seconds / 0.02); left > 0; left--) Step();
    }

    void RunFrame()
    {
        if (isAskedToQuit) Quit();
        Time.Advance(frameSeconds);
        context.Run();
        Scenes.Advance();
        Run(Phase.Input);

        ticks += frameSeconds / 0.02;
        for (; ticks >= 1 - 1e-6; ticks--)
        {
            Run(Phase.Receive);
            for (steps += Time.Scale; steps >= 1 - 1e-6; steps--)
            {
                Hooks.Start();
                Time.FixedSteps++;
                Hooks.FixedStep();
                Run(Phase.Simulate);
            }
            Run(Phase.Send);
        }

        Hooks.Start();
        Hooks.Update();
        Scheduler.Run();
        Run(Phase.Animate);
        Hooks.LateUpdate();
        Run(Phase.Layout);
        context.Run();
    }

    void Run(Phase phase)
    {
        var work = phases[(int)phase];
        for (var i = 0; i < work.Count; i++)
        {
            try
            {
                work[i]();
            }
            catch (Exception error)
            {
                Logger.Exception(error);
            }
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

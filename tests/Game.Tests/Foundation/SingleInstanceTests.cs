using _Utilities;
using GameCore.Multiplayer;

namespace Foundation;

public sealed class SceneManager : AutoSingleton<SceneManager>
{
    public int Initiated;
    protected override void OnInitiate() => Initiated++;
}

public sealed class SceneWatcher : AutoEntityEventListenerSingleton<SceneWatcher, IUnitState>;
public sealed class LastingManager : PersistentAutoSingleton<LastingManager>;
public sealed class LastingListener : PersistentAutoGlobalEventListenerSingleton<LastingListener>;
public sealed class SummonedListener : PersistentGlobalEventListenerSingleton<SummonedListener>;
public sealed class PlacedManager : SerializedFieldsSingleton<PlacedManager>;

public sealed class Ruler : SingletonBase<Ruler>
{
    public static int Made;
    Ruler()
    {
        Thread.Sleep(20); // long enough for the others to ask meanwhile
        Interlocked.Increment(ref Made);
    }
}

public sealed class SomeSettings : ScriptableSingleton<SomeSettings>;

/// <summary>The bases differ in who creates the instance, how long it lives and what becomes of a second one.</summary>
public class SingleInstanceTests : TestWorld
{
    sealed record Base(Func<Scenelet?> Instance, Func<Scenelet> Make)
    {
        public bool CreatesItself { get; init; }
        public bool Lasts { get; init; }
        public bool RemovesWholeDuplicate { get; init; }
        public LogLevel? DuplicateLog { get; init; }
    }

    static readonly Dictionary<string, Base> bases = new()
    {
        [nameof(SceneWatcher)] = new(() => SceneWatcher.Instance, () => new SceneWatcher())
        {
            CreatesItself = true,
            DuplicateLog = LogLevel.Error,
        },
        [nameof(SceneManager)] = new(() => SceneManager.Instance, () => new SceneManager())
        {
            CreatesItself = true,
            DuplicateLog = LogLevel.Error,
        },
        [nameof(LastingManager)] = new(() => LastingManager.Instance, () => new LastingManager())
        {
            CreatesItself = true,
            Lasts = true,
            RemovesWholeDuplicate = true,
        },
        [nameof(LastingListener)] = new(() => LastingListener.Instance, () => new LastingListener())
        {
            CreatesItself = true,
            Lasts = true,
            RemovesWholeDuplicate = true,
            DuplicateLog = LogLevel.Info,
        },
        [nameof(SummonedListener)] = new(() => SummonedListener.Instance, () => new SummonedListener())
        {
            Lasts = true,
            DuplicateLog = LogLevel.Error,
        },
        [nameof(PlacedManager)] = new(() => PlacedManager.Instance, () => new PlacedManager())
        {
            DuplicateLog = LogLevel.Error,
        },
    };

    public static TheoryData<string> Bases => [.. bases.Keys];

    [Theory, MemberData(nameof(Bases))]
    public void A_missing_instance_is_created_once_or_stays_missing(string name) => world.Run(() =>
    {
        var kind = bases[name];
        var made = kind.Instance();
        Assert.Equal(kind.CreatesItself, made is not null);
        Assert.Same(made, kind.Instance());
        if (made is not null) Assert.Equal($"Foundation.{name} Instance", made.Self.Name);
        Assert.Equal(kind.CreatesItself ? 1 : 0, world.Scenes.Active.Roots.Count + world.Scenes.Persistent.Roots.Count);
    });

    [Theory, MemberData(nameof(Bases))]
    public void A_second_one_is_removed(string name) => world.Run(() =>
    {
        var kind = bases[name];
        var (first, second) = (kind.Make(), kind.Make());
        var (home, other) = (new SceneObject("First") { first }, new SceneObject("Second") { second });
        world.Spawn(home);
        world.Spawn(other);
        Assert.Same(first, kind.Instance());
        Assert.True(second == null);
        Assert.Equal(kind.RemovesWholeDuplicate, other == null);
        LogLine[] expected = kind.DuplicateLog is { } level ? [new(level, $"[{name}]: Not null, destroy")] : [];
        Assert.Equal(expected, log);
    });

    [Theory, MemberData(nameof(Bases))]
    public void A_scene_load_ends_it_or_leaves_it(string name)
    {
        var kind = bases[name];
        var first = kind.Make();
        world.Spawn(new SceneObject("First") { first });
        world.Scenes.Define("Next", () => []);
        world.Scenes.Load("Next");
        world.Step();
        Assert.Equal(kind.Lasts, first != null);
        world.Run(() => Assert.Equal(kind.Lasts, ReferenceEquals(first, kind.Instance())));
    }

    [Theory]
    [InlineData(nameof(SceneManager), true)]
    [InlineData(nameof(LastingManager), false)]
    [InlineData(nameof(LastingListener), false)]
    public void After_its_end_a_new_one_comes_where_the_program_goes_on(string name, bool renewed) => world.Run(() =>
    {
        var first = bases[name].Instance()!;
        first.Self.Destroy();
        var second = bases[name].Instance();
        Assert.Equal(renewed, second is not null);
        Assert.NotSame(first, second);
    });

    [Fact]
    public void An_instance_that_was_found_before_its_creation_hook_ran_is_no_duplicate_of_itself()
    {
        var manager = new SceneManager();
        SceneManager? seen = null;
        var early = new Early { Creating = () => seen = SceneManager.Instance };
        world.Scenes.Define("Pair", () => [new SceneObject("Early") { early }, new SceneObject("Manager") { manager }]);
        world.Scenes.Load("Pair");
        world.Step();
        Assert.Same(manager, seen);
        Assert.True(manager != null);
        Assert.Equal(1, manager!.Initiated);
        Assert.Empty(log);
    }

    sealed class Early : Scenelet
    {
        public Action? Creating, Ending;
        protected override void OnCreated() => Creating?.Invoke();
        protected override void OnDestroyed() => Ending?.Invoke();
    }

    [Fact]
    public void Asking_for_a_manager_while_its_scene_ends_leaves_nothing_behind()
    {
        SceneManager? late = null;
        world.Spawn(new SceneObject { new Early { Ending = () => late = SceneManager.Instance } });
        world.Scenes.Define("Next", () => []);
        world.Scenes.Load("Next");
        world.Step();
        Assert.Equal(0, late!.Initiated);
        Assert.True(late == null);
        Assert.Equal(0, world.Scenes.Active.Roots.Count);
        world.Run(() => Assert.Equal(1, SceneManager.Instance.Initiated));
    }

    [Fact]
    public void Ending_a_lasting_listener_on_purpose_allows_a_new_one() => world.Run(() =>
    {
        var first = LastingListener.Instance!;
        first.DestroyInstance();
        LastingListener.Initialize();
        var second = LastingListener.Instance!;
        Assert.True(first == null && second != null);
        Assert.NotSame(first, second);
    });

    [Fact]
    public async Task Those_who_wait_get_the_instance_that_comes_next()
    {
        var early = world.Run(PlacedManager.GetInstanceAsync);
        world.Step();
        Assert.False(early.IsCompleted);
        var first = new PlacedManager();
        var home = world.Spawn(new SceneObject { first });
        world.Step();
        Assert.Same(first, await early);

        world.Run(home.Destroy);
        var late = world.Run(PlacedManager.GetInstanceAsync);
        world.Step();
        Assert.False(late.IsCompleted);
        var second = new PlacedManager();
        world.Spawn(new SceneObject { second });
        world.Step();
        Assert.Same(second, await late);
    }

    [Fact]
    public void A_summoned_listener_lives_from_call_to_call() => world.Run(() =>
    {
        var ready = SummonedListener.InstanceReadyTask();
        Assert.False(SummonedListener.Initialized || SummonedListener.InstanceExists || ready.IsCompleted);
        SummonedListener.CreateInstance();
        Assert.True(SummonedListener.Initialized && SummonedListener.InstanceExists && ready.IsCompleted);
        SummonedListener.Instance!.DestroyInstance();
        Assert.False(SummonedListener.Initialized || SummonedListener.InstanceExists);
        Assert.False(SummonedListener.InstanceReadyTask().IsCompleted);
    });

    [Fact]
    public void A_plain_object_is_made_once_for_all_threads_of_its_world()
    {
        var found = new Ruler[8];
        world.Run(() => Parallel.For(0, 8, new() { MaxDegreeOfParallelism = 8 }, i => found[i] = Ruler.Instance));
        Assert.Single(found.Distinct());
        Assert.Equal(1, Ruler.Made);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void There_is_exactly_one_settings_asset(int count, bool isFound) => world.Run(() =>
    {
        for (var i = 0; i < count; i++)
            world.Settings.Define($"{SomeSettings.Folder}/Settings{i}", () => new SomeSettings());
        world.Settings.Define("Elsewhere/Settings", () => new SomeSettings());
        var expected = new LogLine(LogLevel.Error, "There are more than 1, or 0 SomeSettings");
        for (var read = 1; read <= 2; read++)
        {
            Assert.Equal(isFound, SomeSettings.Instance is not null);
            Assert.Equal(isFound ? 0 : read, log.Count(line => line == expected));
        }
        if (!isFound) return;
        var old = SomeSettings.Instance;
        Assert.True(old!.NeverUnload);
        Assert.Same(SomeSettings.Reload(), SomeSettings.Instance);
        Assert.True(old == null);
    });

    [Fact]
    public void Components_log_only_when_asked_to() => world.Run(() =>
    {
        var manager = SceneManager.Instance;
        foreach (var debug in new[] { false, true })
        {
            manager.debug = debug;
            manager.Log("a");
            manager.LogWarning("b");
            manager.LogError("c");
        }
        Assert.Equal(
        [
            new(LogLevel.Info, "[SceneManager]: a"),
            new(LogLevel.Warning, "[SceneManager]: b"),
            new(LogLevel.Warning, "[SceneManager]: c"),
        ], log);
    });
}

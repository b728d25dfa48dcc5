using System.Runtime.CompilerServices;

namespace Engine.Tests;

public class LifeTests : TestWorld
{
    readonly List<string> calls = [];

    sealed class Witness(string name, List<string> calls) : Scenelet
    {
        public Action? Creating;

        void Note(string hook) => calls.Add($"{name} {hook}");

        protected override void OnCreated()
        {
            Note("created");
            Creating?.Invoke();
        }

        protected override void OnEnabled() => Note("enabled");
        protected override void OnStart() => Note("start");
        protected override void OnFixedStep() => Note("step");
        protected override void OnUpdate() => Note("update");
        protected override void OnLateUpdate() => Note("late");
        protected override void OnDisabled() => Note("disabled");
        protected override void OnDestroyed() => Note("destroyed");
    }

    Witness Witnessed(string name) => new(name, calls);

    void Expect(string expected)
    {
        Assert.Equal(expected.Split(", ", StringSplitOptions.RemoveEmptyEntries), calls);
        calls.Clear();
    }

    [Fact]
    public void Hooks_run_in_order_from_creation_to_destruction()
    {
        var root = new SceneObject("A") { Witnessed("a"), new SceneObject("B") { Witnessed("b") } };
        world.Spawn(root);
        Expect("a created, a enabled, b created, b enabled");
        world.Step();
        Expect("a start, b start, a step, b step, a update, b update, a late, b late");
        root.Active = false;
        world.Step();
        Expect("a disabled, b disabled");
        root.Active = true;
        Expect("a enabled, b enabled");
        root.Destroy();
        Expect("a disabled, b disabled, a destroyed, b destroyed");
    }

    [Fact]
    public void An_inactive_object_is_created_when_it_is_first_activated()
    {
        var child = new SceneObject("B") { Witnessed("b") };
        child.Active = false;
        world.Spawn(new SceneObject("A") { child });
        world.Step();
        Expect("");
        child.Active = true;
        Expect("b created, b enabled");
    }

    [Fact]
    public void An_object_may_switch_itself_off_while_it_is_created()
    {
        var witness = Witnessed("a");
        witness.Creating = () => witness.Self.Active = false;
        world.Spawn(new SceneObject("A") { witness });
        world.Step();
        Expect("a created");
    }

    [Fact]
    public void A_scene_builds_all_objects_before_the_first_creation_hook()
    {
        SceneObject? seen = null;
        var early = Witnessed("early");
        early.Creating = () => seen = world.Scenes.Find("Later/Child");
        world.Scenes.Define("Pair", () => [new SceneObject("Early") { early }, new SceneObject("Later") { new SceneObject("Child") }]);
        var load = world.Scenes.Load("Pair");
        Assert.False(load.IsDone);
        world.Step();
        Assert.True(load.IsDone);
        Assert.True(seen.Exists());
        Assert.Equal("Pair", world.Scenes.Active.Name);
    }

    [Fact]
    public void A_scene_load_destroys_all_but_what_is_kept()
    {
        world.Scenes.Define("Next", () => []);
        var kept = world.Spawn(new SceneObject("Kept") { Witnessed("kept") });
        world.Spawn(new SceneObject("Lost") { Witnessed("lost") });
        kept.KeepAcrossScenes();
        calls.Clear();
        world.Scenes.Load("Next");
        world.Step();
        Assert.Contains("lost destroyed", calls);
        Assert.DoesNotContain("kept destroyed", calls);
        Assert.True(kept.Exists());
    }

    [Fact]
    public void What_is_destroyed_reads_as_absent()
    {
        var target = world.Spawn(new SceneObject("A") { Witnessed("a") });
        var witness = target.Require<Witness>();
        target.Destroy();
        Assert.True(target == null);
        Assert.True(witness == null);
        Assert.Null(witness.OrNone());
    }

    [Fact]
    public void A_failing_hook_stops_nobody_else()
    {
        var failing = Witnessed("a");
        failing.Creating = () => throw new InvalidOperationException("broken");
        world.Spawn(new SceneObject("A") { failing, Witnessed("b") });
        world.Step();
        Assert.Contains("b update", calls);
        Assert.Equal("Witness: broken", Assert.Single(log).Text);
    }

    [Fact]
    public void Destroying_children_while_refilling_the_parent_keeps_the_new_ones()
    {
        var list = world.Spawn(new SceneObject("List") { new SceneObject("1"), new SceneObject("2"), new SceneObject("3") });
        foreach (var child in list.Children)
            if (child.Name != "new")
            {
                child.Destroy();
                list.Add(new SceneObject("new"));
            }
        Assert.Equal(["new", "new", "new"], list.Select(child => child.Name));
    }

    [Fact]
    public void A_frozen_game_updates_but_does_not_step()
    {
        world.Spawn(new SceneObject("A") { Witnessed("a") });
        var received = 0;
        world.On(Phase.Receive, () => received++);
        world.Time.Scale = 0;
        world.Step();
        Expect("a created, a enabled, a start, a update, a late");
        Assert.Equal(1, received);
    }

    /// <summary>Somebody still holds the scene, calls are queued for later, and the parts of a tween wait to be used again.</summary>
    [Fact]
    public void What_is_over_keeps_nothing_in_memory()
    {
        var scene = new SceneObject("Scene");
        world.Spawn(scene);
        var things = Fill(scene);
        world.Step();
        scene.Destroy();
        world.Step();
        GC.Collect();
        Assert.DoesNotContain(things, static thing => thing.IsAlive);
        GC.KeepAlive(scene);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference[] Fill(SceneObject scene)
        {
            var (moving, delayed, waiting) = (new SceneObject("Moving"), new Witness("delayed", []), new Witness("waiting", []));
            scene.Add(moving);
            scene.Add(new SceneObject("Busy") { delayed, waiting });
            moving.ScaleTo(2, 10);
            delayed.Delay(100, () => delayed.Destroy());
            waiting.StartRoutine(Wait100(waiting));
            return [new(moving), new(delayed), new(waiting)];
        }

        static IEnumerator<Wait> Wait100(Witness waiting)
        {
            yield return Wait.Seconds(100);
            waiting.Destroy();
        }
    }
}

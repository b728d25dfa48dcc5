/*
 * Follows objects and scenes through their life and checks which hooks run, in what order, and
 * what is left when they end. A Witness writes each of its hooks to the shared list calls, and
 * Expect compares the list and empties it. Spawning and switching an object on or off run their
 * hooks at once, while starts, updates and scene loads wait for world.Step, so it matters where a
 * test steps. Failures in hooks and handlers are looked for in the log, since they must not come
 * out of the step.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests;

public class LifeTests : TestWorld
{
    readonly List<string> calls = [];

    sealed class Witness(string name, List<string> calls) : Scenelet
    {
        /// <summary>
        /// Runs inside the creation hook after it was noted, so "created" is on the list even if
        /// the action throws or destroys the object.
        /// </summary>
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
        // Leaving out empty entries turns an empty text into an empty list, which stands for no
        // hook at all.
        Assert.Equal(expected.Split(", ", StringSplitOptions.RemoveEmptyEntries), calls);
        calls.Clear();
    }

    [Fact]
    public void Hooks_run_in_order_from_creation_to_destruction()
    {
        var root = new SceneObject("A") { Witnessed("a"), new SceneObject("B") { Witnessed("b") } };
        world.Spawn(root);
        // An object is created and enabled before its children are; the start hooks wait for the
        // next step.
        Expect("a created, a enabled, b created, b enabled");
        world.Step();
        // Each phase goes through both objects before the next phase begins, so b has started
        // before a is updated.
        Expect("a start, b start, a step, b step, a update, b update, a late, b late");
        root.Active = false;
        // Adds nothing to the list: hooks of an inactive object do not run in a step, and a child
        // rests with its parent.
        world.Step();
        Expect("a disabled, b disabled");
        root.Active = true;
        Expect("a enabled, b enabled");
        root.Destroy();
        // Both are disabled before either is destroyed, so a hook that disables can still count on
        // the rest of the tree.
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
        // Creation comes with the activation itself and needs no step.
        Expect("b created, b enabled");
    }

    [Fact]
    public void An_object_may_switch_itself_off_while_it_is_created()
    {
        var witness = Witnessed("a");
        // Switching off between creation and enabling must skip the rest: neither enabled nor
        // disabled is heard, and nothing starts in the step.
        witness.Creating = () => witness.Self.Active = false;
        world.Spawn(new SceneObject("A") { witness });
        world.Step();
        Expect("a created");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_ends_himself_as_he_is_created_holds_up_nobody_behind_him(bool isActive)
    {
        var fleeting = Witnessed("a");
        // The object leaves its parent while the children are being walked through, and B must not
        // be skipped for it. As A was never enabled, it is destroyed without being disabled.
        fleeting.Creating = () => fleeting.Self.Destroy();
        var root = new SceneObject("Root") { new SceneObject("A") { fleeting }, new SceneObject("B") { Witnessed("b") } };
        root.Active = isActive;
        world.Spawn(root);
        // If the root was spawned inactive, the hooks run only here; if it was active they ran in
        // Spawn and this changes nothing.
        root.Active = true;
        Expect("a created, a destroyed, b created, b enabled");
    }

    [Fact]
    public void Who_moves_below_what_is_switched_off_rests_with_it()
    {
        var off = world.Spawn(new SceneObject("Off"));
        off.Active = false;
        var moved = world.Spawn(new SceneObject("A") { Witnessed("a") });
        moved.SetParent(off);
        // Back at the top it is enabled again but not created again: creation happens once in a
        // life.
        moved.SetParent(null);
        Expect("a created, a enabled, a disabled, a enabled");
    }

    [Fact]
    public void A_scene_builds_all_objects_before_the_first_creation_hook()
    {
        SceneObject? seen = null;
        var early = Witnessed("early");
        // Looks for an object that comes later in the scene, which works only if the whole scene
        // stands before the first hook runs.
        early.Creating = () => seen = world.Scenes.Find("Later/Child");
        world.Scenes.Define("Pair", () => [new SceneObject("Early") { early }, new SceneObject("Later") { new SceneObject("Child") }]);
        var load = world.Scenes.Load("Pair");
        // Load only asks for the scene; the next step builds it and marks the load as done.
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
        var kept = new SceneObject("Kept") { Witnessed("kept") };
        world.Spawn(new SceneObject("Lost") { kept, Witnessed("lost") });
        // Takes the object out of the fate of its parent, which the load destroys.
        kept.KeepAcrossScenes();
        calls.Clear();
        world.Scenes.Load("Next");
        world.Step();
        Assert.Contains("lost destroyed", calls);
        Assert.DoesNotContain("kept destroyed", calls);
        Assert.True(kept.Exists());
    }

    [Fact]
    public void A_scene_that_comes_beside_another_takes_no_newcomers()
    {
        world.Scenes.Define("Beside", () => []);
        var home = world.Scenes.Active;
        world.Scenes.Load("Beside", additive: true);
        world.Step();
        Assert.Equal(["Empty", "Beside"], world.Scenes.All.Select(static scene => scene.Name));
        // The scene that was active stays so after an additive load, and what is spawned goes
        // there.
        Assert.Same(home, world.Spawn(new SceneObject()).Scene);
    }

    [Fact]
    public void Who_fails_at_the_news_of_a_scene_stops_neither_others_nor_the_program()
    {
        world.Scenes.Define("Next", () => []);
        world.Scenes.Unloaded += Fail;
        world.Scenes.Loaded += Fail;
        // Added after a handler that throws, so it is heard only if each handler is called on its
        // own.
        world.Scenes.Loaded += scene => calls.Add(scene.Name);
        var load = world.Scenes.Load("Next");
        load.Completed += _ => Fail(null);
        world.Step();
        Expect("Next");
        Assert.True(load.IsDone);
        // One line each for Unloaded, Loaded and Completed.
        Assert.Equal(["broken", "broken", "broken"], log.Select(static line => line.Text));

        static void Fail(Scene? scene) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void What_is_destroyed_reads_as_absent()
    {
        var target = world.Spawn(new SceneObject("A") { Witnessed("a") });
        var witness = target.Require<Witness>();
        target.Destroy();
        // The variables still refer to objects, but comparing with null says that they are gone.
        // OrNone turns such a reference into a real null, which Assert.Null, looking at the
        // reference alone, needs.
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
        // The log names the class of the component that failed, and the component beside it still
        // gets as far as its update.
        Assert.Equal("Witness: broken", Assert.Single(log).Text);
    }

    [Fact]
    public void Destroying_children_while_refilling_the_parent_keeps_the_new_ones()
    {
        var list = world.Spawn(new SceneObject("List") { new SceneObject("1"), new SceneObject("2"), new SceneObject("3") });
        // The list is changed during its own loop: one child goes and one comes in each round. The
        // check of the name keeps the loop from destroying what it has just added.
        foreach (var child in list.Children)
            if (child.Name != "new")
            {
                child.Destroy();
                list.Add(new SceneObject("new"));
            }
        // No step is needed before this: a destroyed child is gone from the list at once.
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
        // With a time scale of 0 the fixed step is missing between start and update; the Receive
        // phase still runs once.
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
        // Lets the tween, the delay and the routine get under way, so that each has something to
        // hold on to when the scene is destroyed.
        world.Step();
        scene.Destroy();
        world.Step();
        GC.Collect();
        Assert.DoesNotContain(things, static thing => thing.IsAlive);
        // Keeps the scene itself reachable during the collection, so the things can go only if the
        // destroyed scene has let go of them.
        GC.KeepAlive(scene);

        // If this were inlined, its local variables might live on in the frame of the test and
        // keep the things in memory.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference[] Fill(SceneObject scene)
        {
            var (moving, delayed, waiting) = (new SceneObject("Moving"), new Witness("delayed", []), new Witness("waiting", []));
            scene.Add(moving);
            scene.Add(new SceneObject("Busy") { delayed, waiting });
            moving.ScaleTo(2, 10);
            // The action refers to its own component and is due after 100 seconds, so a queue that
            // kept it would keep the component too.
            delayed.Delay(100, () => delayed.Destroy());
            waiting.StartRoutine(Wait100(waiting));
            return [new(moving), new(delayed), new(waiting)];
        }

        // The waiting routine holds its component through the parameter, in the same way.
        static IEnumerator<Wait> Wait100(Witness waiting)
        {
            yield return Wait.Seconds(100);
            waiting.Destroy();
        }
    }
}

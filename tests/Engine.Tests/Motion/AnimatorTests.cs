/*
 * Runs an animator with three states on a tower and its gun and checks poses, calls and changes of
 * state against worked times. The controller Turret is shared by the tests and only describes
 * states and transitions; the animator made for each test holds what is playing. Parameters and
 * triggers set by a test take effect as the world advances, whereas Play changes state and pose at
 * once. Named calls in the clips are written to calls.
 */
namespace Engine.Tests.Motion;

public class AnimatorTests : TestWorld
{
    /// <summary>
    /// A key is a time in seconds and a value. Idle lifts y from 0 to 10 in one second, so the
    /// height divided by 10 tells how far the round has got.
    /// </summary>
    static readonly AnimationClip
        Idle = new("Idle", loops: true) { { Aspect.Position, Axis.Y, (0, 0), (1, 10, Ease.Linear) }, { 0, "bob" } },
        Fire = new("Fire")
        {
            { "Gun", Aspect.Position, Axis.Z, (0, 1), (0.1f, 0, Ease.Linear), (0.2f, 1, Ease.Linear) },
            { "Gun", Aspect.Rotation, Axis.X, (0, 0), (0.1f, -20, Ease.Linear), (0.2f, 0, Ease.Linear) },
            { 0.1f, "flash" },
            { 0.2f, "reloaded" },
        },
        Shut = new("Shut") { { Aspect.Scale, (0, 1), (0.5f, 0, Ease.Linear) } };

    /// <summary>
    /// A transition from null leaves any state, "!shut" holds while the bool is false, and Next
    /// leads on when a clip has ended.
    /// </summary>
    static readonly AnimatorController Turret = new()
    {
        Bools = ["shut"],
        Triggers = ["fire"],
        Floats = ["cycleOffset", "speed"],
        States =
        [
            new(Idle) { OffsetBy = "cycleOffset", SpeedBy = "speed" },
            new(Fire) { Next = "Idle" },
            new(Shut),
        ],
        Transitions =
        [
            new("Idle", "Fire", "fire"),
            new(null, "Shut", "shut"),
            new("Shut", "Idle", "!shut") { Fade = 0.2f },
        ],
    };

    readonly SceneObject gun = new("Gun"), tower;
    readonly Animator animator = new(Turret);
    readonly List<string> calls = [];

    public AnimatorTests()
    {
        // The clips move only z of the gun, so the 5 in x shows whether they leave the other axes
        // alone.
        gun.LocalPosition = new(5, 0, 1);
        foreach (var name in (string[])["bob", "flash", "reloaded"]) animator.On(name, () => calls.Add(name));
        tower = world.Spawn(new SceneObject("Tower") { animator, gun });
        // Idle runs at the rate of this parameter, so it has to be 1 for clip time to match world
        // time.
        animator.SetFloat("speed", 1);
    }

    [Fact]
    public void The_first_state_loops_and_calls_back_in_every_round()
    {
        Assert.Equal("Idle", animator.State);
        world.Advance(0.5);
        Assert.Equal(5, tower.LocalPosition.Y, 1e-3f);
        world.Advance(2);
        Assert.Equal(5, tower.LocalPosition.Y, 1e-3f);
        // After 2.5 seconds the call at time 0 has come at 0, 1 and 2 seconds.
        Assert.Equal(["bob", "bob", "bob"], calls);
        animator.SetFloat("speed", 0.5f);
        world.Advance(0.5);
        // Half a second at half speed adds 0.25 of a round, from 5 to 7.5.
        Assert.Equal(7.5f, tower.LocalPosition.Y, 1e-3f);
        animator.SetFloat("cycleOffset", 0.9f);
        world.Advance(0.2);
        // 0.2 seconds at half speed add 0.1 and the offset adds 0.9, a whole round together, so
        // the height is the same as before.
        Assert.Equal(7.5f, tower.LocalPosition.Y, 1e-3f);
        animator.Speed = 0.5f;
        world.Advance(0.2);
        // The animator's own speed multiplies with the parameter: 0.2 * 0.5 * 0.5 = 0.05 of a
        // round.
        Assert.Equal(8, tower.LocalPosition.Y, 1e-3f);
    }

    [Fact]
    public void A_trigger_waits_until_its_transition_is_there_and_works_once()
    {
        animator.SetBool("shut", true);
        world.Step();
        animator.SetTrigger("fire");
        // No transition leaves Shut by "fire", so the trigger has to stay set for the whole
        // second.
        world.Advance(1);
        Assert.Equal("Shut", animator.State);
        animator.SetBool("shut", false);
        world.Advance(0.04);
        // Once back in Idle the waiting trigger is used right away, without waiting for the fade
        // of 0.2 seconds to end.
        Assert.Equal("Fire", animator.State);
        calls.Clear();
        world.Advance(0.1);
        Assert.Equal(new(5, 0, 0), gun.LocalPosition, Close);
        // Angles are read from 0 to 360, so -20 comes back as 340.
        Assert.Equal(340, gun.LocalAngles.X, 1e-2f);
        Assert.Equal(["flash"], calls);
        world.Advance(0.12);
        Assert.Equal("Idle", animator.State);
        // Only the first two are compared, since Idle may add its own "bob" after them.
        Assert.Equal(["flash", "reloaded"], calls[..2]);
        world.Advance(1);
        // The trigger was used up by its transition; if it were still set the gun would fire
        // again.
        Assert.Equal("Idle", animator.State);
    }

    [Fact]
    public void Any_state_gives_way_to_a_switch_once_and_blends_back()
    {
        animator.SetBool("shut", true);
        world.Advance(0.52);
        Assert.Equal(0, tower.LocalScale.X);
        // The bool is still true, but the transition from any state does not start Shut again, so
        // the clip has come to its end.
        Assert.False(animator.IsPlaying);
        animator.SetBool("shut", false);
        world.Step();
        world.Advance(0.1); // half of a fade of 0.2 of a second
        // Idle does not move the scale, so the fade leads from 0 back to the 1 that the object had
        // before the clip.
        Assert.Equal(0.5f, tower.LocalScale.X, 1e-3f);
        world.Advance(0.2);
        Assert.Equal(1, tower.LocalScale.X);
    }

    [Fact]
    public void Unknown_names_are_reported_and_change_nothing()
    {
        animator.Play("Dance");
        // "shut" exists as a bool, but triggers are looked up apart from bools.
        animator.SetTrigger("shut");
        animator.SetBool("dance", true);
        Assert.Equal(
            ["The animator of /Tower has no state \"Dance\".", "The animator of /Tower has no trigger \"shut\".",
                "The animator of /Tower has no bool \"dance\"."], log.Select(line => line.Text));
        Assert.All(log, line => Assert.Equal(LogLevel.Warning, line.Level));
        Assert.Equal("Idle", animator.State);
    }

    [Fact]
    public void The_pose_survives_being_switched_off_held_and_frozen()
    {
        world.Advance(0.3);
        tower.Active = false;
        world.Advance(1);
        tower.Active = true;
        // The second spent switched off does not count, and switching on does not begin the clip
        // again.
        Assert.Equal(3, tower.LocalPosition.Y, 1e-3f);
        world.Advance(0.1);
        Assert.Equal(4, tower.LocalPosition.Y, 1e-3f);
        animator.Hold();
        world.Advance(1);
        Assert.Equal(4, tower.LocalPosition.Y, 1e-3f);
        animator.Restart();
        world.Time.Scale = 0;
        world.Advance(1);
        Assert.Equal(0, tower.LocalPosition.Y);
        animator.RealTime = true;
        // Real time ignores the time scale of 0, so 0.2 seconds move the clip although the game is
        // frozen.
        world.Advance(0.2);
        Assert.Equal(2, tower.LocalPosition.Y, 1e-3f);
    }

    [Fact]
    public void A_clip_that_has_ended_leaves_the_object_to_others()
    {
        animator.Play("Shut");
        world.Advance(1);
        // A clip that went on writing its last pose would overwrite this scale in the next steps.
        tower.LocalScale = new(3);
        world.Advance(1);
        Assert.Equal(new(3), tower.LocalScale);
        animator.Play("Shut");
        Assert.Equal(Vector3.One, tower.LocalScale); // at once, so that nobody sees the old pose
    }

    [Fact]
    public void A_call_may_play_another_state()
    {
        // The call at 0.1 leaves Fire before its end, so the call at 0.2 must not be made any
        // more.
        animator.On("flash", () => animator.Play("Idle"));
        animator.Play("Fire");
        world.Advance(0.3);
        Assert.Equal("Idle", animator.State);
        Assert.DoesNotContain("reloaded", calls);
    }

    [Fact]
    public void A_controller_lists_its_clips_and_refuses_names_that_lead_nowhere()
    {
        // The length of a clip is the time of its last key or call.
        Assert.Equal([("Idle", 1), ("Fire", 0.2f), ("Shut", 0.5f)],
            Turret.Clips.Select(clip => (clip.Name, clip.Length)));
        var broken = new AnimatorController { States = [new(Idle) { Next = "Nowhere" }] };
        // The controller can be built with the bad name; it is refused when an animator is made
        // from it, and the message says which name is wrong.
        Assert.Contains("Nowhere", Assert.Throws<ArgumentException>(() => new Animator(broken)).Message);
    }

    /// <summary>
    /// Vectors that are nearly equal must not differ in their hash, so it is the same for all.
    /// </summary>
    static readonly IEqualityComparer<Vector3> Close =
        EqualityComparer<Vector3>.Create((a, b) => Vector3.Distance(a, b) < 1e-3f, _ => 0);
}

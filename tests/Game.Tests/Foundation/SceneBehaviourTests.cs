using GameCore;

namespace Game.Tests.Foundation;

public class SceneBehaviourTests : TestWorld
{
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.1f, $"expected {expected}, got {actual}");

    [Fact]
    public void A_turret_that_turns_about_one_axis_keeps_its_tilt()
    {
        var module = new AxisLimitedRotationModule { y = true };
        var turret = world.Spawn(new SceneObject("Turret") { module });
        turret.LocalAngles = new(10, 0, 0);
        world.Step();
        module.TurnTowardsWithTime(new Vector3(5, 5, 0), 0.5f);
        world.Advance(0.6);
        Near(new(10, 90, 0), turret.LocalAngles);
        module.TurnTowardsWithSpeed(turret.Position, 0); // gives no direction
        world.Advance(0.6);
        Near(new(10, 90, 0), turret.LocalAngles);
        module.ReturnToDefaultRotation(180);
        world.Advance(1);
        Assert.InRange(turret.LocalAngles.Y, 0, 1);
    }

    [Fact]
    public void A_turn_at_no_speed_takes_the_parts_own()
    {
        var module = new AxisLimitedRotationModule { x = true, y = true, z = true, defaultSpeed = 90 };
        var part = world.Spawn(new SceneObject("Part") { module });
        world.Step();
        module.TurnTowardsWithSpeed(Angles.Yaw(90), 0);
        world.Advance(1.1);
        Near(new(0, 90, 0), part.LocalAngles);
    }

    [Fact]
    public void Delays_run_on_game_time_and_end_with_their_component_only()
    {
        var raised = 0;
        var other = new RotateAroundSelf();
        var gone = new DisableAfterDelay { workOnStart = true, delay = 1 };
        var target = world.Spawn(new SceneObject("Target") { gone, other, new DelayEvent { delay = 0.5f, events = () => raised++ } });
        world.Advance(0.7);
        Assert.Equal((1, true), (raised, target.Active));
        world.Advance(0.5);
        Assert.False(target.Active);
        Assert.True(gone == null && other != null);
    }

    [Fact]
    public void Something_shrinks_once_it_is_told_to()
    {
        var scale = new ScaleWithTime { timeRange = new(1, 1) };
        var target = world.Spawn(new SceneObject("Target") { scale });
        target.LocalScale = new(2);
        world.Advance(0.5);
        Near(new(2), target.LocalScale);
        scale.IsEnabled = true;
        world.Advance(0.5);
        Near(new(1), target.LocalScale);
    }
}

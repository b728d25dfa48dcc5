namespace Engine.Tests;

public class PoseTests
{
    static void Near(Vector3 expected, Vector3 actual, float tolerance = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");

    [Fact]
    public void Positive_yaw_turns_forward_to_the_right()
    {
        var node = new SceneObject { LocalAngles = new(0, 90, 0) };
        Near(Vector3.UnitX, node.Forward);
        node.LookAt(new(0, 0, -5));
        Near(-Vector3.UnitZ, node.Forward);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, 10)]
    [InlineData(350, 45, 300)]
    [InlineData(90, 20, 0)]
    public void Angles_survive_the_way_through_a_rotation(float x, float y, float z) =>
        Near(new(x, y, z), Angles.Of(Angles.Rotation(x, y, z)), tolerance: 0.05f);

    [Fact]
    public void Children_follow_their_parent_and_keep_their_place_when_they_leave_it()
    {
        var child = new SceneObject { LocalPosition = new(0, 0, 2) };
        var parent = new SceneObject { child };
        Near(new(0, 0, 2), child.Position);
        parent.LocalPosition = new(10, 0, 0);
        parent.LocalAngles = new(0, 90, 0);
        parent.LocalScale = new(3);
        Near(new(16, 0, 0), child.Position);
        child.SetParent(null);
        Near(new(16, 0, 0), child.Position);
        Near(new(3), child.LocalScale);
    }

    [Fact]
    public void A_copy_stands_where_it_is_told_to_however_its_parent_does()
    {
        using var world = new World();
        var parent = world.Spawn(new SceneObject().At(new(10, 0, 0), new(0, 90, 0), 2));
        var copy = world.Run(() => new Template("Gun", static () => new()).Instantiate(new(1, 2, 3), Angles.Yaw(30), parent));
        Near(new(1, 2, 3), copy.Position);
        Near(new(0, 30, 0), Angles.Of(copy.Rotation));
    }

    [Fact]
    public void Zero_rotations_and_flattened_parents_are_harmless()
    {
        var child = new SceneObject { LocalRotation = default };
        Assert.Equal(Quaternion.Identity, child.LocalRotation);
        var flat = new SceneObject { LocalScale = new(1, 1, 0) };
        flat.Add(child);
        child.Position = new(1, 2, 3);
        Assert.True(float.IsFinite(child.LocalPosition.Z));
        Assert.Equal(2, child.Position.Y);
    }
}

using Engine.Graphics;

namespace Engine.Tests.Graphics;

public class ViewTests : TestWorld
{
    MeshRenderer Place(float distance, Shader shader) => world.Spawn(new SceneObject().At(new(0, 0, distance)))
        .Add(new MeshRenderer { Mesh = world.Slot<Shapes>().Box, SharedMaterials = [new(shader)] });

    [Fact]
    public void What_one_sees_through_comes_last_and_from_far_to_near()
    {
        foreach (var distance in (float[])[5, 20, 10])
        {
            Place(distance, Shader.Glow);
            Place(distance, Shader.Diffuse);
        }
        var (view, seen) = (new View(), new Instance[6]);
        view.Begin(Matrix4x4.CreateOrthographicLeftHanded(100, 100, 0, 50), default, Quaternion.Identity);
        foreach (var renderer in Stage.Of(world).Renderers) renderer.Show(view);
        view.Sort(seen);
        Assert.Equal([5, 10, 20, 20, 10, 5], seen.Select(static one => one.Z.W));
        Assert.Equal((3, 3), (view.Solid[0].Count, view.Clear[0].Count));
    }

    [Fact]
    public void Who_leaves_the_stage_takes_nobody_else_along()
    {
        var (first, second, third) = (Place(1, Shader.Diffuse), Place(2, Shader.Diffuse), Place(3, Shader.Diffuse));
        first.Enabled = false;
        third.Enabled = false;
        Assert.Equal([second], Stage.Of(world).Renderers);
        Assert.Empty(log);
    }
}

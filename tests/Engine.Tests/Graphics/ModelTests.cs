using Engine.Graphics;

namespace Engine.Tests.Graphics;

public class ModelTests : TestWorld
{
    Model Load(string name)
    {
        var load = world.Content.Load<Model>($"models/{name}");
        world.Step();
        return load.Result!;
    }

    [Fact]
    public void A_model_faces_forward_with_its_sword_in_its_right_hand()
    {
        var knight = world.Spawn(Load("knight").Build());
        Assert.True(knight.GetAll<MeshRenderer>().Count > 5);
        Assert.True(knight.Find("body/arm_r")!.Position.X > 0);
        var shield = knight.Find("body/arm_l/shield")!;
        Assert.True(shield.Position is { X: < 0, Z: > 0 }, $"the shield is at {shield.Position}");
    }

    [Fact]
    public void Triangles_turn_clockwise_around_their_normals()
    {
        var model = Load("tower");
        var mesh = model.MeshOf(model.Find("body")!)!;
        var (right, wrong) = (0, 0);
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]],
                mesh.Vertices[mesh.Indices[i + 2]]);
            var front = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            if (Vector3.Dot(front, a.Normal + b.Normal + c.Normal) > 0) right++;
            else wrong++;
        }
        Assert.True(wrong < right / 50, $"{wrong} of {right + wrong} are turned");
    }

    [Fact]
    public void Anchors_are_found_without_graphics()
    {
        var muzzle = world.Spawn(Load("tower").Build()).Find("turret/barrel_1/muzzle_1");
        Assert.True(muzzle.Exists());
        Assert.Null(muzzle.Get<MeshRenderer>());
        Assert.True(muzzle.Position.Z > 1, $"the muzzle is at {muzzle.Position}");
    }

    [Fact]
    public void A_renderer_changes_its_own_copy_of_a_material_only()
    {
        var shared = new Material(Shader.Diffuse, "#FF0000") { RenderQueue = 2100, TextureOffset = new(0, 0.25f) };
        shared.SetKeyword("_EMISSION", true);
        var (one, other) =
            (new MeshRenderer { SharedMaterials = [shared] }, new MeshRenderer { SharedMaterials = [shared] });
        Assert.Equal((shared.Queue, shared.Surface), (one.Material.Queue, one.Material.Surface));
        one.Material.SetFloat("_EffectAmount", 1);
        Assert.Equal(0, other.SharedMaterial!.GetFloat("_EffectAmount"));
        Assert.Same(one.Material, one.Material);
    }

    [Fact]
    public void A_hit_flashes_one_renderer_by_the_names_of_its_properties()
    {
        var shared = new Material(Shader.Diffuse);
        var hit = world.Spawn(new SceneObject()).Add(new MeshRenderer { SharedMaterials = [shared] });
        hit.Material.SetKeyword("_EMISSION", true);
        hit.PaintTo("_EmissionColor", new(1, 0, 0, 1), 0.2f, Ease.Linear);
        hit.PaintTo("#FF0000", 0.2f, Ease.Linear);
        world.Advance(0.1);
        Assert.Equal(0.5f, hit.Material.Color.G, 1e-4f);
        world.Advance(0.2);
        Assert.Equal(new Vector4(1, 0, 0, 0), hit.Material.Surface.Emission);
        Assert.Equal(Color.White, shared.Color);
    }
}

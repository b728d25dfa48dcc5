using Engine.Graphics;

namespace Workbench.Gallery.Battle;

/// <summary>All units from their front, and as small as they are in a match.</summary>
static class UnitsPage
{
    static readonly string[] units =
    [
        "knight", "bazooka_troop", "barbarian", "wasp", "toxic_turret", "cruiser_tank", "mega_mech", "ozuren", "tower",
            "base",
    ];

    public static void Fill(World world)
    {
        world.Scenes.Define(new("Units", () => Build(world))
        {
            Needs = ["models/palette", .. units.Select(name => $"models/{name}")],
        });
        world.Scenes.Load("Units");
    }

    static IEnumerable<SceneObject> Build(World world)
    {
        var costumes = new Costumes(world.Content.Get<Texture>("models/palette"));
        yield return new SceneObject("Camera") { new Camera { FieldOfView = 24 }, new PostProcessing() }
            .At(new(0, 24, -36), new(33, 0, 0));
        var ground = new MeshRenderer { Mesh = world.Slot<Shapes>().Box, Materials = [new(Shader.Diffuse, "#EBCB94")] };
        yield return new SceneObject("Ground") { ground }.At(new(0, -50, 0), default, 100);

        for (var i = 0; i < units.Length; i++)
        {
            var size = units[i] switch { "base" => 0.5f, "tower" => 0.7f, _ => 1 };
            var model = world.Content.Get<Model>($"models/{units[i]}");
            var (x, z) = (i % 3 * 3.3f - 3.3f, 7 - i / 3 * 4.6f - 1);
            yield return new SceneObject(units[i]) { model.Build(costumes.Skins[0]) }
                .At(new(x, units[i] == "wasp" ? 1 : 0, z), new(0, 150, 0), size);
        }
    }
}

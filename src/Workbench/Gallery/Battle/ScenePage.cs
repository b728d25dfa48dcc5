using Engine.Graphics;

namespace Workbench.Gallery.Battle;

/// <summary>Everything that the stage can show, in one little battle.</summary>
static class ScenePage
{
    public static void Fill(World world)
    {
        string[] needs = ["arena_brazil", "effects", "palette", .. Army.Select(unit => unit.Name).Distinct()];
        world.Scenes.Define(new("Battle", () => Build(world)) { Needs = [.. needs.Select(name => $"models/{name}")] });
        world.Scenes.Load("Battle");
    }

    static readonly (string Name, int Side, float X, float Z, float Blob)[] Army =
    [
        ("base", 0, 0, -13, 0), ("tower", 0, -5.5f, -9, 0), ("tower", 0, 5.5f, -9, 0),
        ("base", 1, 0, 13, 0), ("tower", 1, -5.5f, 9, 0), ("tower", 1, 5.5f, 9, 0),
        ("ozuren", 0, -4.8f, -2.6f, 0.9f), ("bazooka_troop", 0, 4.5f, -2.8f, 0.85f), ("bazooka_troop", 0, 6.9f, -3.4f, 0.85f),
        ("barbarian", 0, 4.6f, 0.3f, 0.85f), ("barbarian", 0, 6.1f, -0.6f, 0.85f), ("knight", 0, 4.4f, 2.8f, 0.85f),
        ("wasp", 0, -0.8f, -0.6f, 0.8f), ("wasp", 0, 1.4f, 1, 0.8f), ("toxic_turret", 0, -1.8f, -5.2f, 1.6f),
        ("mega_mech", 1, -5.2f, 2.4f, 1.2f), ("barbarian", 1, -5.8f, 4.8f, 0.85f), ("barbarian", 1, -4, 5, 0.85f),
        ("cruiser_tank", 1, 5.6f, 5.2f, 1.6f), ("knight", 1, 2.4f, 4, 0.85f), ("wasp", 1, -0.4f, 6, 0.8f),
        ("bazooka_troop", 1, 3.2f, 6.8f, 0.85f), ("barbarian", 1, 7.6f, 4.6f, 0.85f),
    ];

    static IEnumerable<SceneObject> Build(World world)
    {
        var looks = new Looks(world.Content.Get<Texture>("models/palette"));
        var effects = new Effects(world.Content.Get<Model>("models/effects"), looks);
        Model Load(string name) => world.Content.Get<Model>($"models/{name}");

        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        yield return new SceneObject("Rail") { new DollyTrack { Points = [new(0, 30, -21), new(0, 29, -19), new(0, 28, -16)] } };
        yield return new SceneObject("View") { new VirtualCamera { FieldOfView = 54 }, new CameraNoise() }
            .At(new(0, 30, -21), new(60, 0, 0));
        yield return Load("arena_brazil").Build(looks.Scenery);

        foreach (var (name, side, x, z, blob) in Army)
        {
            var isTroop = name is not ("base" or "tower" or "cruiser_tank" or "toxic_turret" or "wasp");
            var unit = new SceneObject(name)
            {
                Load(name).Build(looks.Skins[side]).At(default, new(isTroop ? side == 0 ? 12 : -12 : 0, 0, 0)),
            };
            if (blob > 0) unit.Add(new BlobShadow { Radius = blob, Strength = name == "wasp" ? 0.3f : 0.6f });
            yield return unit.At(new(x, name == "wasp" ? 2.2f : 0, z), new(0, side * 180, 0));
        }

        yield return Load("knight").Build(looks.Ghost).At(new(-3, 0, -7.4f));
        yield return Load("barbarian").Build(looks.Grey).At(new(3, 0, -6));
        yield return Load("mega_mech").Build(looks.Emerging).At(new(1.8f, 0, -5));
        yield return effects.Blast().At(new(5.4f, 0.6f, 4.2f));
        yield return effects.Smoke().At(new(5.9f, 1.4f, 6));
        yield return effects.Sparks().At(new(-5.2f, 1.8f, 1.8f));
    }
}

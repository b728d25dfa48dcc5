using Engine.Graphics;
using GameCore;

namespace Workbench.Gallery.Battle;

/// <summary>Everything that the stage can show, in one little battle.</summary>
static class ScenePage
{
    public static void Fill(World world)
    {
        MapTemplates.Define(world);
        world.Scenes.Define(new("Battle", () => Build(world))
        {
            Needs = [.. MapTemplates.Needs("brazil"), .. Army.Select(unit => $"models/{unit.Name}").Distinct()],
        });
        world.Scenes.Load("Battle");
    }

    static readonly (string Name, int Side, float X, float Z, float Blob)[] Army =
    [
        ("base", 0, 0, -13, 0), ("tower", 0, -5.5f, -9, 0), ("tower", 0, 5.5f, -9, 0),
        ("base", 1, 0, 13, 0), ("tower", 1, -5.5f, 9, 0), ("tower", 1, 5.5f, 9, 0),
        ("ozuren", 0, -4.8f, -2.6f, 0.9f), ("bazooka_troop", 0, 4.5f, -2.8f, 0.85f),
        ("bazooka_troop", 0, 6.9f, -3.4f, 0.85f),
        ("barbarian", 0, 4.6f, 0.3f, 0.85f), ("barbarian", 0, 6.1f, -0.6f, 0.85f), ("knight", 0, 4.4f, 2.8f, 0.85f),
        ("wasp", 0, -0.8f, -0.6f, 0.8f), ("wasp", 0, 1.4f, 1, 0.8f), ("toxic_turret", 0, -1.8f, -5.2f, 1.6f),
        ("mega_mech", 1, -5.2f, 2.4f, 1.2f), ("barbarian", 1, -5.8f, 4.8f, 0.85f), ("barbarian", 1, -4, 5, 0.85f),
        ("cruiser_tank", 1, 5.6f, 5.2f, 1.6f), ("knight", 1, 2.4f, 4, 0.85f), ("wasp", 1, -0.4f, 6, 0.8f),
        ("bazooka_troop", 1, 3.2f, 6.8f, 0.85f), ("barbarian", 1, 7.6f, 4.6f, 0.85f),
    ];

    static IEnumerable<SceneObject> Build(World world)
    {
        var costumes = new Costumes(world.Content.Get<Texture>("models/palette"));
        var effects = new Effects(world.Content.Get<Model>("models/effects"), costumes);
        Model Load(string name) => world.Content.Get<Model>($"models/{name}");

        var track = new DollyTrack { Points = [new(0, 30, -21), new(-1.5f, 27, -19), new(1.5f, 24, -17.5f)] };
        var (dolly, blow) = (new TrackedDolly { Track = track }, new ImpulseSource());
        yield return new SceneObject("Camera") { new Camera(), new PostProcessing() };
        yield return new SceneObject("Rail") { track };
        yield return new SceneObject("View") { new VirtualCamera { FieldOfView = 54 }, new CameraNoise(), dolly, blow }
            .At(default, new(60, 0, 0));
        yield return MapTemplates.Build("brazil");

        foreach (var (name, side, x, z, blob) in Army)
        {
            var isTroop = name is not ("base" or "tower" or "cruiser_tank" or "toxic_turret" or "wasp");
            var unit = new SceneObject(name)
            {
                Load(name).Build(costumes.Skins[side]).At(default, new(isTroop ? side == 0 ? 12 : -12 : 0, 0, 0)),
            };
            if (blob > 0) unit.Add(new BlobShadow { Radius = blob, Strength = name == "wasp" ? 0.3f : 0.6f });
            yield return unit.At(new(x, name == "wasp" ? 2.2f : 0, z), new(0, side * 180, 0));
            if (name == "base") continue;
            var height = name switch { "tower" => 4.4f, "wasp" => 3.6f, "mega_mech" => 2.9f, _ => 2.4f };
            yield return HealthBar.Make(side, 0.25f + MathF.Abs(x * 37 + z * 23) % 0.7f, name == "tower" ? 7 : 0)
                .At(new(x, height, z + 0.6f), new(60, 0, 0), 0.014f);
        }

        var newcomer = Load("mega_mech").Build(costumes.Emerging).At(new(1.8f, 0, -5));
        yield return newcomer;
        yield return Load("knight").Build(costumes.Ghost).At(new(-3, 0, -7.4f));
        yield return Load("barbarian").Build(costumes.Grey).At(new(3, 0, -6));
        yield return effects.Blast().At(new(5.4f, 0.6f, 4.2f));
        yield return effects.Smoke().At(new(5.9f, 1.4f, 6));
        yield return effects.Sparks().At(new(-5.2f, 1.8f, 1.8f));
        yield return new SceneObject("Course") { new Course(dolly, blow, costumes.Emerging) };
    }

    /// <summary>Keeps the scene going: the camera rides its rail, blasts shake it, the newcomer comes again.</summary>
    sealed class Course(TrackedDolly dolly, ImpulseSource blow, Material newcomer) : Scenelet
    {
        protected override void OnStart()
        {
            this.Run(0, 1, 12, share => dolly.PathPosition = share, Ease.InOutSine).Repeat(back: true);
            StartRoutine(Shake());
            StartRoutine(Arrive());
        }

        IEnumerator<Wait> Shake()
        {
            while (true)
            {
                yield return Wait.Seconds(1.2);
                blow.Generate(0.1f);
            }
        }

        IEnumerator<Wait> Arrive()
        {
            while (true)
            {
                yield return Wait.Seconds(4);
                newcomer.SetFloat("_TriggerTime", (float)World.Scenes.SecondsInLevel);
            }
        }
    }
}

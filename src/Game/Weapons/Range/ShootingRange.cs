using CameraSystem;
using Engine.Graphics;
using Engine.Interface;
using Engine.Physics;
using Game.Presentation;
using PoolSystem;

namespace WeaponSystem;

/// <summary>A yard with straw dummies and balloons, and two weapons to clear it with.</summary>
public static class ShootingRange
{
    public const string Name = "ShootingRange";
    internal const string Weapons = "ScriptableObjects/Weapons/WeaponDatabase";

    const string Yard = "models/range_yard", Plants = "range/plants";
    const float FieldOfView = 55;

    /// <summary>Where a terrace begins, and how much higher it is.</summary>
    static readonly (float At, float Rise)[] steps = [(15, 1.5f), (24, 2), (34, 2.2f), (45, 2.2f)];

    static readonly (float X, float Z, float Turn, float Size)[] dummies =
    [
        (0.04f, 25.4f, 0, 1.5f), (-3, 18, 10, 1.15f), (3.3f, 19.4f, -14, 1.15f), (4.1f, 28.4f, -12, 1.15f),
        (-3.9f, 29, 6, 1.15f), (-2.4f, 38.5f, 0, 1.15f),
    ];

    static readonly (Vector3 Place, float Size)[] balloons =
        [(new(-3.6f, 9.6f, 24), 1.3f), (new(4.4f, 13.6f, 33), 1.5f), (new(-0.6f, 17.2f, 44), 1.5f)];

    public static void Define(World world)
    {
        world.Settings.Define(Weapons, () => new WeaponDatabase
        {
            weaponPrefabs = [new("MosinNagart", world.Content.Reference(Armoury.Rifle)), new("MG42", world.Content.Reference(Armoury.Gun))],
        });
        Armoury.Define(world);
        world.Settings.Define($"ScriptableObjects/Pools/PoolProfiles/{Name}", () => new PoolProfile { poolPackNames = [Armoury.Pools] });
        world.Content.Define(Plants, () => Scenery.Paint(world.Content.Get<Model>(Yard), Shader.Plant), Yard);
        world.Scenes.Define(new(Name, Build)
        {
            Needs = [Yard, Plants, "models/palette", "models/range_dummy", "models/range_balloon", "maps/training", .. Armoury.Needs, .. RangeScreen.Needs],
        });
    }

    static float HeightAt(float z) => steps.Where(step => z > step.At + 0.3f).Sum(static step => step.Rise);

    static IEnumerable<SceneObject> Build()
    {
        yield return Ground();
        yield return Rig(out var gimball);
        yield return new SceneObject("Targets").With(
        [
            .. dummies.Select(static spot => RangeTarget.Dummy().At(new(spot.X, HeightAt(spot.Z), spot.Z), new(0, -spot.Turn, 0), spot.Size)),
            .. balloons.Select(static spot => RangeTarget.Balloon().At(spot.Place, default, spot.Size)),
        ]);
        foreach (var sheet in RangeScreen.Build()) yield return sheet;
        var content = World.Current.Content;
        yield return new SceneObject("Player")
        {
            new PlayerController
            {
                gimball = gimball, defaultTripod = content.Get<Template>(Armoury.Tripod),
                cameraRotationDampener = content.Get<Template>(Armoury.Dampener),
            },
            new WeaponManager(), new ControlChoice(),
        };
    }

    /// <summary>A mouse looks around; fingers drag.</summary>
    sealed class ControlChoice : Scenelet
    {
        protected override void OnStart() => PlayerController.Instance.CurrentControlMode =
            World.Options.Arguments.Contains("--touch") ? PlayerController.ControlMode.MobilePan : PlayerController.ControlMode.Mouse;
    }

    static SceneObject Ground()
    {
        var content = World.Current.Content;
        var model = content.Get<Model>(Yard);
        var yard = model.Build(Scenery.Paint(model, Shader.Diffuse));
        var plants = content.Get<Material>(Plants);
        foreach (var part in yard.Children)
            if (part.Name.StartsWith("sway_", StringComparison.Ordinal)) part.Require<MeshRenderer>().SharedMaterials = [plants];
        var weather = Weather.Of(World.Current, "training");
        yard.Add(new Sunlight { Color = weather.Sun, Strength = weather.Strength, From = weather.From });
        var height = 0f;
        for (var i = 0; i <= steps.Length; i++)
        {
            var (begin, end) = (i == 0 ? -10 : steps[i - 1].At, i == steps.Length ? 90 : steps[i].At);
            yard.Add(Block("Terrace", new(0, height - 2, (begin + end) / 2), new(80, 4, end - begin)));
            if (i == steps.Length) break;
            yard.Add(Block("Palisade", new(0, height + 0.8f, end - 0.1f), new(40, 1.6f, 0.3f)));
            height += steps[i].Rise;
        }
        return yard;
    }

    static SceneObject Block(string name, Vector3 place, Vector3 size) =>
        new SceneObject(name) { new BoxCollider { Size = size, Layer = Layers.Ground } }.At(place);

    /// <summary>The eye stands still, four high; the weapon turns about it.</summary>
    static SceneObject Rig(out SceneObject gimball)
    {
        gimball = new SceneObject("Gimball").At(new(0, 4, 0));
        var view = new VirtualCamera { FieldOfView = FieldOfView, Damping = 0, TurnsAlong = true };
        var camera = new Camera { FieldOfView = FieldOfView, BlendSeconds = 0.16f };
        var sky = Backdrop.Make(new("#4A86F2", "#8FCBFF", "#DDF2FF"), FieldOfView + 20);
        return new SceneObject("Rig")
        {
            gimball,
            new SceneObject("Camera") { camera, new PostProcessing(), sky },
            new SceneObject("View") { view, new CameraNoise { AmplitudeGain = 0 } },
            new CameraManager { mainCamera = camera, mainVirtualCamera = view }, new CameraStart(),
        };
    }

    sealed class CameraStart : Scenelet
    {
        protected override void OnCreated() => CameraManager.Instance.SetupCameraManager();
    }
}

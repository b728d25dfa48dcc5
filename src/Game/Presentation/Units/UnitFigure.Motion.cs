using Engine.Graphics;

namespace Game.Presentation;

/// <summary>What moves by itself: wheels, rotors, treads.</summary>
public static partial class UnitFigure
{
    /// <summary>Wheels wait for the unit to drive; rotors, propellers and drills never rest.</summary>
    static void Spin(SceneObject body, Rig rig)
    {
        foreach (var (part, speed) in Spinning.Where(spin => rig.Has(spin.Part)))
        {
            var waits = part.StartsWith("wheel", StringComparison.Ordinal);
            body.FindInAllChildren(part)!.Add(new WheelTurner { Speed = speed, IsTurning = !waits });
        }
    }

    static readonly string[] rotors = ["rotor_1", "rotor_2", "rotor_3"];

    static readonly (string Part, Vector3 Speed)[] Spinning =
    [
        .. new[] { "wheel_l1", "wheel_r1", "wheel_l2", "wheel_r2" }.Select(wheel => (wheel, new Vector3(420, 0, 0))),
        .. rotors.Select(rotor => (rotor, new Vector3(0, 1500, 0))),
        .. new[] { "propeller_1", "propeller_2", "drill" }.Select(part => (part, new Vector3(0, 0, 700))),
        .. new[] { "saw_l", "saw_r" }.Select(saw => (saw, new Vector3(0, 900, 0))),
        ("cog", new(0, 60, 0)), ("ring", new(0, 200, 0)),
    ];

    /// <summary>What one sees of fast blades: a pale disc, and through it whoever is below.</summary>
    static List<SceneObject> Blurs(SceneObject body)
    {
        var (look, blurs) = (World.Current.Slot<Blur>(), new List<SceneObject>());
        foreach (var name in rotors)
        {
            if (body.FindInAllChildren(name) is not { } rotor || rotor.Get<MeshRenderer>()?.Mesh.OrNone() is not { } blades) continue;
            var blur = new SceneObject("Blur") { new MeshRenderer { Mesh = look.Disc, SharedMaterial = look.Air, CastsShadow = false } };
            rotor.Add(blur.At(new(0, blades.Box.Max.Y, 0), new(90, 0, 0), blades.Sphere.Radius));
            blurs.Add(blur);
        }
        return blurs;
    }

    sealed class Blur
    {
        public readonly Mesh Disc = Shapes.Disc((0, 0.08f), (0.82f, 0.16f), (0.9f, 0.32f), (0.96f, 0.32f), (1, 0));
        public readonly Material Air = new(Shader.Sprite);
    }

    static void LetDrive(SceneObject unit, SceneObject body, Rig rig)
    {
        unit.Add(new DrivingDust());
        if (!rig.Has("cleats_l")) return;
        unit.Get<BasicUnitBehaviour>()!.palette = unit.Add(new PaletteMaterialOffseter
        {
            cleats = [body.FindInAllChildren("cleats_l")!, body.FindInAllChildren("cleats_r")!],
        });
    }
}

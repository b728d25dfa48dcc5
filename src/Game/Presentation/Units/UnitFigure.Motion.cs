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

    static readonly (string Part, Vector3 Speed)[] Spinning =
    [
        .. new[] { "wheel_l1", "wheel_r1", "wheel_l2", "wheel_r2" }.Select(wheel => (wheel, new Vector3(420, 0, 0))),
        .. new[] { "rotor_1", "rotor_2", "rotor_3" }.Select(rotor => (rotor, new Vector3(0, 500, 0))),
        .. new[] { "propeller_1", "propeller_2", "drill" }.Select(part => (part, new Vector3(0, 0, 700))),
        .. new[] { "saw_l", "saw_r" }.Select(saw => (saw, new Vector3(0, 900, 0))),
        ("cog", new(0, 60, 0)),
    ];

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

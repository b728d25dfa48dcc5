namespace Game.Presentation;

/// <summary>A wheel or a rotor that turns about its own axle while the unit wants it to.</summary>
public sealed class WheelTurner : Scenelet
{
    /// <summary>Degrees a second about each axis.</summary>
    public Vector3 Speed { get; set; } = new(420, 0, 0);
    public bool IsTurning { get; set; }

    protected override void OnUpdate()
    {
        if (IsTurning) Self.Turn(Speed * World.Time.Delta);
    }
}

namespace Game.Presentation;

/// <summary>Turns its object a little to and fro.</summary>
public sealed class Sway : Scenelet
{
    float middle;

    public float Degrees { get; set; } = 10;

    /// <summary>For the way there and back.</summary>
    public float Seconds { get; set; } = 10;

    protected override void OnStart() => middle = Self.LocalAngles.Y;

    protected override void OnUpdate()
    {
        var turn = Degrees * MathF.Sin((float)(World.Time.Now / Seconds % 1) * MathF.Tau);
        Self.LocalAngles = Self.LocalAngles with { Y = middle + turn };
    }
}

namespace Engine.Graphics;

/// <summary>The sun of a place, which shines from where its object faces and turns along with it.</summary>
public sealed class Sunlight : Scenelet
{
    public Color Color { get; set; } = Color.White;
    public float Strength { get; set; } = 1;

    /// <summary>Towards the sun, before the object is turned.</summary>
    public Vector3 From { get; set; } = Vector3.UnitY;

    protected override void OnEnabled() => Shine();

    /// <summary>Those who place the object have done so by now.</summary>
    protected override void OnStart() => Shine();

    void Shine()
    {
        var light = Stage.Of(this).Daylight;
        light.Sun = Color.ToLinear().AsVector3() * Strength;
        light.SunDirection = Vector3.Normalize(Vector3.Transform(From, Self.Rotation));
    }
}

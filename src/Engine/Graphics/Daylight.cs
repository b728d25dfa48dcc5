namespace Engine.Graphics;

/// <summary>The light that everything stands in. Colours are linear amounts of light.</summary>
public sealed class Daylight
{
    public static Daylight Current => Stage.Of(World.Current).Daylight;

    /// <summary>Towards the sun. The second player, who looks the other way, has x and z negated.</summary>
    public Vector3 SunDirection { get; set; } = Vector3.Normalize(new(-0.52f, 0.77f, -0.38f));

    public Vector3 Sun { get; set; } = new(1.02f, 0.93f, 0.76f);
    public Vector3 Sky { get; set; } = new(0.27f, 0.32f, 0.45f);
    public Vector3 Ground { get; set; } = new(0.26f, 0.21f, 0.25f);
    public Vector3 Rim { get; set; } = new(0.75f, 0.9f, 1);

    /// <summary>How strongly sky and ground light what they surround.</summary>
    public float AmbientIntensity { get; set; } = 1;

    /// <summary>How strongly rim and gloss show.</summary>
    public float ReflectionIntensity { get; set; } = 1;

    /// <summary>What is behind everything, with the shader <see cref="Shader.Sky"/>.</summary>
    public Material? Skybox { get; set; }
}

/// <summary>A small lamp: a muzzle flash, a crystal. Only a few show at a time, the strongest near the view.</summary>
public sealed class PointLight : Scenelet
{
    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1;
    public float Range { get; set; } = 3;

    /// <summary>How much of it shines now: particles dim the light of their object as they fade.</summary>
    public float Share { get; set; } = 1;

    protected override void OnEnabled() => Stage.Of(this).Add(this);
    protected override void OnDisabled() => Stage.Of(this).Remove(this);
}

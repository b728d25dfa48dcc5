using Engine.Graphics;

namespace Game.Presentation;

/// <summary>The few materials and meshes that all effects of a world share, so that they are drawn together.</summary>
public sealed class EffectMaterials
{
    readonly Material puff = new(Shader.Puff), bright = new(Shader.Unlit), glow = new(Shader.Glow),
        stain = new(Shader.Blob);
    readonly Dictionary<string, Mesh> flat = [];
    Material? solid;

    public Material this[ParticleLook look] => look switch
    {
        ParticleLook.Puff => puff,
        ParticleLook.Bright => bright,
        ParticleLook.Glow => glow,
        ParticleLook.Stain => stain,
        _ => solid.OrNone() ?? (solid = new(Shader.Diffuse) { MainTexture = Palette }),
    };

    static Texture Palette => World.Current.Content.Get<Texture>("models/palette");

    public Mesh Piece(string name, bool isFlat)
    {
        var shapes = World.Current.Slot<Shapes>();
        if (!isFlat)
            return name switch
            {
                "halo" => shapes.Halo,
                "star" => shapes.Burst,
                "twinkle" => shapes.Spark,
                _ => World.Current.Content.Get<Model>("models/effects").Piece(name),
            };
        if (!flat.TryGetValue(name, out var mesh))
            flat[name] = mesh = Ring(name == "halo" ? 0 : 0.72f);
        return mesh;
    }

    /// <summary>A ring or a disc on the ground, thick enough not to turn towards the camera.</summary>
    static Mesh Ring(float inner)
    {
        const int sides = 28;
        var builder = new MeshBuilder();
        for (var side = 0; side < sides; side++)
        {
            builder.Quad(At(inner, side, 1), At(1, side, 0), At(1, side + 1, 0), At(inner, side + 1, 1));
            if (inner > 0) builder.Quad(At(inner * 0.8f, side, 0), At(inner, side, 1), At(inner, side + 1, 1),
                At(inner * 0.8f, side + 1, 0));
        }
        return builder.Build();

        static Vertex At(float radius, int side, float light)
        {
            var (sin, cos) = MathF.SinCos(side % sides * MathF.Tau / sides);
            return new(new(cos * radius, light * 0.001f, sin * radius), Vector3.UnitY, default,
                new(light, light, light, light));
        }
    }
}

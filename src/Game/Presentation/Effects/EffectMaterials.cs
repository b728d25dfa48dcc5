using Engine.Graphics;

namespace Game.Presentation;

/// <summary>The few materials and meshes that all effects of a world share, so that they are drawn together.</summary>
public sealed class EffectMaterials
{
    readonly Material puff = new(Shader.Puff), bright = new(Shader.Unlit), glow = new(Shader.Glow),
        stain = new(Shader.Blob);
    readonly Dictionary<string, Mesh> flat = [];
    Material? solid, own, enemy;

    public Material this[ParticleLook look] => look switch
    {
        ParticleLook.Puff => puff,
        ParticleLook.Bright => bright,
        ParticleLook.Glow => glow,
        ParticleLook.Stain => stain,
        ParticleLook.Team => OfSide(isEnemy: false),
        _ => solid.OrNone() ?? (solid = new(Shader.Diffuse) { MainTexture = Palette }),
    };

    public Material OfSide(bool isEnemy) => isEnemy ? enemy ??= Skin("enemy") : own ??= Skin("own");
    public bool IsOfSide(Material? material) => material is not null && (material == own || material == enemy);

    static Material Skin(string name) => World.Current.Content.Get<MaterialList>(UnitMaterials.KeyOf(name)).Materials[0];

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
        if (!flat.TryGetValue(name, out var mesh)) flat[name] = mesh = Disc(profiles[name]);
        return mesh;
    }

    /// <summary>How strong flat shapes are, from the middle to their edge.</summary>
    static readonly Dictionary<string, (float Radius, float Light)[]> profiles = new()
    {
        ["halo"] = [(0, 1), (0.3f, 0.49f), (0.6f, 0.16f), (1, 0)],
        ["ring"] = [(0.576f, 0), (0.65f, 0.26f), (0.72f, 1), (0.8f, 0.5f), (0.9f, 0.13f), (1, 0)],
        ["scorch"] = [(0, 1), (0.5f, 0.9f), (0.8f, 0.4f), (1, 0)],
        ["floor"] = [(0, 0.2f), (0.6f, 0.3f), (0.85f, 0.6f), (0.965f, 1)], // one sees the ground through it; the rim goes on from there
        ["rim"] = [(0.965f, 1), (1, 1)],
    };

    /// <summary>Lies on the ground.</summary>
    static Mesh Disc((float Radius, float Light)[] rings)
    {
        const int sides = 40;
        var builder = new MeshBuilder();
        foreach (var (inner, outer) in rings.Zip(rings.Skip(1)))
            for (var side = 0; side < sides; side++)
                builder.Quad(At(inner, side), At(outer, side), At(outer, side + 1), At(inner, side + 1));
        return builder.Build();

        static Vertex At((float Radius, float Light) ring, int side)
        {
            var (sin, cos) = MathF.SinCos(side % sides * MathF.Tau / sides);
            return new(new(cos * ring.Radius, 0, sin * ring.Radius), Vector3.UnitY, default, new(1, 1, 1, ring.Light));
        }
    }
}

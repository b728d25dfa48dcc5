namespace Engine.Graphics;

/// <summary>Small meshes that effects and shadows are made of, each made once for a world. Flat ones face -z.</summary>
public sealed class Shapes
{
    /// <summary>A square of side 1 around the origin.</summary>
    public Mesh Quad => field ??= new(
        [Corner(-0.5f, -0.5f), Corner(-0.5f, 0.5f), Corner(0.5f, 0.5f), Corner(0.5f, -0.5f)], [0, 1, 2, 0, 2, 3]);

    /// <summary>A disc of radius 1, full in the middle and gone at its rim.</summary>
    public Mesh Halo => field ??= Disc((0, 1), (0.25f, 0.62f), (0.5f, 0.28f), (0.75f, 0.08f), (1, 0));

    /// <summary>The same with a broader middle, for the shadow below a unit.</summary>
    public Mesh Spot => field ??= Disc((0, 1), (0.35f, 0.85f), (0.65f, 0.45f), (0.85f, 0.12f), (1, 0));

    /// <summary>Balls of diameter 1.</summary>
    public Mesh Ball => field ??= MakeBall(rings: 6, sides: 12);

    /// <summary>A cube of side 1.</summary>
    public Mesh Box => field ??= MakeBox();

    /// <summary>A star of radius 1 with four long points.</summary>
    public Mesh Spark => field ??= Star(4, 0.28f);

    /// <summary>A star of radius 1 with eight blunt points.</summary>
    public Mesh Burst => field ??= Star(8, 0.55f);

    internal Material SpriteMaterial => field ??= new(Shader.Sprite);
    internal Material BlobMaterial => field ??= new(Shader.Blob);

    static Vertex Corner(float x, float y) => new(new(x, y, 0), -Vector3.UnitZ, new(x + 0.5f, y + 0.5f));

    public static Mesh Disc(params ReadOnlySpan<(float Radius, float Light)> rings)
    {
        const int sides = 24;
        var builder = new MeshBuilder();
        for (var ring = 1; ring < rings.Length; ring++)
            for (var side = 0; side < sides; side++)
            {
                var (inner, outer) = (rings[ring - 1], rings[ring]);
                builder.Quad(At(inner, side), At(outer, side), At(outer, side + 1), At(inner, side + 1));
            }
        return builder.Build();

        static Vertex At((float Radius, float Light) ring, int side)
        {
            var (sin, cos) = MathF.SinCos(side % sides * MathF.Tau / sides);
            return new(new(cos * ring.Radius, sin * ring.Radius, 0), -Vector3.UnitZ, default, new(1, 1, 1, ring.Light));
        }
    }

    public static Mesh Star(int points, float inner)
    {
        var builder = new MeshBuilder();
        for (var i = 0; i < points * 2; i++)
            builder.Triangle(new(default, -Vector3.UnitZ), At(i), At(i + 1));
        return builder.Build();

        Vertex At(int i)
        {
            var (sin, cos) = MathF.SinCos(i % (points * 2) * MathF.PI / points);
            return new(new Vector3(sin, cos, 0) * (i % 2 == 0 ? 1 : inner), -Vector3.UnitZ);
        }
    }

    static Mesh MakeBall(int rings, int sides)
    {
        var builder = new MeshBuilder();
        for (var ring = 0; ring < rings; ring++)
            for (var side = 0; side < sides; side++)
                builder.Quad(At(ring, side), At(ring + 1, side), At(ring + 1, side + 1), At(ring, side + 1));
        return builder.Build();

        Vertex At(int ring, int side)
        {
            var (height, radius) = MathF.SinCos((ring / (float)rings - 0.5f) * MathF.PI);
            var (sin, cos) = MathF.SinCos(side % sides * MathF.Tau / sides);
            var normal = new Vector3(cos * radius, height, sin * radius);
            return new(normal / 2, normal);
        }
    }

    static Mesh MakeBox()
    {
        var builder = new MeshBuilder();
        foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ])
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            {
                var (front, a, b) = (normal * side, new Vector3(normal.Y, normal.Z, normal.X),
                    new Vector3(normal.Z, normal.X, normal.Y));
                builder.Quad(At(-a - b), At(a - b), At(a + b), At(b - a));

                Vertex At(Vector3 corner) => new((front + corner) / 2, front);
            }
        return builder.Build();
    }
}

using Engine.Graphics;

/// <summary>
/// A jagged bolt along a path of points whose last one can be moved. It jumps to a new shape many times a second.
/// </summary>
public sealed class LightningPath : Scenelet
{
    const int Joints = 9, Columns = 5; // two for the core, three for the light about it
    const int CoreLength = Joints * 6;
    const double Jump = 0.045;

    readonly Material core = new(Shader.Unlit, "#F4FEFF"), glow = new(Shader.Glow, new Color(0.35f, 0.85f, 1, 0.8f));
    Mesh? mesh;
    Vector3 from, to;
    double end, next;
    SceneObject? bolt;

    public float Width { get; set; } = 0.09f;

    /// <summary>Makes the light about the bolt wider.</summary>
    public float GlowMultiplier { get; set; } = 1;

    public void Strike(Vector3 from, Vector3 to, float seconds)
    {
        (this.from, this.to, end, next) = (from, to, World.Time.Now + seconds, 0);
        if (!bolt.Exists())
        {
            mesh = new([], [], ..CoreLength, CoreLength..(3 * CoreLength)) { IsTwoSided = true };
            bolt = World.Spawn(new SceneObject("Bolt")
            {
                new MeshRenderer { Mesh = mesh, SharedMaterials = [core, glow], CastsShadow = false },
            });
        }
        bolt.Active = true;
        Draw();
    }

    public void Reset()
    {
        end = 0;
        if (bolt.Exists()) bolt.Active = false;
    }

    protected override void OnUpdate()
    {
        if (!bolt.Exists() || !bolt.Active) return;
        if (World.Time.Now >= end) Reset();
        else if (World.Time.Now >= next)
        {
            next = World.Time.Now + Jump;
            Draw();
        }
    }

    protected override void OnDestroyed() => bolt.OrNone()?.Destroy();

    void Draw()
    {
        var (way, chance) = (to - from, World.ShowRandom);
        var side = Vector3.Normalize(Vector3.Cross(way, new(0, 0.86f, -0.5f))); // flat to the battle's camera
        var (vertices, indices) = (new Vertex[(Joints + 1) * Columns], new int[CoreLength * 3]);
        for (var i = 0; i <= Joints; i++)
        {
            var share = (float)i / Joints;
            var place = from + way * share + (i is 0 or Joints ? default : chance.Direction() * 0.28f);
            var core = Width * (1 - 0.4f * share);
            var glow = core * 4 * GlowMultiplier;
            ReadOnlySpan<(float Out, float Light)> columns = [(-core, 1), (core, 1), (-glow, 0), (0, 1), (glow, 0)];
            for (var c = 0; c < Columns; c++)
                vertices[i * Columns + c] =
                    new(place + side * columns[c].Out, Vector3.UnitY, default, new(columns[c].Light));
        }
        var at = 0;
        foreach (var column in (ReadOnlySpan<int>)[0, 2, 3])
            for (var i = 0; i < Joints; i++)
            {
                var corner = i * Columns + column;
                foreach (var step in (ReadOnlySpan<int>)[0, 1, Columns, 1, Columns + 1, Columns])
                    indices[at++] = corner + step;
            }
        mesh!.Set(vertices, indices);
    }
}

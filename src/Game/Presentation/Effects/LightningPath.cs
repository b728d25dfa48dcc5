using Engine.Graphics;
using Game.Presentation;

/// <summary>
/// A bolt from one point to another, which can be moved. It jumps to a new shape many times a second.
/// </summary>
public sealed class LightningPath : Scenelet
{
    const int Joints = 9, Columns = 5; // two for the core, three for the light about it
    const int CoreLength = Joints * 6;
    const double Jump = 0.045;

    /// <summary>So much nearer to the camera, nobody stands before it.</summary>
    const float Nearness = 1.2f;

    static readonly int[] triangles = Triangles();

    readonly Material core = new(Shader.Unlit, "#F4FEFF"), glow = new(Shader.Glow);
    readonly Vertex[] vertices = new Vertex[(Joints + 1) * Columns];
    Mesh? mesh;
    Vector3 from, to;
    double end, next;
    float fades;
    SceneObject? bolt;

    public float Width { get; set; } = 0.09f;

    /// <summary>How far its joints leave the straight way.</summary>
    public float Wander { get; set; } = 0.28f;

    /// <summary>How many times wider than the bolt the light about it is.</summary>
    public float GlowMultiplier { get; set; } = 4;

    public Color Color { get; set; } = SideLight.Of(isEnemy: false);

    /// <param name="fades">For how many of its seconds its light dies away, the last ones.</param>
    public void Strike(Vector3 from, Vector3 to, float seconds, float fades = 0)
    {
        (this.from, this.to, end, next) = (from, to, World.Time.Now + seconds, 0);
        this.fades = fades;
        glow.Color = Color;
        if (!bolt.Exists())
        {
            mesh = new(vertices, triangles, ..CoreLength, CoreLength..(3 * CoreLength)) { IsTwoSided = true };
            bolt = World.Spawn(new SceneObject("Bolt")
            {
                new MeshRenderer { Mesh = mesh, SharedMaterials = [core, glow], CastsShadow = false },
            });
        }
        bolt.Active = true;
        Draw();
    }

    /// <summary>Takes the present bolt elsewhere.</summary>
    public void Move(Vector3 from, Vector3 to) => (this.from, this.to) = (from, to);

    public void Reset()
    {
        end = 0;
        if (bolt.Exists()) bolt.Active = false;
    }

    protected override void OnUpdate()
    {
        if (!bolt.Exists() || !bolt.Active) return;
        if (World.Time.Now >= end) Reset();
        else if (IsFading || World.Time.Now >= next)
        {
            next = World.Time.Now + Jump;
            Draw();
        }
    }

    bool IsFading => end - World.Time.Now < fades;

    protected override void OnDestroyed() => bolt.OrNone()?.Destroy();

    void Draw()
    {
        var (way, chance) = (to - from, World.ShowRandom);
        var start = Camera.Main is { } camera ? from + Vector3.Normalize(camera.Self.Position - from) * Nearness : from;
        var side = Vector3.Normalize(Vector3.Cross(way, new(0, 0.86f, -0.5f))); // flat to the battle's camera
        var left = IsFading ? (float)(end - World.Time.Now) / fades : 1;
        for (var i = 0; i <= Joints; i++)
        {
            var share = (float)i / Joints;
            var place = start + way * share + (i is 0 or Joints ? default : chance.Direction() * Wander);
            var core = Width * (1 - 0.4f * share) * (0.3f + 0.7f * left);
            var glow = Width * GlowMultiplier * left;
            ReadOnlySpan<(float Out, float Light)> columns = [(-core, 1), (core, 1), (-glow, 0), (0, 1), (glow, 0)];
            for (var c = 0; c < Columns; c++)
                vertices[i * Columns + c] =
                    new(place + side * columns[c].Out, Vector3.UnitY, default, new(columns[c].Light));
        }
        mesh!.Set(vertices, triangles);
    }

    static int[] Triangles()
    {
        var (indices, at) = (new int[CoreLength * 3], 0);
        foreach (var column in (ReadOnlySpan<int>)[0, 2, 3])
            for (var i = 0; i < Joints; i++)
                foreach (var step in (ReadOnlySpan<int>)[0, 1, Columns, 1, Columns + 1, Columns])
                    indices[at++] = i * Columns + column + step;
        return indices;
    }
}

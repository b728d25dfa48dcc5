namespace Engine.Graphics;

/// <summary>A number of particles that begin together.</summary>
public readonly record struct Burst(float Time, int Count);

/// <summary>
/// Many small short-lived things: smoke, sparks, debris. Chance comes from the world's source for show, so the same
/// world makes the same smoke, and more of it never changes a match.
/// </summary>
public sealed partial class ParticleSystem : Renderer
{
    public ParticleSystem() => CastsShadow = false;

    /// <summary>What a particle looks like; a square that faces the camera when null.</summary>
    public Mesh? Mesh { get; set; }

    // ---- When they begin ----

    public bool PlaysAtStart { get; set; } = true;
    public bool IsLooping { get; set; }

    /// <summary>Seconds that it gives off particles, or that one loop takes.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    public Burst[] Bursts { get; set; } = [];
    public Emitter Emitter { get; set; } = new Emitter.Cone();

    // ---- How they begin ----

    public Between Lifetime { get; set; } = 1;
    public Between Speed { get; set; } = 1;
    public Between Size { get; set; } = 0.2f;
    public Color Color { get; set; } = Color.White;

    /// <summary>Degrees that they turn in a second.</summary>
    public Between Spin { get; set; }

    /// <summary>Meshes turn only about the vertical, so that rings stay on the ground.</summary>
    public bool StaysLevel { get; set; }

    // ---- What becomes of them ----

    /// <summary>Units a second squared, downwards.</summary>
    public float Gravity { get; set; }

    /// <summary>The share of its speed that a particle loses in a second, when it is small.</summary>
    public float Drag { get; set; }

    /// <summary>Factors of size and opacity over a life from 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }
    public Curve? FadeOverLife { get; set; }

    /// <summary>Evenly spaced over a life, and multiplied with <see cref="Color"/>.</summary>
    public IReadOnlyList<Color> Colors { get; set; } = [];

    /// <summary>The share of its colours that a particle has behind it when it begins, so that not all look alike.</summary>
    public Between Ripeness { get; set; }

    /// <summary>Points along its flight, this many times longer than wide.</summary>
    public float Stretch { get; set; }

    /// <summary>Drawn so much nearer to the camera: whatever it happens on doesn't hide it.</summary>
    public float Nearness { get; set; }

    /// <summary>Moves along with its object after it began.</summary>
    public bool IsLocal { get; set; }

    /// <summary>Runs on real time, as effects in a paused game's interface do.</summary>
    public bool IsRealTime { get; set; }

    /// <summary>Lets the <see cref="PointLight"/> of its object shine for as long as there are particles.</summary>
    public bool HasLights { get; set; } = true;

    // ---- Control ----

    public bool IsPlaying { get; private set; }
    public int ParticleCount { get; private set; }

    /// <summary>Whether there is, or will be, anything to see.</summary>
    public bool IsAlive => IsPlaying || ParticleCount > 0;

    /// <summary>Starts from the beginning, with the systems below.</summary>
    public void Play()
    {
        (IsPlaying, time, owed) = (true, 0, 0);
        ForChildren(static child => child.Play());
    }

    /// <summary>Gives off no more particles. Those that fly live on.</summary>
    public void Stop(bool withChildren = true)
    {
        IsPlaying = false;
        if (withChildren) ForChildren(static child => child.Stop());
    }

    /// <summary>Takes away all particles at once.</summary>
    public void Clear()
    {
        ParticleCount = 0;
        ForChildren(static child => child.Clear());
    }

    void ForChildren(Action<ParticleSystem> action)
    {
        foreach (var child in Self.Children)
            if (child.Get<ParticleSystem>() is { } system) action(system);
    }

    protected override void OnStart()
    {
        if (PlaysAtStart && !IsPlaying && Self.Parent.OrNone()?.Get<ParticleSystem>() is null) Play();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Stage.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Stage.Remove(this);
    }
}

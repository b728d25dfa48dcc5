namespace Engine.Graphics;

/// <summary>How much a device can afford to draw.</summary>
public enum QualityTier { Low, Medium, High }

/// <summary>
/// All that can be seen in a world. Components enter while they are active; a window draws what is here.
/// </summary>
public sealed class Stage
{
    readonly List<Camera> cameras = [];
    readonly List<Renderer> renderers = [];
    readonly List<PointLight> lights = [];
    readonly List<ParticleSystem> particles = [];
    CameraDirector? director;

    readonly List<Studio> studios = [];

    public static Stage Of(World world)
    {
        var stage = world.Slot<Stage>();
        if (stage.director is null) stage.Begin(world);
        return stage;
    }

    void Begin(World world)
    {
        director = new(world);
        world.On(Phase.Animate, () => Animate(world.Time));
        world.On(Phase.Layout, Direct);
        world.Scenes.Unloaded += _ =>
        {
            if (world.Scenes.All.Count == 0) Daylight = new(); // each place brings its own
        };
    }

    /// <summary>The stage that a component stands on: that of the studio around it, or the world's.</summary>
    public static Stage Of(Scenelet part)
    {
        if (part.Self.GetAbove<Studio>() is not { } studio) return Of(part.World);
        studio.Stage.director ??= new(part.World);
        return studio.Stage;
    }

    /// <summary>The studio that the stage belongs to, if it is not the world's own.</summary>
    public Studio? Studio { get; init; }

    /// <summary>The height of the ground.</summary>
    public float Floor => Studio is null ? 0 : Studio.Self.Position.Y;

    /// <summary>What the interface hides of the picture, in shares of it from below: nothing is drawn there.</summary>
    public Rect Covered { get; set; }

    public QualityTier Quality { get; set; } = QualityTier.High;
    public CameraDirector Director => director!;
    public Daylight Daylight { get; private set; } = new();

    /// <summary>In their order of drawing.</summary>
    public IReadOnlyList<Camera> Cameras => cameras;
    public IReadOnlyList<Renderer> Renderers => renderers;
    public IReadOnlyList<PointLight> Lights => lights;
    public IReadOnlyList<Studio> Studios => studios;

    public Camera? MainCamera => cameras.Count > 0 ? cameras[0] : null;

    internal void Add(Camera camera)
    {
        var after = cameras.FindIndex(other => other.Order > camera.Order);
        cameras.Insert(after < 0 ? cameras.Count : after, camera);
    }

    internal void Remove(Camera camera) => cameras.Remove(camera);
    internal void Add(Studio studio) => studios.Add(studio);
    internal void Remove(Studio studio) => studios.Remove(studio);
    internal void Add(PointLight light) => lights.Add(light);
    internal void Remove(PointLight light) => lights.Remove(light);

    internal void Add(ParticleSystem system) => particles.Add(system);
    internal void Remove(ParticleSystem system) => particles.Remove(system);

    void Animate(Clock clock)
    {
        foreach (var system in particles) system.Animate(clock);
        foreach (var studio in studios) studio.Stage.Animate(clock);
    }

    void Direct()
    {
        director?.Direct(MainCamera);
        foreach (var studio in studios) studio.Stage.Direct();
    }

    internal void Add(Renderer renderer)
    {
        renderer.place = renderers.Count;
        renderers.Add(renderer);
    }

    internal void Remove(Renderer renderer)
    {
        var last = renderers[^1];
        (renderers[renderer.place], last.place) = (last, renderer.place);
        renderers.RemoveAt(renderers.Count - 1);
    }
}

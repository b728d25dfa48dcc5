namespace Engine.Graphics;

/// <summary>How much a device can afford to draw.</summary>
public enum QualityTier { Low, Medium, High }

/// <summary>All that can be seen in a world. Components enter while they are active; a window draws what is here.</summary>
public sealed class Stage
{
    readonly List<Camera> cameras = [];
    readonly List<Renderer> renderers = [];
    readonly List<PointLight> lights = [];
    readonly List<ParticleSystem> particles = [];
    CameraDirector? director;

    public static Stage Of(World world)
    {
        var stage = world.Slot<Stage>();
        if (stage.director is null) stage.Begin(world);
        return stage;
    }

    void Begin(World world)
    {
        director = new(world);
        world.On(Phase.Animate, () => AnimateParticles(world.Time));
        world.On(Phase.Layout, () => director.Direct(MainCamera));
    }

    public QualityTier Quality { get; set; } = QualityTier.High;
    public CameraDirector Director => director!;
    public Daylight Daylight { get; } = new();

    /// <summary>In their order of drawing.</summary>
    public IReadOnlyList<Camera> Cameras => cameras;
    public IReadOnlyList<Renderer> Renderers => renderers;
    public IReadOnlyList<PointLight> Lights => lights;

    public Camera? MainCamera => cameras.Count > 0 ? cameras[0] : null;

    internal void Add(Camera camera)
    {
        var after = cameras.FindIndex(other => other.Order > camera.Order);
        cameras.Insert(after < 0 ? cameras.Count : after, camera);
    }

    internal void Remove(Camera camera) => cameras.Remove(camera);
    internal void Add(PointLight light) => lights.Add(light);
    internal void Remove(PointLight light) => lights.Remove(light);

    internal void Add(ParticleSystem system) => particles.Add(system);
    internal void Remove(ParticleSystem system) => particles.Remove(system);

    void AnimateParticles(Clock clock)
    {
        foreach (var system in particles) system.Animate(clock);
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

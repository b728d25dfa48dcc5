namespace Engine.Tests;

/// <summary>A world for one test. Its time starts at a fixed date; what it logs is kept.</summary>
public abstract class TestWorld : IDisposable
{
    protected readonly World world;
    protected readonly List<LogLine> log = [];

    protected TestWorld(WorldOptions? options = null)
    {
        world = new((options ?? new()) with { StartUtc = new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc) });
        world.Logger.Written += log.Add;
    }

    public void Dispose() => world.Dispose();
}

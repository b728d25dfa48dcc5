namespace Engine.Navigation;

/// <summary>
/// A world's navigation: the mesh that its surfaces, obstacles and links make, and the agents that walk on it. The mesh
/// is built anew when one of them comes, goes or has moved, as soon as somebody asks for it.
/// </summary>
public sealed class Navigation
{
    readonly List<NavigationSurface> surfaces = [];
    readonly List<NavigationObstacle> obstacles = [];
    readonly List<NavigationLink> links = [];
    readonly Crowd crowd;
    NavigationMesh? mesh;
    int version;

    public Navigation()
    {
        var world = World.Current;
        crowd = new(this);
        world.On(Phase.Simulate, crowd.Step);
    }

    public static Navigation Current => Of(World.Current);

    internal static Navigation Of(World world) => world.Slot<Navigation>();

    public NavigationMesh Mesh => mesh ??= Build();

    /// <summary>Grows with every new mesh.</summary>
    public int Version => Mesh is not null ? version : 0;

    NavigationMesh Build()
    {
        version++;
        return new(surfaces, obstacles, links);
    }

    /// <summary>
    /// The nearest point where an agent of these areas may stand; false when none is within the distance.
    /// </summary>
    public bool SamplePosition(Vector3 point, float maxDistance, int areaMask, out Vector3 nearest) =>
        Mesh.Sample(point, maxDistance, areaMask, out nearest);

    /// <summary>The way from one point to another; false when there is nothing to walk on.</summary>
    public bool CalculatePath(Vector3 from, Vector3 to, int areaMask, NavigationPath path) =>
        Mesh.FindPath(from, to, areaMask, path);

    internal void Change(NavigationPart part, bool isThere)
    {
        part.Place = part.Self.Position;
        _ = part switch
        {
            NavigationSurface surface => Change(surfaces, surface, isThere),
            NavigationObstacle obstacle => Change(obstacles, obstacle, isThere),
            NavigationLink link => Change(links, link, isThere),
            _ => false,
        };
        mesh = null;
    }

    static bool Change<T>(List<T> all, T part, bool isThere)
    {
        if (!isThere) return all.Remove(part);
        all.Add(part);
        return true;
    }

    internal void Add(NavigationAgent agent) => crowd.Add(agent);
    internal void Remove(NavigationAgent agent) => crowd.Remove(agent);

    /// <summary>Notices obstacles that were moved since the mesh was made.</summary>
    internal void Refresh()
    {
        foreach (var obstacle in obstacles)
        {
            if (obstacle.Place == obstacle.Self.Position) continue;
            obstacle.Place = obstacle.Self.Position;
            mesh = null;
        }
    }
}

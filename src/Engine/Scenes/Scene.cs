namespace Engine;

/// <summary>A set of root objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    readonly List<SceneObject> roots = [];

    readonly IReadOnlyList<ContentHandle<Asset>> claims;

    internal Scene(World world, string name, IReadOnlyList<ContentHandle<Asset>>? claims = null) =>
        (World, Name, this.claims) = (world, name, claims ?? []);

    public World World { get; }
    public string Name { get; }
    public ChildList Roots => new(roots);
    public bool IsLoaded { get; private set; }

    /// <summary>True while its objects are being destroyed because the scene ends.</summary>
    public bool IsUnloading { get; private set; }

    /// <summary>The game time at which its objects woke.</summary>
    public double LoadedAt { get; private set; }

    internal void Adopt(SceneObject root)
    {
        if (root.scene == this) return;
        root.scene?.Release(root);
        root.scene = this;
        roots.Add(root);
        if (root.IsDormant) root.Enter(World);
    }

    internal void Release(SceneObject root)
    {
        roots.Remove(root);
        root.scene = null;
    }

    /// <summary>Wakes the objects, after all of them have been built.</summary>
    internal void Wake()
    {
        IsLoaded = true;
        LoadedAt = World.Time.Now;
        foreach (var root in Roots) root.Wake();
    }

    internal void Unload()
    {
        IsUnloading = true;
        while (roots.Count > 0)
        {
            var root = roots[0];
            root.Destroy();
            if (roots.Count > 0 && ReferenceEquals(roots[0], root)) Release(root);
        }
        foreach (var claim in claims) claim.Release();
        IsLoaded = false;
    }
}

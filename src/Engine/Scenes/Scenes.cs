namespace Engine;

/// <summary>What a scene is made of: a function that builds its objects, and what has to be done before.</summary>
public sealed record SceneDefinition(string Name, Func<IEnumerable<SceneObject>> Build,
    Func<SceneLoad, Task>? Prepare = null)
{
    /// <summary>The keys of the assets that its objects ask for. The scene claims them until it is unloaded.</summary>
    public IReadOnlyList<string> Needs { get; init; } = [];
}

/// <summary>The scenes of a world. Every load, however it is asked for, ends at the start of a later frame.</summary>
public sealed class Scenes
{
    readonly World world;
    readonly Dictionary<string, SceneDefinition> definitions = [];
    readonly List<Scene> loaded = [];
    readonly List<SceneLoad> loads = [];

    internal Scenes(World world)
    {
        this.world = world;
        Persistent = new Scene(world, "Persistent");
        Persistent.Wake();
        Active = new Scene(world, "Empty");
        Active.Wake();
        loaded.Add(Active);
    }

    /// <summary>Where objects live that are kept across scene loads.</summary>
    public Scene Persistent { get; }

    /// <summary>The load that will end first; none while nothing is being loaded.</summary>
    public SceneLoad? Next => loads.Count > 0 ? loads[0] : null;

    /// <summary>The scene that new objects join.</summary>
    public Scene Active { get; private set; }

    public IReadOnlyList<Scene> All => loaded;

    /// <summary>Game seconds since the active scene was loaded.</summary>
    public double SecondsInLevel => world.Time.Now - Active.LoadedAt;

    public event Action<Scene>? Loaded, Unloaded;

    public void Define(SceneDefinition definition) => definitions[definition.Name] = definition;

    public void Define(string name, Func<IEnumerable<SceneObject>> build) => Define(new SceneDefinition(name, build));

    internal IReadOnlyCollection<SceneDefinition> Definitions => definitions.Values;

    public bool IsDefined(string name) => definitions.ContainsKey(name);

    /// <summary>Loads a scene in place of all others, or beside them.</summary>
    public SceneLoad Load(string name, bool additive = false)
    {
        var load = new SceneLoad(name, additive);
        loads.Add(load);
        if (definitions.TryGetValue(name, out var definition) && definition is not { Needs.Count: 0, Prepare: null })
            world.Run(() => load.Preparation = Prepare(load, definition));
        return load;
    }

    async Task Prepare(SceneLoad load, SceneDefinition definition)
    {
        load.Claims = [.. definition.Needs.Select(world.Content.Load<Asset>)];
        foreach (var claim in load.Claims)
            if (await claim is null) throw claim.Error!;
        if (definition.Prepare is { } prepare) await prepare(load);
    }

    public SceneLoad Reload() => Load(Active.Name);

    /// <summary>The first component of the kind on an active object, in the order of scenes and trees.</summary>
    public T? FindFirst<T>() where T : class
    {
        foreach (var scene in loaded)
            if (FindFirst<T>(scene) is { } found) return found;
        return FindFirst<T>(Persistent);
    }

    static T? FindFirst<T>(Scene scene) where T : class
    {
        foreach (var root in scene.Roots)
            if (root.GetBelow<T>() is { } found) return found;
        return null;
    }

    /// <summary>Finds an object by a path such as "Canvas/Panel/Button", in any loaded scene.</summary>
    public SceneObject? Find(string path)
    {
        var parts = path.Trim('/').Split('/', 2);
        foreach (var scene in loaded.Append(Persistent))
            foreach (var root in scene.Roots)
                if (root.Name == parts[0] && (parts.Length == 1 ? root : root.Find(parts[1])) is { } found)
                    return found;
        return null;
    }

    internal void Advance()
    {
        for (var i = 0; i < loads.Count; i++)
        {
            var load = loads[i];
            if (load.Preparation is { IsCompleted: false }) break; // loads end in the order they were asked for
            load.Progress = Math.Max(load.Progress, 0.9f);
            if (!load.ActivateWhenReady) break;
            loads.RemoveAt(i--);
            Enter(load);
        }
    }

    void Enter(SceneLoad load)
    {
        // Built before the others go: a scene that can't be built leaves the player where he was.
        if (Build(load) is not { } roots)
        {
            foreach (var claim in load.Claims) claim.Release();
            Tell<Scene?>(load.Complete, null);
            return;
        }
        if (!load.IsAdditive) UnloadAll();
        var scene = new Scene(world, load.Name, load.Claims);
        loaded.Add(scene);
        if (!load.IsAdditive) Active = scene;
        foreach (var root in roots) scene.Adopt(root);
        scene.Wake();
        Tell(Loaded, scene);
        Tell(load.Complete, scene);
    }

    List<SceneObject>? Build(SceneLoad load)
    {
        try
        {
            if (load.Preparation is { IsFaulted: true } failed) throw failed.Exception!.GetBaseException();
            if (definitions.TryGetValue(load.Name, out var definition)) return [.. definition.Build()];
            world.Logger.Error($"There is no scene named {load.Name}.");
        }
        catch (Exception error)
        {
            world.Logger.Write(new(LogLevel.Error, $"Scene {load.Name} could not be loaded: {error.Message}", error));
        }
        return null;
    }

    public void Unload(Scene scene)
    {
        if (!loaded.Contains(scene)) return;
        scene.Unload();
        loaded.Remove(scene);
        Tell(Unloaded, scene);
    }

    /// <summary>Whoever fails at the news stops neither the others nor the world.</summary>
    void Tell<T>(Action<T>? listeners, T news)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(news);
            }
            catch (Exception error)
            {
                world.Logger.Exception(error);
            }
        }
    }

    void UnloadAll()
    {
        while (loaded.Count > 0) Unload(loaded[^1]);
        Active.Unload(); // what was spawned while they ended
    }

    internal void Close()
    {
        UnloadAll();
        Persistent.Unload();
        Active.Unload();
    }
}

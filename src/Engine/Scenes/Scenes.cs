namespace Engine;

/// <summary>What a scene is made of: a function that builds its objects, and what has to be loaded before.</summary>
public sealed record SceneDefinition(string Name, Func<IEnumerable<SceneObject>> Build, Func<SceneLoad, Task>? Prepare = null);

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

    /// <summary>The scene that new objects join.</summary>
    public Scene Active { get; private set; }

    public IReadOnlyList<Scene> All => loaded;

    public event Action<Scene>? Loaded, Unloaded;

    public void Define(SceneDefinition definition) => definitions[definition.Name] = definition;

    public void Define(string name, Func<IEnumerable<SceneObject>> build) => Define(new SceneDefinition(name, build));

    public bool IsDefined(string name) => definitions.ContainsKey(name);

    /// <summary>Loads a scene in place of all others, or beside them.</summary>
    public SceneLoad Load(string name, bool additive = false)
    {
        var load = new SceneLoad(name, additive);
        loads.Add(load);
        load.Preparation = definitions.GetValueOrDefault(name)?.Prepare?.Invoke(load);
        return load;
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
                if (root.Name == parts[0] && (parts.Length == 1 ? root : root.Find(parts[1])) is { } found) return found;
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
        if (load.Preparation is { IsFaulted: true } failed)
        {
            world.Logger.Error($"Scene {load.Name} could not be loaded: {failed.Exception!.GetBaseException().Message}");
            load.Complete(null);
            return;
        }
        if (!definitions.TryGetValue(load.Name, out var definition))
        {
            world.Logger.Error($"There is no scene named {load.Name}.");
            load.Complete(null);
            return;
        }
        if (!load.IsAdditive) UnloadAll();
        var scene = new Scene(world, load.Name);
        loaded.Add(scene);
        if (!load.IsAdditive) Active = scene;
        try
        {
            foreach (var root in definition.Build().ToList()) scene.Adopt(root);
        }
        catch (Exception error)
        {
            world.Logger.Exception(error);
        }
        scene.Wake();
        Loaded?.Invoke(scene);
        load.Complete(scene);
    }

    public void Unload(Scene scene)
    {
        if (!loaded.Contains(scene)) return;
        scene.Unload();
        loaded.Remove(scene);
        Unloaded?.Invoke(scene);
    }

    void UnloadAll()
    {
        while (loaded.Count > 0) Unload(loaded[^1]);
    }

    internal void Close()
    {
        UnloadAll();
        Persistent.Unload();
    }
}

using System.Collections;

namespace Engine;

/// <summary>
/// A named node of a scene: a pose, components and children. Built dormant, top-down like the picture it makes:
/// <code>
/// new SceneObject("Tower")
/// {
///     new Health { Max = 100 },
///     new SceneObject("Gun") { new Turret() },
/// }
/// </code>
/// It wakes, hooks and all, when it is placed in a world: see <see cref="World.Spawn"/> and <see cref="Template"/>.
/// </summary>
public sealed partial class SceneObject(string name = "SceneObject")
    : Destroyable, IScenePart, ITweenable, IEnumerable<SceneObject>
{
    readonly List<SceneObject> children = [];
    Scenelet[] components = []; // replaced, never changed: safe to walk while hooks add and remove
    SceneObject? parent;
    World? world;
    bool active = true;

    public override string Name { get; set; } = name;

    public World World => world ?? throw new InvalidOperationException($"{Name} is dormant: it is in no world.");

    /// <summary>Whether the object lives in a world, or is still a plain description.</summary>
    public bool IsDormant => world is null;

    /// <summary>The scene that the object is unloaded with; null while dormant.</summary>
    public Scene? Scene => parent is null ? scene : parent.Scene;
    internal Scene? scene;

    /// <summary>Whether its creation hooks may run: a scene builds all its objects before the first one wakes.</summary>
    internal bool IsAwake { get; private set; }

    /// <summary>What the object is a copy of. Templates and their media stay in memory while copies live.</summary>
    public Template? Template { get; internal set; }

    // ---- Activity ----

    /// <summary>The object's own switch. It is in effect only while all parents are active too.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed) return;
            active = value;
            if (parent is not null) parent.ChildrenVersion++;
            if (IsAwake && parent is not { ActiveInHierarchy: false }) Refresh();
        }
    }

    public bool ActiveInHierarchy
    {
        get
        {
            for (var node = this; node is not null; node = node.parent)
                if (!node.active) return false;
            return !IsDestroyed;
        }
    }

    void Refresh()
    {
        foreach (var component in components) component.Refresh();
        foreach (var child in Children)
            if (child.active) child.Refresh();
    }

    // ---- Components ----

    public ReadOnlySpan<Scenelet> Components => components;

    /// <summary>The first component of a class or with an interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public T Require<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"{Path} has no {typeof(T).Name}.");

    /// <summary>The first component of the kind on this object or, depth first, below it.</summary>
    public T? GetBelow<T>(bool inactiveToo = false) where T : class
    {
        if (!active && !inactiveToo) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if (child.GetBelow<T>(inactiveToo) is { } found) return found;
        return null;
    }

    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All components of the kind on this object and below it, in tree order.</summary>
    public List<T> GetAll<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        Collect(found, inactiveToo);
        return found;
    }

    void Collect<T>(List<T> found, bool inactiveToo) where T : class
    {
        if (!active && !inactiveToo) return;
        foreach (var component in components)
            if (component is T match) found.Add(match);
        foreach (var child in children) child.Collect(found, inactiveToo);
    }

    /// <summary>
    /// Adds a component. One that was built with an object of its own, such as a button, brings that along as a child.
    /// </summary>
    public T Add<T>(T component) where T : Scenelet
    {
        if (component.IsPlaced && component.Self.IsDormant)
        {
            Add(component.Self);
            return component;
        }
        component.AttachTo(this);
        components = [.. components, component];
        if (IsAwake) component.Refresh();
        return component;
    }

    public T Add<T>() where T : Scenelet, new() => Add(new T());

    internal void Remove(Scenelet component) => components = Array.FindAll(components, c => !ReferenceEquals(c, component));

    // ---- Life ----

    /// <summary>Ends the object with all below it. From this call on it reads as absent; the running method finishes.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        var wasAwake = IsAwake;
        if (wasAwake) Deactivate();
        End(); // while still in its place: what it leaves behind appears there
        Detach();
        LetGo();
    }

    /// <summary>Whoever still holds an ended object must not keep all in memory that was below it.</summary>
    void LetGo()
    {
        foreach (var child in children) child.LetGo();
        children.Clear();
        Template = null;
    }

    /// <summary>Ends the object after some seconds of game time.</summary>
    public void DestroyAfter(double seconds) => World.Scheduler.After(seconds, Destroy);

    public void KeepAcrossScenes()
    {
        if (parent is not null) SetParent(null);
        World.Scenes.Persistent.Adopt(this);
    }

    internal void Enter(World home)
    {
        world = home;
        foreach (var child in children) child.Enter(home);
    }

    internal void Wake()
    {
        if (IsAwake || IsDestroyed) return;
        IsAwake = true;
        if (ActiveInHierarchy)
            foreach (var component in components) component.Refresh();
        foreach (var child in Children) child.Wake();
    }

    void Deactivate()
    {
        active = false;
        Refresh();
    }

    void End()
    {
        IsDestroyed = true;
        foreach (var component in components) component.End();
        for (var i = 0; i < children.Count; i++) children[i].End();
    }

    Tween ITweenable.Animate() => Tween.Start(this, this);

    IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => children.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => children.GetEnumerator();
}

/// <summary>
/// What can be listed in a scene object: a component, which joins it, or an object with all that it carries, which
/// becomes its child.
/// </summary>
public interface IScenePart
{
    /// <summary>The object itself, or the one that carries the component: a new one if it has none yet.</summary>
    SceneObject Carrier { get; }

    /// <summary>False for a component that has yet to join an object.</summary>
    bool HasCarrier { get; }

    internal void JoinTo(SceneObject owner);
}

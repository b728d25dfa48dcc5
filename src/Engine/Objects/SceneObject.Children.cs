namespace Engine;

/// <summary>The tree that objects form.</summary>
public sealed partial class SceneObject
{
    public ChildList Children => new(children);

    /// <summary>Changes whenever a child comes, goes, moves among its siblings or is switched on or off.</summary>
    public int ChildrenVersion
    {
        get;
        private set
        {
            field = value;
            Placement?.OnChildrenChanged();
        }
    }

    public SceneObject? Parent => parent;

    public void Add(SceneObject child) => child.SetParent(this, keepWorldPose: false);

    SceneObject IScenePart.Carrier => this;
    bool IScenePart.HasCarrier => true;
    void IScenePart.JoinTo(SceneObject owner) => owner.Add(this);

    /// <summary>Moves the object under a parent, or to the root of its scene, keeping its place in the world or its local pose.</summary>
    public void SetParent(SceneObject? newParent, bool keepWorldPose = true)
    {
        if (IsDestroyed || ReferenceEquals(newParent, parent)) return;
        for (var node = newParent; node is not null; node = node.parent)
            if (ReferenceEquals(node, this)) throw new InvalidOperationException($"{Name} can't move below itself.");
        var (position, rotation, scale) = keepWorldPose ? (Position, Rotation, LossyScale) : default;
        var wasActive = ActiveInHierarchy;
        var home = Scene;

        Detach();
        parent = newParent;
        if (newParent is not null)
        {
            newParent.children.Add(this);
            newParent.ChildrenVersion++;
        }
        else home?.Adopt(this);

        Placement?.OnParentChanged();
        PoseChanged();
        if (keepWorldPose) (Position, Rotation, LossyScale) = (position, rotation, scale);
        if (newParent?.world is { } newWorld && world is null)
        {
            Enter(newWorld);
            if (newParent.IsAwake && Scene is not { IsUnloading: true }) Wake();
        }
        else if (IsAwake && wasActive != ActiveInHierarchy) Refresh();
    }

    /// <summary>The place among its siblings, which is also the order of drawing and layout.</summary>
    public int SiblingIndex
    {
        get => parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (parent is null) return;
            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
            parent.ChildrenVersion++;
        }
    }

    public void DestroyChildren()
    {
        for (var i = children.Count - 1; i >= 0; i = Math.Min(i, children.Count) - 1) children[i].Destroy();
    }

    /// <summary>Finds an object below this one by a path such as "Panel/Button".</summary>
    public SceneObject? Find(string path)
    {
        var node = this;
        foreach (var part in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            node = node.children.Find(child => child.Name == part);
            if (node is null) return null;
        }
        return node;
    }

    public string Path => $"{parent?.Path}/{Name}";

    void Detach()
    {
        if (parent is null)
        {
            scene?.Release(this);
            return;
        }
        parent.children.Remove(this);
        parent.ChildrenVersion++;
        parent = null;
    }
}

/// <summary>The children of an object. The one being visited may be moved or destroyed during a walk.</summary>
public readonly struct ChildList(List<SceneObject> items)
{
    public int Count => items.Count;
    public SceneObject this[int index] => items[index];
    public Enumerator GetEnumerator() => new(items);

    public struct Enumerator(List<SceneObject> items)
    {
        int index = -1;
        SceneObject? current;

        public readonly SceneObject Current => current!;

        public bool MoveNext()
        {
            if (index < 0 || (index < items.Count && ReferenceEquals(items[index], current))) index++;
            if (index >= items.Count) return false;
            current = items[index];
            return true;
        }
    }
}

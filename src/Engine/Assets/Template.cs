namespace Engine;

/// <summary>
/// A scene object to be copied: a function that builds it afresh for each copy, and one dormant sample for code that
/// reads its components before a copy exists.
/// </summary>
public sealed class Template(string name, Func<SceneObject> build) : Asset
{
    public override string Name { get; set; } = name;

    /// <summary>Never woken and never changed.</summary>
    public SceneObject Sample => field ??= build();

    /// <summary>
    /// Makes a copy named "Name(Clone)", places it, lets the caller change it, then wakes it.
    /// </summary>
    public SceneObject Instantiate(Vector3 position = default, Quaternion rotation = default,
        SceneObject? parent = null, Action<SceneObject>? prepare = null)
    {
        var copy = Copy();
        copy.LocalPosition = parent is null ? position : parent.ToLocal(position);
        copy.LocalRotation = parent is null ? rotation : Quaternion.Inverse(parent.Rotation) * Identity(rotation);
        prepare?.Invoke(copy);
        return World.Current.Spawn(copy, parent);
    }

    /// <summary>
    /// Makes a copy that keeps the template's own pose below a parent or in the scene, as interface elements do.
    /// </summary>
    public SceneObject InstantiateIn(SceneObject? parent, Action<SceneObject>? prepare = null)
    {
        var copy = Copy();
        prepare?.Invoke(copy);
        return World.Current.Spawn(copy, parent);
    }

    SceneObject Copy()
    {
        if (IsDestroyed) throw new InvalidOperationException($"The template {Name} is not loaded.");
        var copy = build();
        copy.Name = $"{Name}(Clone)";
        copy.Template = this;
        return copy;
    }

    static Quaternion Identity(Quaternion rotation) => rotation == default ? Quaternion.Identity : rotation;
}

namespace Engine;

/// <summary>
/// Where an object is: y up, z from base to base, left-handed, yaw turning +z to +x. World values are computed when
/// they are read and kept until something above changes.
/// </summary>
public sealed partial class SceneObject
{
    Vector3 localPosition, localScale = Vector3.One;
    Quaternion localRotation = Quaternion.Identity;
    Matrix4x4 matrix = Matrix4x4.Identity;
    Quaternion rotation = Quaternion.Identity;
    bool stale = true;

    /// <summary>Counts the changes of the object's place in the world since somebody last read it.</summary>
    public int PoseVersion { get; private set; }

    /// <summary>Set by a component that computes the local position itself, as interface layout does.</summary>
    public IPlacement? Placement
    {
        get;
        internal set
        {
            field = value;
            PoseChanged();
        }
    }

    /// <summary>Places the object below its parent and returns it, for trees that are written in one piece.</summary>
    public SceneObject At(Vector3 position, Vector3 angles = default, float scale = 1)
    {
        (LocalPosition, LocalAngles, LocalScale) = (position, angles, new(scale));
        return this;
    }

    public Vector3 LocalPosition
    {
        get => Placement?.LocalPosition ?? localPosition;
        set
        {
            if (Placement is { } placement) placement.LocalPosition = value;
            else localPosition = value;
            PoseChanged();
        }
    }

    /// <summary>A rotation of all zeros counts as none.</summary>
    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value.LengthSquared() < 1e-12f ? Quaternion.Identity : Quaternion.Normalize(value);
            PoseChanged();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            PoseChanged();
        }
    }

    /// <summary>Degrees about x, y and z, applied in the order z, x, y.</summary>
    public Vector3 LocalAngles
    {
        get => Angles.Of(localRotation);
        set => LocalRotation = Angles.Rotation(value);
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = parent is null ? value : parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Update();
            return rotation;
        }
        set => LocalRotation = parent is null ? value : Quaternion.Inverse(parent.Rotation) * value;
    }

    /// <summary>The scale in the world, as far as one vector can tell it.</summary>
    public Vector3 LossyScale
    {
        get => parent is null ? localScale : parent.LossyScale * localScale;
        set => LocalScale = parent is null ? value : SafeDivide(value, parent.LossyScale);
    }

    /// <summary>From local to world space.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            Update();
            return matrix;
        }
    }

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Angles.Look(value);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public void LookAt(Vector3 point) => Forward = point - Position;

    /// <summary>Turns the object about its own axes, by degrees.</summary>
    public void Turn(Vector3 degrees) => LocalRotation *= Angles.Rotation(degrees);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    /// <summary>From world to local space. A flattened axis stays harmless: its scale counts as 1.</summary>
    public Vector3 ToLocal(Vector3 point) =>
        SafeDivide(Vector3.Transform(point - Position, Quaternion.Inverse(Rotation)), LossyScale);

    /// <summary>Tells the object and all below it that their place in the world has changed.</summary>
    public void PoseChanged()
    {
        if (stale) return; // then all below are stale too
        stale = true;
        PoseVersion++;
        if (world is not null) world.PoseChanges++;
        foreach (var child in children) child.PoseChanged();
    }

    void Update()
    {
        if (!stale) return;
        var local = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        local.Translation = LocalPosition;
        (matrix, rotation) = parent is null
            ? (local, localRotation)
            : (local * parent.Matrix, parent.Rotation * localRotation);
        stale = false;
    }

    static Vector3 SafeDivide(Vector3 value, Vector3 by) =>
        new(value.X / (by.X == 0 ? 1 : by.X), value.Y / (by.Y == 0 ? 1 : by.Y), value.Z / (by.Z == 0 ? 1 : by.Z));
}

/// <summary>Computes an object's local position in place of the plain value.</summary>
public interface IPlacement
{
    Vector3 LocalPosition { get; set; }
    void OnParentChanged();
    void OnChildrenChanged();
}

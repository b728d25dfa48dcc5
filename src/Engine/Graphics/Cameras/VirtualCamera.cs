namespace Engine.Graphics;

/// <summary>
/// A place to see from. The enabled one with the highest priority is live: the scene's camera goes there and stays with
/// it. It stands where its object is, unless it follows something or rides on a <see cref="DollyTrack"/>.
/// </summary>
public sealed class VirtualCamera : Scenelet
{
    Vector3 position;
    Quaternion rotation;
    bool placed;

    public int Priority { get; set; } = 10;

    /// <summary>From top to bottom, in degrees.</summary>
    public float FieldOfView { get; set; } = 40;

    public float NearClip { get; set; } = 0.1f;
    public float FarClip { get; set; } = 5000;

    /// <summary>
    /// What it keeps at <see cref="FollowOffset"/> from itself; on a dolly track, what it drives along with.
    /// </summary>
    public SceneObject? Follow { get; set; }

    public Vector3 FollowOffset { get; set; }

    /// <summary>Whether both offsets turn along with what they belong to, as an eye behind a weapon does.</summary>
    public bool TurnsAlong { get; set; }

    /// <summary>Whether the view jumps to it and away from it, rather than flying there.</summary>
    public bool IsCut { get; set; }

    /// <summary>What it turns to; its own rotation holds without.</summary>
    public SceneObject? LookAt { get; set; }

    public Vector3 LookAtOffset { get; set; }

    /// <summary>How much of the turn towards it is made: a little of it leans the view.</summary>
    public float LookAtShare { get; set; } = 1;

    /// <summary>Seconds in which it catches up with nearly all of a movement.</summary>
    public float Damping { get; set; } = 0.5f;

    /// <summary>Whether the scene's camera is here, or on its way.</summary>
    public bool IsLive => Stage.Of(this).Director.Live == this;

    protected override void OnEnabled()
    {
        placed = false;
        Stage.Of(this).Director.Add(this);
    }

    protected override void OnDisabled() => Stage.Of(this).Director.Remove(this);

    internal CameraPose Place(float seconds)
    {
        var share = placed ? Catch(seconds) : 1;
        position = Vector3.Lerp(position, Goal(seconds), share);
        var look = LookAt.OrNone() is { } target
            ? Quaternion.Slerp(Self.Rotation, Angles.Look(Beside(target, LookAtOffset) - position), LookAtShare)
            : Self.Rotation;
        rotation = placed && LookAt.Exists() ? Quaternion.Slerp(rotation, look, share) : look;
        placed = true;

        var pose = new CameraPose(position, rotation, FieldOfView, NearClip, FarClip);
        return Get<CameraNoise>() is { IsActive: true } noise ? noise.Shake(pose, World.Time.Now) : pose;
    }

    Vector3 Goal(float seconds)
    {
        if (Get<TrackedDolly>() is { IsActive: true, Track: not null } dolly)
            return dolly.Ride(Follow.OrNone(), seconds);
        return Follow.OrNone() is { } target ? Beside(target, FollowOffset) : Self.Position;
    }

    Vector3 Beside(SceneObject target, Vector3 offset) =>
        target.Position + (TurnsAlong ? Vector3.Transform(offset, target.Rotation) : offset);

    /// <summary>
    /// The share of a distance that is covered in some seconds: nearly all of it after the damping time.
    /// </summary>
    float Catch(float seconds) => Damping <= 0 || !HasGoal ? 1 : 1 - MathF.Exp(-4.6f * seconds / Damping);

    bool HasGoal => Follow.Exists() || LookAt.Exists() || Get<TrackedDolly>() is not null;
}

/// <summary>Where a camera stands and what it sees from there.</summary>
public readonly record struct CameraPose(Vector3 Position, Quaternion Rotation, float FieldOfView, float NearClip,
    float FarClip)
{
    public static CameraPose Lerp(in CameraPose a, in CameraPose b, float t) => new(
        Vector3.Lerp(a.Position, b.Position, t), Quaternion.Slerp(a.Rotation, b.Rotation, t),
        float.Lerp(a.FieldOfView, b.FieldOfView, t),
        float.Lerp(a.NearClip, b.NearClip, t), float.Lerp(a.FarClip, b.FarClip, t));
}

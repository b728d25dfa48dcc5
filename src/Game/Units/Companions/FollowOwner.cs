namespace Units;

/// <summary>Keeps its object behind and above another one, and turned like it.</summary>
public sealed class FollowOwner : Scenelet
{
    /// <summary>The one that was made last.</summary>
    public static FollowOwner? Instance => Registration<FollowOwner>.Current.Instance;

    /// <summary>Along the other's forward and up.</summary>
    public Vector2 offset;
    public SceneObject? FollowTarget;

    protected override void OnCreated() => Registration<FollowOwner>.Current.Instance = this;

    protected override void OnLateUpdate()
    {
        if (!FollowTarget.Exists()) return;
        Self.Position = FollowTarget.Position + FollowTarget.Forward * offset.X + FollowTarget.Up * offset.Y;
        Self.Rotation = Angles.Rotation(Angles.Of(Self.Rotation) with { Y = Angles.Of(FollowTarget.Rotation).Y });
    }
}

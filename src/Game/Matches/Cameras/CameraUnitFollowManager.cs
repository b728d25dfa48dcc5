using _Utilities;
using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>
/// Leans towards the player's newest unit as it advances, and comes back as soon as the own half needs him. It moves so
/// little that the whole field stays in view.
/// </summary>
public sealed class CameraUnitFollowManager : SerializedFieldsSingleton<CameraUnitFollowManager>
{
    const int FramesBetweenChecks = 30;

    /// <summary>On the line between the two halves of the arena.</summary>
    public required SceneObject worldZeroTransform;

    /// <summary>Following this one brings the camera back to where it began.</summary>
    public required SceneObject cameraDefaultPosition;
    public SceneObject? _followingUnit;

    bool _goingToDefaultPosition;
    SceneObject? home;
    VirtualCamera view = null!;
    TrackedDolly track = null!;

    public bool FollowingDisabled { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        (view, track) = (Self.Require<VirtualCamera>(), Self.Require<TrackedDolly>());
        ClientUnitManager.OnEnemyPassesIntoPlayerSpace += OnEnemyPassesIntoPlayerSpace;
    }

    protected override void OnDestroyed()
    {
        ClientUnitManager.OnEnemyPassesIntoPlayerSpace -= OnEnemyPassesIntoPlayerSpace;
        base.OnDestroyed();
    }

    void OnEnemyPassesIntoPlayerSpace() => GoToDefaultPosition(fast: false);

    public void GoToDefaultPosition(bool fast)
    {
        if (_goingToDefaultPosition) return;
        _goingToDefaultPosition = true;
        view.Follow = cameraDefaultPosition;
    }

    protected override void OnUpdate()
    {
        if (!Architecture.IsClient || !ClientMatchManager.GamePlaying) return;
        if (CameraFollowManager.Instance is { StartedCameraFollow: false } follow) follow.StartManual();
        if (UnitSpawner.Instance is { IsDragActive: true })
        {
            GoToDefaultPosition(fast: false);
            return;
        }
        if (FollowingDisabled || !_followingUnit.Exists()) GoToDefaultPosition(fast: false);
        else FollowUnit(_followingUnit);
        if (World.Time.Frame % FramesBetweenChecks == 0)
            FollowingDisabled = ClientUnitManager.Instance.IsThereAnEnemyUnitInOurSpace();
        if (_goingToDefaultPosition && track.PathPosition == 0) _goingToDefaultPosition = false;
    }

    /// <summary>The place on the track is the unit's place between the two bases.</summary>
    void FollowUnit(SceneObject unit)
    {
        if (_goingToDefaultPosition) return;
        home = home.OrNone() ?? ClientUnitManager.Instance.GetBaseTowerTransform();
        if (home is null) return;
        view.Follow = null;
        var setup = SceneSetupManager.CurrentInstance;
        var way = Vector2.Distance(setup.AllyBasePos.ToVector2(), setup.EnemyBasePos.ToVector2());
        track.PathPosition = Vector2.Distance(unit.Position.ToVector2(), home.Position.ToVector2()) / way;
    }
}

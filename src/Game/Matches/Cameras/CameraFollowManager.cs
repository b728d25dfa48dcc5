using _Utilities;

namespace GameCore.Multiplayer;

/// <summary>Knows how far the player's units have spread over the field, and stands above their middle.</summary>
public sealed class CameraFollowManager : SerializedFieldsSingleton<CameraFollowManager>
{
    public required SceneObject worldZeroTransform;
    public Vector3 offset, riseDirection = Vector3.UnitY, _defaultPosition;
    public float riseMultiplier = 0.1f;

    Vector3 forwardBackwardAdd;

    /// <summary>The places of the own units that are least and most advanced.</summary>
    public Vector3 ClosestPosition { get; private set; }
    public Vector3 FurthestPosition { get; private set; }
    public TeamUnits? MyTeamUnits { get; private set; }
    public bool StartedCameraFollow { get; private set; }

    /// <summary>Begins with the match.</summary>
    public void StartManual()
    {
        if (Architecture.IsStandaloneServer)
        {
            Destroy();
            return;
        }
        MyTeamUnits = ClientUnitManager.Instance.MyTeamSpawnedUnits(Architecture.ConnectionID);
        FurthestPosition = ClosestPosition = worldZeroTransform.Position;
        StartedCameraFollow = true;
    }

    protected override void OnFixedStep()
    {
        if (!StartedCameraFollow) return;
        var ahead = ClientPlayerManager.IsPlayer2 ? -1 : 1;
        var isFirst = true;
        var units = MyTeamUnits!.AllUnits;
        ClosestPosition = FurthestPosition = worldZeroTransform.Position;
        for (var i = 0; i < units.Count; i++)
        {
            if (!units[i].Exists()) continue;
            var place = units[i].Self.Position;
            if (isFirst || place.Z * ahead > FurthestPosition.Z * ahead) FurthestPosition = place;
            if (isFirst || place.Z * ahead < ClosestPosition.Z * ahead) ClosestPosition = place;
            isFirst = false;
        }
    }

    protected override void OnUpdate()
    {
        var middle = (FurthestPosition.Z + ClosestPosition.Z) / 2 - worldZeroTransform.Position.Z;
        var spread = Math.Abs(FurthestPosition.Z - ClosestPosition.Z);
        forwardBackwardAdd = new(0, 0, middle);
        Self.Position = offset + riseDirection * (riseMultiplier * spread) + _defaultPosition + forwardBackwardAdd * (4 / 3f);
    }
}

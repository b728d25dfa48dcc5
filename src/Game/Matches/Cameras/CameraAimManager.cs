namespace GameCore.Multiplayer;

/// <summary>
/// The point to which the view leans: a third of the way from where it rests to the player's foremost units. While a
/// card is dragged it stays at home, so that the field doesn't slip away below the finger.
/// </summary>
public sealed class CameraAimManager : Scenelet
{
    /// <summary>As the camera's rig has it, which is turned for the second player.</summary>
    public Vector3 defaultPosition;

    protected override void OnCreated() => defaultPosition = Self.LocalPosition;

    protected override void OnStart()
    {
        if (Architecture.IsStandaloneServer) Destroy();
    }

    protected override void OnUpdate()
    {
        if (CameraFollowManager.Instance is not { StartedCameraFollow: true } follow) return;
        var home = Self.Parent?.ToWorld(defaultPosition) ?? defaultPosition;
        if (UnitSpawner.Instance is { IsDragActive: true })
        {
            Self.Position = home;
            return;
        }
        var (sum, count, units) = (0f, 0, follow.MyTeamUnits!.AllUnits);
        for (var i = 0; i < units.Count; i++)
            if (units[i].Exists()) (sum, count) = (sum + units[i].Self.Position.X, count + 1);
        Vector3 fight = new(count > 0 ? sum / count : 0, Self.Position.Y, count > 0 ? follow.FurthestPosition.Z : home.Z);
        Self.Position = (fight + 2 * home) / 3;
    }
}

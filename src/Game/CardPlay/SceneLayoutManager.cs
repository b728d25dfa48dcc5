namespace GameCore.Multiplayer;

/// <summary>Where the towers and bases of both modes stand. A is the first player's side, B the second one's.</summary>
public sealed class SceneLayoutManager : AutoSingleton<SceneLayoutManager>
{
    public SceneObject? ClashCenterTowerA, ClashCenterTowerB;
    public SceneObject? ClashLeftTowerA, ClashLeftTowerB, ClashRightTowerA, ClashRightTowerB;
    public SceneObject? CaptureCenterTowerA, CaptureCenterTowerB;
    public List<SceneObject> CaptureAreaTowerSpots = [];

    /// <summary>
    /// Whether what is made here was built on captured ground: <see cref="PlayCheck"/> lets no building from the hand stand in its very middle.
    /// </summary>
    public static bool IsCapturedGround(Vector3 position) => GameModeManager.CurrentGameMode == GameMode.CaptureArea
        && Instance.CaptureAreaTowerSpots.Exists(spot => Vector3.Distance(spot.Position, position) < 0.02f);
}

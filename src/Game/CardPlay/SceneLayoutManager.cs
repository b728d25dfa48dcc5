namespace GameCore.Multiplayer;

/// <summary>Where the towers and bases of both modes stand. A is the first player's side, B the second one's.</summary>
public sealed class SceneLayoutManager : AutoSingleton<SceneLayoutManager>
{
    public SceneObject? ClashCenterTowerA, ClashCenterTowerB;
    public SceneObject? ClashLeftTowerA, ClashLeftTowerB, ClashRightTowerA, ClashRightTowerB;
    public SceneObject? CaptureCenterTowerA, CaptureCenterTowerB;
    public List<SceneObject> CaptureAreaTowerSpots = [];
}

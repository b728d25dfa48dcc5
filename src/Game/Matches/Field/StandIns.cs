namespace GameCore.Multiplayer;

/// <summary>
/// The server puts the buildings up when the match begins. Until then these show them, so that nobody looks at an empty
/// field.
/// </summary>
public sealed class StandIns : Scenelet
{
    protected override void OnStart()
    {
        ClientMatchManager.MatchStarted += Self.Destroy;
        var at = SceneLayoutManager.Instance;
        if (GameModeManager.CurrentGameMode == GameMode.Clash)
        {
            Place(ZarnPrefabs.BaseBlue, at.ClashCenterTowerA, at.ClashCenterTowerB);
            Place(ZarnPrefabs.TowerBlue, at.ClashLeftTowerA, at.ClashRightTowerA, at.ClashLeftTowerB, at.ClashRightTowerB);
        }
        else Place(ZarnPrefabs.BaseBlue, at.CaptureCenterTowerA, at.CaptureCenterTowerB);
    }

    void Place(int building, params ReadOnlySpan<SceneObject?> places)
    {
        if (!AddressableManager.ZarnPrefabDictionary.TryGetValue(building, out var template)) return;
        foreach (var place in places)
        {
            var isSecond = place!.Position.Z > 0;
            var copy = template.Instantiate(place.Position, Angles.Rotation(new(0, isSecond ? 180 : 0, 0)), Self);
            if (copy.GetBelow<HpBar>() is { } bar) bar.Self.Active = false;
            if (isSecond != ClientPlayerManager.IsPlayer2) copy.Get<QualityController>()?.SetEnemyMaterial();
        }
    }

    protected override void OnDestroyed() => ClientMatchManager.MatchStarted -= Self.Destroy;
}

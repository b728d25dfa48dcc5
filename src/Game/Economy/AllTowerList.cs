using DataManagement;
using VelnorHttpService;

/// <summary>The player's towers as the backend has them.</summary>
public sealed class AllTowerList : ScriptableSingleton<AllTowerList>
{
    public List<TowerDto> TowerDtos = [];

    public void LoadAllTowers() =>
        DataHandler.Instance.RequestUserTowers(null, towers => TowerDtos = towers, error =>
            Log.Error(error.Error?.Message ?? ""));

    public TowerDto? GetBaseTowerDto() => TowerDtos.Find(tower => tower.TowerType == TowerType.Base);
    public TowerDto? GetGuardTowerDto() => TowerDtos.Find(tower => tower.TowerType == TowerType.Guard);
}

/// <summary>Has the towers read whenever its scene opens.</summary>
public sealed class TowerStatsRequester : Scenelet
{
    protected override void OnCreated() => AllTowerList.Instance.LoadAllTowers();
}

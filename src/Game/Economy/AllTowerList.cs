using System.Text.Json.Serialization;
using DataManagement;

/// <summary>The kinds of towers, joined with what the backend knows of the player's own.</summary>
public sealed class AllTowerList : ScriptableSingleton<AllTowerList>
{
    [JsonIgnore]
    public readonly List<Tower> AllTowers = [.. Enum.GetValues<Tower.TowerTypes>().Select(static type =>
        new Tower($"{type}Tower", type, $"{RowOf(type).Id}"))];

    /// <summary>As the backend has sent them: the base first, then the guard.</summary>
    public List<TowerDto> TowerDtos = [];

    [JsonIgnore]
    public Dictionary<TowerDto, Tower> TowersDictionary { get; private set; } = [];

    static TowerRow RowOf(Tower.TowerTypes type) =>
        GameTables.Current.Towers.First(row => row.Type.ToString() == type.ToString());

    public void LoadAllTowers() => DataHandler.Instance.RequestUserTowers(null, Join, static error =>
        Log.Error(error.Error?.Message ?? ""));

    void Join(List<TowerDto> towers)
    {
        TowerDtos = towers;
        TowersDictionary = AllTowers
            .SelectMany(tower => towers
                .Where(record => record.TowerType.ToString() == tower.TowerType.ToString())
                .Select(record => (record, tower)))
            .ToDictionary();
    }

    public TowerDto? GetBaseTowerDto() => TowerDtos.ElementAtOrDefault(0);
    public TowerDto? GetGuardTowerDto() => TowerDtos.ElementAtOrDefault(1);
}

/// <summary>Has the towers read whenever its scene opens, if somebody is signed in.</summary>
public sealed class TowerStatsRequester : Scenelet
{
    protected override void OnCreated()
    {
        if (HttpUtils.HasToken()) AllTowerList.Instance.LoadAllTowers();
    }
}

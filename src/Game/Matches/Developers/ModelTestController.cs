namespace GameCore;

/// <summary>Shows the loaded battle maps one at a time.</summary>
public sealed class ModelTestController : Scenelet
{
    public sealed record MapDto(int MapIndex, SceneObject MapObject);

    public List<MapDto> maps = [];
    int _currentIndex;

    protected override void OnStart()
    {
        var all = MapDatabase.Instance.MapList;
        for (var i = 0; i < all.Count; i++)
        {
            if (AddressableManager.AddressableMapDictionary.GetValueOrDefault(all[i].mapReference) is { } template)
                maps.Add(new(i, template.InstantiateIn(null, map => map.Active = false)));
            else World.Logger.Error("[ModelTestController] Map cannot be found in addressable dictionary");
        }
        OpenMap(_currentIndex);
    }

    public void OpenMap(int index)
    {
        foreach (var map in maps) map.MapObject.Active = map.MapIndex == index;
    }

    public void ChangeMap(bool increase)
    {
        var count = MapDatabase.Instance.Count;
        _currentIndex = (_currentIndex + (increase ? 1 : count - 1)) % count;
        OpenMap(_currentIndex);
    }
}

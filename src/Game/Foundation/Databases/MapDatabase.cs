namespace GameCore;

/// <summary>The battle maps.</summary>
public sealed class MapDatabase : ScriptableSingleton<MapDatabase>
{
    public List<MapData> allMaps = [];

    public List<MapData> MapList => allMaps;
    public int Count => allMaps.Count;
    public int LastIndex => allMaps.Count - 1;
}

public sealed record MapData(string mapName, AssetReference mapReference, bool isTutorialMap);

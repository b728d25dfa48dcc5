namespace Units;

/// <summary>Templates of things that are no entities, by their place in a list that all peers have.</summary>
public sealed class NonEntityPrefabManager : AutoSingleton<NonEntityPrefabManager>
{
    public List<Template> nonEntityPrefabs = [];

    public int GetIndexOfPrefab(string prefabName)
    {
        var index = nonEntityPrefabs.FindIndex(prefab => prefab.Name == prefabName);
        if (index < 0) World.Logger.Error($"Cant find non entity prefab named {prefabName} !");
        return index;
    }

    public Template GetPrefabFromIndex(int index) => nonEntityPrefabs[index];
}

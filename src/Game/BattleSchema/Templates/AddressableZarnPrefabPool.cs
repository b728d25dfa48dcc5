/// <summary>Makes entities from the templates that the content system has loaded, by their ids.</summary>
public sealed class AddressableZarnPrefabPool : IEntityTemplates
{
    public Template? GetZarnPrefabByID(int id) =>
        AddressableManager.ZarnPrefabDictionary.GetValueOrDefault(id).OrNone();

    public Template? LoadPrefab(int id) => GetZarnPrefabByID(id);

    public SceneObject Instantiate(int id, Vector3 position, Quaternion rotation) =>
        GetZarnPrefabByID(id)!.Instantiate(position, rotation);

    public void Destroy(SceneObject copy) => copy.Destroy();
}

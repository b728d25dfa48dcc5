/// <summary>Ties the id of an entity's template to the asset.</summary>
public sealed record ZarnAddressableAsset(int ZarnPrefabID, AssetReference AddressablePrefabReference)
{
    public string Name { get; init; } = "";

    /// <summary>Needed in every match.</summary>
    public bool Common { get; init; }
}

/// <summary>Where the templates of all entities are to be found.</summary>
public sealed class ZarnAddressablePrefabDatabase : ScriptableSingleton<ZarnAddressablePrefabDatabase>
{
    public List<ZarnAddressableAsset> ZarnAddressableAssets = [];

    /// <summary>The template's id; -1 when the asset is no entity's template.</summary>
    public int GetZarnprefabIdByAsset(AssetReference reference) =>
        GetZarnAddressableAssetByReference(reference)?.ZarnPrefabID ?? -1;

    public ZarnAddressableAsset? GetZarnAddressableAssetByReference(AssetReference reference) =>
        ZarnAddressableAssets.Find(asset => asset.AddressablePrefabReference.Key == reference.Key);

    public IEnumerable<ZarnAddressableAsset> GetCommonPrefabReferences() =>
        ZarnAddressableAssets.Where(asset => asset.Common);
}

using PopupSystem;

namespace GameCore.AdressableManagement;

/// <summary>Supplies the popup manager beside it with templates, and gives them back.</summary>
public sealed class AddressablePopupLoader : Scenelet
{
    PopupManager _popupManager = null!;

    protected override void OnCreated() => _popupManager = Self.Require<PopupManager>();

    protected override void OnEnabled()
    {
        PopupManager.PopupGetterMethod += GetPopupPrefab;
        _popupManager.ReleasePopupAction += ReleasePopupAsset;
    }

    protected override void OnDisabled()
    {
        PopupManager.PopupGetterMethod -= GetPopupPrefab;
        _popupManager.ReleasePopupAction -= ReleasePopupAsset;
    }

    public static async Task<Template?> GetPopupPrefab(PopupPanelItem item)
    {
        var template = await item.AddressablePopupPrefab.LoadAssetAsyncTaskIM<Template>(BattleScene.Name);
        if (template is not null)
            AddressableManager.PopupPrefabDictionary.TryAdd(item.AddressablePopupPrefab, template);
        return template;
    }

    /// <summary>An open popup keeps what it shows: only the claim on its template ends.</summary>
    public static void ReleasePopupAsset(PopupPanelItem item)
    {
        if (AddressableManager.PopupPrefabDictionary.Remove(item.AddressablePopupPrefab, out var template)
            && template is not null)
            AddressableManager.ReleaseSingleAsset(template);
    }
}

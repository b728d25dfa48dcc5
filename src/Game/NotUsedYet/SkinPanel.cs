using Engine.Interface;

namespace GameCore.UI;

/// <summary>A switch between two pages of looks: for towers, and for emotes.</summary>
public sealed class SkinPanel : Scenelet
{
    public required SceneObject towerPanel, emotePanel;
    public required Shape towerButton, emoteButton;

    /// <summary>How a tab looks that is not chosen, and one that is.</summary>
    public required ShapeLook[] buttonImages;

    public void OnClickTowerButton() => Choose(true);
    public void OnClickEmoteButton() => Choose(false);

    void Choose(bool isTower)
    {
        (towerPanel.Active, emotePanel.Active) = (isTower, !isTower);
        (towerButton.Look, emoteButton.Look) = (buttonImages[isTower ? 1 : 0], buttonImages[isTower ? 0 : 1]);
    }
}

/// <summary>Says which parts of a page are seen when it begins.</summary>
public sealed class ShopPanelActivePopup : PersistentAutoSingleton<ShopPanelActivePopup>
{
    public List<ShopPopupData> shopPopupData = [];

    protected override void OnStart()
    {
        foreach (var (popup, isShown) in shopPopupData)
            if (popup.Exists()) popup.Active = isShown;
    }
}

/// <param name="inActive">Whether it is seen, whatever the name says.</param>
public sealed record ShopPopupData(SceneObject popup, bool inActive);

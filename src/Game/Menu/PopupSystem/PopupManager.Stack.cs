using Engine.Interface;
using PanelSystem;

namespace PopupSystem;

/// <summary>Which popups are shown, and what lies behind them.</summary>
public sealed partial class PopupManager
{
    SceneObject transparentPanel = null!;
    UIPanel shadowBackgroundPanel = null!;
    Button transparentCloseButton = null!;
    PopupPanelItem? frontPopup;
    double cachedTimeScale;
    bool hasFrozenTime;

    protected override void OnStart()
    {
        MakeBackground();
        UpdatePopups();
    }

    void MakeBackground()
    {
        if (transparentPanel.Exists()) return;
        transparentPanel = PopupPanels.Instance.transparentBackground.InstantiateIn(Self).Stretch();
        shadowBackgroundPanel = transparentPanel.GetBelow<UIPanel>()!;
        shadowBackgroundPanel.SuddenClose(false);
        transparentCloseButton = transparentPanel.Require<Button>();
        transparentCloseButton.Clicked.Bind(CloseOnClickOutside);
    }

    /// <summary>Shows and hides the whole catalogue anew.</summary>
    public void UpdatePopups()
    {
        MakeBackground();
        var (hidesRest, freezeTime, useShadowBackground) = (false, false, false);
        frontPopup = null;
        foreach (var item in Catalogue)
        {
            if (hidesRest || !item.IsActive) UpdateInactivePopup(item);
            else hidesRest = UpdateActivePopup(ref freezeTime, ref useShadowBackground, ref frontPopup, item);
        }

        var closesOutside = frontPopup is { CloseOnOutsideClick: true };
        transparentPanel.Require<Graphic>().CatchesInput = closesOutside;
        transparentCloseButton.Enabled = closesOutside; // the shadow keeps a tap to itself then
        if (useShadowBackground) shadowBackgroundPanel.OpenPanel();
        else shadowBackgroundPanel.ClosePanel();
        PutBackgroundBehind(frontPopup);
        Freeze(freezeTime);
    }

    static void UpdateInactivePopup(PopupPanelItem item) => item.PanelInstance?.ClosePanel();

    /// <returns>Whether the popups that come later in the catalogue are hidden.</returns>
    static bool UpdateActivePopup(
        ref bool freezeTime, ref bool useShadowBackground, ref PopupPanelItem? frontPopup, PopupPanelItem item)
    {
        if (frontPopup is null || Depth(item).CompareTo(Depth(frontPopup)) > 0) frontPopup = item;
        item.PanelInstance?.OpenPanel();
        freezeTime |= item.FreezeTime;
        useShadowBackground |= item.UseShadowBackground;
        return item.HideRest;
    }

    /// <summary>What opened last is in front. What dims nothing, as a mere bar, leaves the others their taps and their shadow.</summary>
    static (bool, int) Depth(PopupPanelItem item) => (item.UseShadowBackground, item.PanelInstance?.Self.SiblingIndex ?? 0);

    /// <summary>After the last popup it stays where it is, and fades with it.</summary>
    void PutBackgroundBehind(PopupPanelItem? popup)
    {
        if (popup?.PanelInstance is not { } panel) return;
        transparentPanel.SiblingIndex = 0;
        transparentPanel.SiblingIndex = panel.Self.SiblingIndex - 1;
    }

    void Freeze(bool freezes)
    {
        if (freezes == hasFrozenTime) return;
        hasFrozenTime = freezes;
        if (freezes) (cachedTimeScale, World.Time.Scale) = (World.Time.Scale, 0);
        else World.Time.Scale = cachedTimeScale;
    }
}

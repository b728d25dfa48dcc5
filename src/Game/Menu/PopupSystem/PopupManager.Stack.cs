using Engine.Interface;
using PanelSystem;

namespace PopupSystem;

/// <summary>Which popups are shown, and what lies behind them.</summary>
public sealed partial class PopupManager
{
    SceneObject transparentPanel = null!;
    UIPanel shadowBackgroundPanel = null!;
    Button transparentCloseButton = null!;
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
        PopupPanelItem? frontPopup = null;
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
        transparentPanel.SiblingIndex = 0;
        Freeze(freezeTime);
    }

    static void UpdateInactivePopup(PopupPanelItem item) => item.PanelInstance?.ClosePanel();

    /// <returns>Whether the popups behind this one are hidden.</returns>
    static bool UpdateActivePopup(
        ref bool freezeTime, ref bool useShadowBackground, ref PopupPanelItem? frontPopup, PopupPanelItem item)
    {
        frontPopup ??= item;
        item.PanelInstance?.OpenPanel();
        freezeTime |= item.FreezeTime;
        useShadowBackground |= item.UseShadowBackground;
        return item.HideRest;
    }

    void Freeze(bool freezes)
    {
        if (freezes == hasFrozenTime) return;
        hasFrozenTime = freezes;
        if (freezes) (cachedTimeScale, World.Time.Scale) = (World.Time.Scale, 0);
        else World.Time.Scale = cachedTimeScale;
    }
}

using PanelSystem;

namespace GameCore.UI;

/// <summary>What stays while the pages slide, and fades when a popup wants the whole screen.</summary>
public sealed class NotSlidingObjectsAnimations : AutoSingleton<NotSlidingObjectsAnimations>
{
    public UIPanel topBarUIPanel = null!;

    public void ShowMenuItemsWithAnimation() => topBarUIPanel.PlayAdditionalAnimation(AdditionalAnimationType.FadeIn);
    public void HideMenuItemsWithAnimation() => topBarUIPanel.PlayAdditionalAnimation(AdditionalAnimationType.FadeOut);
}

using PopupSystem;
using static AnalyticManager;

namespace GameCore.UI;

/// <summary>The way to the player's profile, for the buttons that lead there.</summary>
public static class OpenProfilePopup
{
    public static void OpenProfile()
    {
        _ = PopupManager.Show<ProfilePanel>(ProfilePanel.Key);
        ScreenEvent.HandleMainProfileModalOpen();
        ButtonClickEvent.HandleMainProfile();
    }
}

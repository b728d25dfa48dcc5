using PopupSystem;
using static AnalyticManager;

namespace GameCore.UI;

/// <summary>The way to the player's profile, for the buttons that lead there.</summary>
public static class OpenProfilePopup
{
    public static void OpenProfile()
    {
        PopupManager.Instance?.OpenPopup(ProfilePanel.Key);
        ScreenEvent.HandleMainProfileModalOpen();
        ButtonClickEvent.HandleMainProfile();
    }
}

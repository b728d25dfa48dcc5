/*
 * Reports the opening of the profile and trophy panels to AnalyticManager; for the profile a
 * button click is reported too.
 */
using static AnalyticManager;

public sealed class ProfileAnalyticsEvent : Scenelet
{
    public void OpenProfilePanelAnalyticsEvent()
    {
        ScreenEvent.HandleMainProfileModalOpen();
        ButtonClickEvent.HandleMainProfile();
    }
}

public sealed class TrophyAreaAnalyticsEvent : Scenelet
{
    public void OpenTrophyAreaAnalyticsEvent() => ScreenEvent.HandleMainTrophyArenaModalOpen();
}

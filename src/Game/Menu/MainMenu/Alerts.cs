namespace GameCore.UI;

/// <summary>The small red marks on what wants the player's attention.</summary>
public sealed class Alerts
{
    public SceneObject? KingsJourneyAlertIcon, BattlePassAlertIcon, ArenaAlertIcon, PlayerNameAlertIcon, SettingsAlertIcon, DailyRewardAlertIcon,
        UpgradeableCardIcon;

    public List<SceneObject?> AllAlerts =>
        [KingsJourneyAlertIcon, BattlePassAlertIcon, ArenaAlertIcon, PlayerNameAlertIcon, SettingsAlertIcon, DailyRewardAlertIcon];
}

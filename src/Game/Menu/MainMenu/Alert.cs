namespace GameCore.UI;

public enum AlertStatus { None, Active, Inactive }

/// <summary>What wants the player's attention. It is found out once, and outlives the menu, which comes and goes.</summary>
public sealed class Alert : ScriptableSingleton<Alert>
{
    /// <summary>Something that waits, or not, and the mark that says so in the present menu.</summary>
    public sealed class Base
    {
        public SceneObject? Icon;

        public AlertStatus Status { get; private set; }
        public bool IsAlertActive => Status == AlertStatus.Active;

        public void SetStatus(bool isActive)
        {
            Status = isActive ? AlertStatus.Active : AlertStatus.Inactive;
            Show();
        }

        public void Show()
        {
            if (Icon.OrNone() is { } icon) icon.Active = IsAlertActive;
        }

        public void Reset()
        {
            Status = AlertStatus.None;
            Show();
        }
    }

    public Base kingsJourney = new(), changeName = new(), linkYourAccount = new(), vevovuTab = new(), dailyReward = new();

    /// <summary>When the player can have the next day of the calendar; none when one waits already, or all are his.</summary>
    public DateTime? nextDailyReward;

    /// <summary>Who has seen where accounts are linked is reminded only in the settings.</summary>
    public bool UserHasCheckedLinkYourAccountOneTime;

    public void ConfigureVariables(Alerts icons)
    {
        (kingsJourney.Icon, changeName.Icon, linkYourAccount.Icon) = (icons.KingsJourneyAlertIcon, icons.PlayerNameAlertIcon, icons.SettingsAlertIcon);
        (vevovuTab.Icon, dailyReward.Icon) = (icons.UpgradeableCardIcon, icons.DailyRewardAlertIcon);
    }

    /// <summary>Somebody else plays from now on.</summary>
    public void ResetAlert()
    {
        foreach (var alert in (Base[])[kingsJourney, changeName, linkYourAccount, vevovuTab, dailyReward]) alert.Reset();
        (UserHasCheckedLinkYourAccountOneTime, nextDailyReward) = (false, null);
    }
}

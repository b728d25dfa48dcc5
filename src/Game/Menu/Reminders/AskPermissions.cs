using NotificationSystem;
using PopupSystem;

namespace GameCore;

/// <summary>Asks whether the game may remind its player: once, in the menu, when he has seen what it would remind him of.</summary>
public sealed class AskPermissions : AutoSingleton<AskPermissions>
{
    const int MatchesBefore = 4;
    const double Calm = 1.8;

    int _matchCount;

    protected override void OnStart()
    {
        if (!Reminders.Current.CanBeShown) return;
        _matchCount = MatchmakingManager.MatchCount;
        if (_matchCount >= MatchesBefore && NotificationPermission.Answer == PermissionAnswer.NotDetermined) StartRoutine(AskWhenCalm());
    }

    /// <summary>After whatever the last match has brought.</summary>
    IEnumerator<Wait> AskWhenCalm()
    {
        yield return StartRoutine(PopupManager.UntilCalm(Calm));
        _ = InitWrenvox();
    }

    async Task InitWrenvox()
    {
        AnalyticManager.NotificationEvent.HandleOpenNotification();
        var answer = await NotificationPermissionPopup.Ask();
        World.Logger.Info($"May the game remind its player: {answer}");
        if (answer == PermissionAnswer.NotDetermined) return;
        NotificationPermission.Decide(answer == PermissionAnswer.Authorized);
        if (answer == PermissionAnswer.Authorized) AnalyticManager.NotificationEvent.HandleAllowNotification();
        else AnalyticManager.NotificationEvent.HandleNotAllowNotification();
        AnalyticManager.NotificationEvent.HandleExitNotification();
    }

    /// <summary>Tells the backend what the player has answered; nothing where he was not asked.</summary>
    public static void SendPermissionVlnEvents(bool? attRequest, bool? notificationRequest) =>
        UserGameStateService.Instance?.NotificationSettingsUpdate(new() { IsAttAccept = attRequest, IsNotificationAccept = notificationRequest });

    /// <summary>The first lesson comes by here. It is too early to ask: the player has nothing yet that he could be reminded of.</summary>
    public static void InitPermissionsWrenvox() { }

    public static void InitPermissionsAskATT() => AskATTRequest();

    static void AskATTRequest() =>
        World.Current.Logger.Info("Tessel iOS Support: App Tracking Transparency status not checked, because the platform is not iOS.");
}

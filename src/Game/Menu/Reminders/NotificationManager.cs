using GameCore.Tutorial;

namespace NotificationSystem;

/// <summary>
/// Reminds the player, while he is away, of what waits for him. The catalogue says of what and when; the words in a tag say
/// on which condition.
/// </summary>
public sealed class NotificationManager : ScriptableSingleton<NotificationManager>
{
    const string LastMatchIsWin = GameCore.Multiplayer.ClientMatchManager.LastMatchIsWin;

    public List<GeneralNotification> notifications = [];

    INotificationController? notificationController;
    GeneralNotification? openedBy;
    bool isEnabled = true;

    /// <summary>The player goes: whoever knows of something that waits for him says so now.</summary>
    public event Action? SetNotificationValue;

    /// <summary>The player has come by a reminder: see <see cref="IsStartChallengeBattle"/>.</summary>
    public event Action? SetStartChallengeBattle;

    // ---- What waits, as told when the player goes ----

    public bool IsAnyChestOpening, IsOpenStateProp, LockedStateProp, IsThereNotCollectedDailyOffer;

    /// <summary>Until the chest that is opening is ready; 0 when there is none.</summary>
    public int SecondsToUnlock;

    /// <summary>The reminder that has brought the player back called him to a battle.</summary>
    public bool IsStartChallengeBattle => openedBy?.title.Contains("Challenge", StringComparison.OrdinalIgnoreCase) == true;

    public static void Initialize() => Instance.FirstInitialize();

    void FirstInitialize()
    {
        if (notificationController is not null) return;
        notificationController = new NotificationDesktop();
        World.Current.Spawn(new("Notification Manager Callback Provider") { new NotificationCallbackProvider(this) }).KeepAcrossScenes();
        isEnabled = notificationController.RequestNotificationAccess();
        Reminders.Current.Opened += Open;
    }

    void Open(int id)
    {
        openedBy = notifications[id];
        Log.Info($"The player has come by a reminder: {openedBy.notificationTag}");
        SetStartChallengeBattle?.Invoke();
        openedBy = null;
    }

    /// <summary>The player has gone.</summary>
    public void SetNotifications()
    {
        SetNotificationValue?.Invoke();
        var remindsOfChest = false;
        foreach (var notification in notifications)
        {
            if (!notification.startAtQuit) continue;
            if (notification.isChest) notification.seconds = SecondsToUnlock;
            var isOfChest = notification.notificationTag.Contains("ChestClaimed", StringComparison.Ordinal);
            if (!IsTrue(notification) || isOfChest && remindsOfChest) continue;
            remindsOfChest |= isOfChest;
            SendNotification(notification);
        }
    }

    bool IsTrue(GeneralNotification notification)
    {
        if (notification.isChest) return SecondsToUnlock > 0;
        if (notification.title == "Tutorial") return TutorialManager.IsTutorialActive;
        (string Word, bool IsTrue)[] conditions =
        [
            ("ChestClaimedUnlockedNotOpen", !IsAnyChestOpening && IsOpenStateProp),
            ("ChestClaimedNotUnlocked", !IsAnyChestOpening && LockedStateProp),
            ("LastMatchLoseAfter", Preferences.Current.GetString(LastMatchIsWin) == "False"),
            ("LastMatchWinAfter", Preferences.Current.GetString(LastMatchIsWin) == "True"),
            ("DailyOfferNotCollected", IsThereNotCollectedDailyOffer),
        ];
        var hasPlayed = !TutorialManager.IsTutorialActive && MatchmakingManager.MatchCount > 0;
        foreach (var (word, isTrue) in conditions)
            if (notification.notificationTag.Contains(word, StringComparison.Ordinal)) return isTrue && hasPlayed;
        return true;
    }

    /// <summary>The player is here.</summary>
    public void CancelNotificationsAtEnter()
    {
        foreach (var notification in notifications)
            if (notification.cancelAtEnter) notificationController?.CancelSingleNotification(notification);
    }

    void SendNotification(GeneralNotification notification)
    {
        if (isEnabled) notificationController?.ScheduleNotification(notification);
    }

    /// <summary>Its number, by which the device knows it.</summary>
    public int GetNotificationId(GeneralNotification notification) => notifications.IndexOf(notification);

    public void EnableNotifications() => SetEnabled(true);
    public void DisableNotifications() => SetEnabled(false);

    void SetEnabled(bool value)
    {
        isEnabled = value;
        Log.Info($"#Notification# : {value}");
    }
}

namespace NotificationSystem;

/// <summary>The way to whatever shows reminders on this device.</summary>
public interface INotificationController
{
    void ScheduleNotification(GeneralNotification notification);
    void CancelSingleNotification(GeneralNotification notification);

    /// <summary>Whether the player may be reminded.</summary>
    bool RequestNotificationAccess();
}

/// <summary>
/// Reminders on a desktop. It shows them for every program, so the player's own answer decides; who has not been asked yet
/// is reminded.
/// </summary>
public sealed class NotificationDesktop : INotificationController
{
    static Reminders Desktop => Reminders.Current;
    static int IdOf(GeneralNotification notification) => NotificationManager.Instance.GetNotificationId(notification);

    public void ScheduleNotification(GeneralNotification notification)
    {
        if (notification is { justOneTime: true, sendedOneTime: true }) return;
        notification.sendedOneTime = true;
        var id = IdOf(notification);
        if (Desktop.IsScheduled(id))
        {
            Log.Error("Notification already scheduled return");
            return;
        }
        var world = World.Current;
        var picture = world.Settings.File($"{notification.largeIconName}.png");
        Desktop.Schedule(new(id, world.Time.UtcNow + notification.Delay,
            new LocalizedText(notification.title).Value, new LocalizedText(notification.text).Value, File.Exists(picture) ? picture : null));
    }

    public void CancelSingleNotification(GeneralNotification notification) => Desktop.Cancel(IdOf(notification));

    public bool RequestNotificationAccess() => NotificationPermission.Answer != PermissionAnswer.Denied;
}

/*
 * Listens to the notification manager and, when asked, turns the last profile state that was read
 * into the reminders' values: seconds until a chest opens, and whether chests are opening, ready
 * or locked.
 */
using GameCore.ProfileSystem;
using NotificationSystem;

namespace ChestSystem;

/// <summary>Tells those who remind the player how his chests are doing, also while he is not in the menu.</summary>
public static class ChestReminders
{
    public static void Initialize() => NotificationManager.Instance.SetNotificationValue += Tell;

    static void Tell()
    {
        if (ProfileManager.Instance is not { UserGameStateDto: { } state } profile) return;
        var age = World.Current.Time.RealNow - profile.StateReadAt;
        var chests = new[] { state.ChestSlot1, state.ChestSlot2, state.ChestSlot3, state.ChestSlot4 }
            .OfType<ChestSlot>().Where(static slot => slot.ChestId is not null).ToList();
        // The seconds were counted when the state was read, so its age comes off: 90 read 30
        // seconds ago leaves 60, and 90 read 100 seconds ago gives -10, a chest that is ready.
        var left = chests.Where(static chest => chest.IsOpening).Select(chest => (chest.Second ?? 0) - age).ToList();
        var reminders = NotificationManager.Instance;
        reminders.SecondsToUnlock = (int)Math.Ceiling(left.Find(static seconds => seconds > 0));
        reminders.IsAnyChestOpening = reminders.SecondsToUnlock > 0;
        reminders.IsOpenStateProp = left.Exists(static seconds => seconds <= 0);
        reminders.LockedStateProp = chests.Exists(static chest => !chest.IsOpening);
    }
}

namespace NotificationSystem;

public enum PermissionAnswer { NotDetermined, Denied, Authorized }

/// <summary>
/// What the player has answered when he was asked whether the game may remind him, or chosen in the settings since. A desktop
/// lets every program do so: the game keeps to the answer by itself.
/// </summary>
public static class NotificationPermission
{
    const string Key = "NotificationPermission";

    public static PermissionAnswer Answer
    {
        get => (PermissionAnswer)Preferences.Current.GetInt(Key);
        private set => Preferences.Current.Set(Key, (int)value);
    }

    /// <summary>The player's word holds at once, and the backend hears of it.</summary>
    public static void Decide(bool isAllowed)
    {
        Answer = isAllowed ? PermissionAnswer.Authorized : PermissionAnswer.Denied;
        GameCore.AskPermissions.SendPermissionVlnEvents(null, isAllowed);
        if (isAllowed) NotificationManager.Instance.EnableNotifications();
        else NotificationManager.Instance.DisableNotifications();
    }
}

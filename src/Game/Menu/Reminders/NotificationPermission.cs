namespace NotificationSystem;

public enum PermissionAnswer { NotDetermined, Denied, Authorized }

/// <summary>
/// What the player has answered when he was asked whether the game may remind him. A desktop lets every program do so:
/// the game keeps to the answer by itself.
/// </summary>
public static class NotificationPermission
{
    const string Key = "NotificationPermission";

    public static PermissionAnswer Answer
    {
        get => (PermissionAnswer)Preferences.Current.GetInt(Key);
        set => Preferences.Current.Set(Key, (int)value);
    }
}

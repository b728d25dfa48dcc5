using StatisticsSystem;

namespace NotificationSystem;

/// <summary>
/// Knows whether the player is here. He has gone when he puts the window away, or has been busy with another one for a while.
/// </summary>
public sealed class NotificationCallbackProvider(NotificationManager manager) : Scenelet
{
    const string Sessions = "sessionCount";
    const double Patience = 30;

    double lastSeen;
    bool isAway;

    protected override void OnCreated() =>
        StatisticsManager.Instance.SetInteger(Sessions, StatisticsManager.Instance.GetInteger(Sessions) + 1);

    protected override void OnPause(bool paused)
    {
        lastSeen = World.Time.RealNow;
        SetAway(paused);
    }

    protected override void OnUpdate()
    {
        if (World.Slot<Screen>().HasFocus) lastSeen = World.Time.RealNow;
        SetAway(World.Time.RealNow > lastSeen + Patience);
    }

    void SetAway(bool value)
    {
        if (isAway == value) return;
        isAway = value;
        if (isAway) manager.SetNotifications();
        else manager.CancelNotificationsAtEnter();
    }
}

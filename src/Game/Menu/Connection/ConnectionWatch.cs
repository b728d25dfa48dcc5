using PopupSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using static GameCore.ServerConnectionManager;

namespace GameCore;

/// <summary>
/// Stands in the menu and asks now and then whether the backend is still there. One lost answer is no news. When the backend
/// closes for a while, the player is told so; whoever has a match, or soon will, plays it first, and reads how one ended without him.
/// </summary>
public sealed class ConnectionWatch : Scenelet
{
    const double Worried = 1.5;

    bool isWorried;

    /// <summary>Seconds between two questions while all is well.</summary>
    public double Calm { get; init; } = 8;

    protected override void OnStart()
    {
        if (HttpUtils.HasToken()) StartRoutine(Watch()); // the gallery shows the menu without a player
    }

    static bool IsClosed => ThirdPartyServiceManager.CurrentServiceInfo is { IsUnderMaintenance: true }
        && !MatchmakingManager.InstanceExists && !Network.Current.IsConnected
        && PopupManager.Instance?.IsPopupActive(MissedBattlePopup.Key) != true;

    IEnumerator<Wait> Watch()
    {
        while (true)
        {
            var next = World.Time.RealNow + (isWorried ? Worried : Calm);
            yield return Wait.Until(() => World.Time.RealNow >= next || IsClosed);
            if (IsClosed)
            {
                World.Scenes.Load(ServerMaintenanceUI.Scene);
                yield break;
            }
            if (NoConnectionPanel.Instance is not null) continue;
            var isAnswered = false;
            CheckServerConnection(() => (isAnswered, isWorried) = (true, false), () =>
            {
                isAnswered = true;
                if (isWorried) NoConnectionPanel.Open(NoConnectionPanelType.NoConnection, 0);
                isWorried = !isWorried;
            });
            yield return Wait.Until(() => isAnswered);
        }
    }
}

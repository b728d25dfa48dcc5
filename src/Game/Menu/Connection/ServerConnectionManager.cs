/*
 * Asks the service for its server info and passes the outcome on through callbacks; a failure can
 * also open NoConnectionPanel, but only if the caller names a panel type other than None.
 */
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VelnorHttpService.Velnor.LeaderBoarService;

namespace GameCore;

/// <summary>Finds out whether the backend can be reached, and tells the player if not.</summary>
public static class ServerConnectionManager
{
    public enum NoConnectionPanelType { None, NoConnection, NoConnectionForContent }

    public static void CheckServerConnection(Action? onSuccess = null, Action? onFail = null,
        float noConnectionPopUpDelay = 0, NoConnectionPanelType panelType = NoConnectionPanelType.None) =>
        ServiceInfoService.Instance?.GetServerInfo(info =>
        {
            // Stored before onSuccess runs, so that the callback already reads the new info.
            ThirdPartyServiceManager.CurrentServiceInfo = info;
            onSuccess?.Invoke();
        }, _ =>
        {
            onFail?.Invoke();
            if (panelType != NoConnectionPanelType.None) NoConnectionPanel.Open(panelType, noConnectionPopUpDelay);
        });
}

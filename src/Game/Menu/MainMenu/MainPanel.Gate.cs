namespace GameCore.UI;

/// <summary>Battles can be started once the line stands on which the backend tells what becomes of a search.</summary>
public sealed partial class MainPanel
{
    const double Patience = 5;

    /// <summary>The buttons that start battles may be used.</summary>
    public event Action? CaptureAreaButtonActivity;

    public bool WebSocketConnectionFailed { get; set; }
    public bool WebSocketConnectionComplated { get; set; }

    public void LockBattleButton() => SetBattleButton(isOpen: false);
    public void UnlockBattleButton() => SetBattleButton(isOpen: true);

    void SetBattleButton(bool isOpen) => battleButton.Self.GetBelow<ButtonFace>()!.IsBusy = !isOpen;

    void OpenGate()
    {
        (WebSocketConnectionFailed, WebSocketConnectionComplated) = (false, false);
        ConnectMatchmakingWebSocket();
        StartRoutine(BattleButtonFinalyOpen());
    }

    /// <summary>Where the player comes back from a battle, the line stands before he has found the button.</summary>
    public async void ConnectMatchmakingWebSocket()
    {
        LockBattleButton();
        if (EventsPanel.InstanceExists) EventsPanel.Instance.SetButton(isOpen: false);
        var stands = HttpUtils.HasToken() && await TicketNews.Current.Open(); // the gallery shows the menu without a player
        if (IsDestroyed) return;
        (WebSocketConnectionComplated, WebSocketConnectionFailed) = (stands, !stands);
        UnlockBattleButton();
        CaptureAreaButtonActivity?.Invoke();
    }

    /// <summary>Nobody waits for the line for ever.</summary>
    public IEnumerator<Wait> BattleButtonFinalyOpen()
    {
        yield return Wait.Seconds(Patience);
        UnlockBattleButton();
        if (!WebSocketConnectionComplated) WebSocketConnectionFailed = true;
        CaptureAreaButtonActivity?.Invoke();
    }
}

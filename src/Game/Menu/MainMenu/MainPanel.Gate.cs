using Engine.Interface;
using GameCore.Tutorial;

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
        StartRoutine(BattleButtonFinalyOpen());
    }

    /// <summary>Nobody waits for the line for ever.</summary>
    public IEnumerator<Wait> BattleButtonFinalyOpen()
    {
        yield return Wait.Seconds(Patience);
        UnlockBattleButton();
        CaptureAreaButtonActivity?.Invoke();
    }
}

using PanelSystem;

namespace PopupSystem;

/// <summary>A popup of the catalogue. What its opener hands over is there when it opens, and gone the next time.</summary>
public abstract class APopupPanel : UIPanel
{
    /// <summary>What a popup's buttons call the actions of its opener.</summary>
    public enum PopupActionCode { Action1, Action2, Action3, Action4 }

    const double FadeSeconds = 0.3;

    protected APopupPanel() => (openAnimationType, closeAnimationType) =
        (OpenAnimationType.ScaleFadeIn75, CloseAnimationType.ScaleFadeOut75);

    public List<Action> PopupActions { get; set; } = [];

    public object[]? Vars;

    public void ClosePopup() => PopupManager.Instance?.ClosePopup(this);

    /// <summary>A bubble that explains something goes with its popup: the next time it would stand over something else.</summary>
    public override void ClosePanel()
    {
        if (IsOpen) UIInfoManager.Instance.CloseAllInfoContainers();
        base.ClosePanel();
    }

    /// <summary>Does something once the popup has faded, with all that it showed. Nothing when it has opened again meanwhile.</summary>
    protected void WhenFaded(Action then) => RealDelay(FadeSeconds, () =>
    {
        if (!IsOpen) then();
    });

    public void CallAction(int index)
    {
        if (index >= 0 && index < PopupActions.Count) PopupActions[index]();
    }

    /// <summary>Brings it in front of the other popups, as the manager does with each that opens.</summary>
    public void SetThisPopupAsTheLastChild() => Self.SiblingIndex = int.MaxValue;
}

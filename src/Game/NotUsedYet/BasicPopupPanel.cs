namespace PopupSystem;

/// <summary>A popup that only opens and closes.</summary>
public sealed class BasicPopupPanel : APopupPanel
{
    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }
}

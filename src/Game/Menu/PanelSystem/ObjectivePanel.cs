using DataManagement;

namespace PanelSystem;

/// <summary>A page that is complete as it is built.</summary>
public sealed class ObjectivePanel : UIPanel
{
    const int UnlockedAt = 7;

    public LocalizedText? localizeStringEvent;

    protected override void OnStart() => SetLoadComplete();

    public override void OnOpenPanel()
    {
        if (DataHandlerMockupData.ProfileData.Level >= UnlockedAt) LevelControlToUnlock(localizeStringEvent);
    }

    public override void OnClosePanel() { }
}

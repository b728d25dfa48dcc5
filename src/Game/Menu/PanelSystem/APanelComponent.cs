namespace PanelSystem;

/// <summary>Takes part in the opening and closing of the panel that it is on.</summary>
public abstract class APanelComponent : ModifiedScenelet
{
    public abstract void OnOpenPanel();
    public abstract void OnClosePanel();
}

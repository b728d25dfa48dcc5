namespace PanelSystem;

/// <summary>Takes part in the opening and closing of the panel that it is on or below.</summary>
public abstract class APanelComponent : ModifiedScenelet
{
    protected override void OnCreated()
    {
        if (Self.GetAbove<UIPanel>() is { } panel) panel.panelComponents.Add(this);
        else World.Logger.Error($"Panel Componenet {Self.Name} is not inside a UIPanel !");
    }

    public abstract void OnOpenPanel();
    public abstract void OnClosePanel();
}

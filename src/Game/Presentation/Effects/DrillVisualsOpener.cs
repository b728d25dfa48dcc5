using Engine.Graphics;

namespace GameCore.Multiplayer;

/// <summary>What is not to be seen of a unit while it is underground.</summary>
public sealed class DrillVisualsOpener : Scenelet
{
    public Renderer[] visiaulsToOpen = [];

    public void OpenRenderers() => Show(true);
    public void CloseRenderers() => Show(false);

    void Show(bool shown)
    {
        foreach (var renderer in visiaulsToOpen)
            if (renderer.Exists()) renderer.Enabled = shown;
    }
}

using Engine.Interface;
using PanelSystem;

namespace GameCore.PanelComponents;

/// <summary>Scrolls a panel's list back to where it begins, each time the panel opens.</summary>
public sealed class ScrollAreaReseter : APanelComponent
{
    /// <summary>From 0, the end, to 1, the beginning.</summary>
    public float defaultVerticalPostion = 1;

    public ScrollView? scrollRect;

    protected override void OnCreated() => scrollRect ??= Self.GetBelow<ScrollView>(inactiveToo: true);

    public override void OnOpenPanel()
    {
        if (scrollRect.Exists()) scrollRect.VerticalPosition = defaultVerticalPostion;
    }

    public override void OnClosePanel() { }
}

namespace Engine.Interface;

/// <summary>Keeps its box clear of notches and rounded corners.</summary>
public sealed class SafeFrame : BoxPart
{
    protected override void OnCreated() => Apply();
    protected override void OnUpdate() => Apply();

    void Apply()
    {
        var screen = World.Slot<Screen>();
        Box.AnchorMin = screen.SafeArea.Min / screen.Size;
        Box.AnchorMax = screen.SafeArea.Max / screen.Size;
        Box.OffsetMin = Box.OffsetMax = default;
    }
}

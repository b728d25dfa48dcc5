using Engine.Interface;

namespace Utilities;

/// <summary>Keeps its element clear of what covers the screen's edges.</summary>
public sealed class SafeArea : BoxPart
{
    /// <summary>Lets the element reach beyond the safe area by <see cref="offset"/> on phones.</summary>
    public bool useOffset;

    /// <summary>In pixels, on each side.</summary>
    public Vector2 offset;

    protected override void OnCreated()
    {
        Apply();
        DeviceManager.Instance.DeviceOrientationChanged += Apply;
    }

    protected override void OnDestroyed() => DeviceManager.Instance.DeviceOrientationChanged -= Apply;

    void Apply()
    {
        var screen = World.Slot<Screen>();
        var beyond = useOffset && !DeviceManager.Instance.IsTablet ? offset : default;
        Box.AnchorMin = (screen.SafeArea.Min - beyond) / screen.Size;
        Box.AnchorMax = (screen.SafeArea.Max + beyond) / screen.Size;
        Box.OffsetMin = Box.OffsetMax = default;
    }
}

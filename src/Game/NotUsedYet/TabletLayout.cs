using Engine.Interface;

/// <summary>
/// Sets the scale of a canvas: a phone's is as wide as its design, a tablet's shows more instead of everything larger.
/// </summary>
public sealed class TabletCanvasChecker : BoxPart
{
    const float scaleFactorPerInch = 0.05f;

    float scale;

    protected override void OnCreated()
    {
        var (canvas, device) = (Get<Canvas>()!, DeviceManager.Instance);
        Enabled = device.IsTablet;
        if (!device.IsTablet)
        {
            canvas.Scale = CanvasScale.WithScreen;
            World.Logger.Info("Canvas mode set to Phone");
            return;
        }
        scale = Math.Clamp(1 + (device.DeviceInches - 6.5f) * scaleFactorPerInch, 1, 2);
        canvas.Scale = CanvasScale.ConstantPixels;
        OnUpdate();
        World.Logger.Info($"Canvas mode set to Tablet, scalefactor: {scale}");
    }

    /// <summary>The pixels are the tablet's: a window that is made smaller still shows all of them.</summary>
    protected override void OnUpdate() => Get<Canvas>()!.ScaleFactor = scale * World.Slot<Screen>().Zoom;
}

/// <summary>Moves and scales an element on tablets.</summary>
public sealed class TabletUIAdjuster : Scenelet
{
    public Vector2 scaleMultiplier = Vector2.One;
    public Vector2 offset;

    protected override void OnStart()
    {
        if (!DeviceManager.Instance.IsTablet) return;
        var (position, scale) = (Self.Position, Self.LocalScale);
        Self.Position = new(position.X + offset.X, position.Y + offset.Y, 0);
        Self.LocalScale = new(scale.X * scaleMultiplier.X, scale.Y * scaleMultiplier.Y, 0);
    }
}

/// <summary>Lowers the top bar on canvases of the full width.</summary>
public sealed class CanvasAreaTopBar : Scenelet
{
    public required Box canvas, topBar;

    protected override void OnStart()
    {
        if (canvas.Width >= 1079) topBar.OffsetMax = topBar.OffsetMax with { Y = -15 };
    }
}

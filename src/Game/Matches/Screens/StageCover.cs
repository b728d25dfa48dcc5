using Engine.Graphics;
using Engine.Interface;

namespace GameCore.UI;

/// <summary>
/// On an opaque plate along the screen's lower edge: what lies behind it isn't drawn. On tablets, where one sees past the
/// plate, it does nothing.
/// </summary>
sealed class StageCover : BoxPart
{
    /// <summary>What rounded corners and the glow around bright things leave to be seen, in canvas units.</summary>
    public required float Edge { get; init; }

    protected override void OnLateUpdate()
    {
        var (from, to) = (Self.ToWorld(new(Box.Area.Min, 0)), Self.ToWorld(new(Box.Area.Max - new Vector2(0, Edge), 0)));
        var (screen, width) = (Screen.Current.Size, Canvas.DesignWidth);
        var isWhole = from.X <= 0 && to.X >= width;
        Stage.Of(World).Covered = isWhole ? Math.Clamp(to.Y / (width * screen.Y / screen.X), 0, 1) : 0;
    }

    protected override void OnDisabled() => Stage.Of(World).Covered = 0;
}

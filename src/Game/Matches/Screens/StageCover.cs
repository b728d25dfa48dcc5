using Engine.Graphics;
using Engine.Interface;

namespace GameCore.UI;

/// <summary>On an opaque plate along the screen's lower edge: what lies behind it isn't drawn.</summary>
sealed class StageCover : BoxPart
{
    /// <summary>How far the glow around bright things reaches from behind the plate, in canvas units.</summary>
    const float Glow = 20;

    /// <summary>That of the plate's upper corners, which leave something to be seen.</summary>
    public required float Radius { get; init; }

    protected override void OnLateUpdate()
    {
        var (low, high) = (Self.ToWorld(new(Box.Area.Min, 0)), Self.ToWorld(new(Box.Area.Max - new Vector2(0, Radius + Glow), 0)));
        var screen = Screen.Current.Size * (Canvas.DesignWidth / Screen.Current.Size.X);
        var left = low.X <= 0 ? 0 : low.X + Glow;
        var right = high.X >= screen.X ? screen.X : high.X - Glow;
        Stage.Of(World).Covered = Rect.FromCorners(new Vector2(left, 0) / screen, new Vector2(right, Math.Max(0, high.Y)) / screen);
    }

    protected override void OnDisabled() => Stage.Of(World).Covered = default;
}

/*
 * Turns a sideways drag into a move of the page strip. OnBeginDrag takes the strip over from a
 * running tween and sets IsSliding, without which the later steps do nothing. OnDrag moves the
 * strip and keeps a smoothed speed, from which OnEndDrag picks the page to rest on.
 */
using Engine.Interface;

namespace GameCore.UI;

/// <summary>The strip under a finger. Lists in a page keep what goes up and down to themselves.</summary>
public sealed partial class UIFitAndSlideController : IDragHandler
{
    const double QuickTouch = 0.4;

    /// <summary>How fast a flick is, in pages a second, and how far it goes at least.</summary>
    const float Flick = 0.9f, FlickWay = 0.04f;

    float startedAt, speed;
    double pressedAt;

    public void OnGrab(Pointer pointer) => pressedAt = World.Time.RealNow;

    public bool Wants(Vector2 direction) =>
        !IsSlidingLocked && !BlockAllSlideAndButtonClicks && Math.Abs(direction.X) > Math.Abs(direction.Y);

    public void OnBeginDrag(Pointer pointer)
    {
        if (!Wants(pointer.Position - pointer.PressPosition)) return;
        StopMoving();
        (IsSliding, startedAt, speed) = (true, Self.Box().AnchoredPosition.X, 0);
        EnablePanelsInBetween(CurrentIndex - 1, CurrentIndex + 1);
    }

    public void OnDrag(Pointer pointer)
    {
        if (!IsSliding) return;
        var (box, before) = (Self.Box(), Place);
        // Positions fall as pages rise, so the last page gives the lower bound: five pages 1080
        // wide allow 2160 down to -2160.
        var x = Math.Clamp(startedAt + pointer.DragWay(Self.Parent!.Box()).X, PlaceOf(screenPanels.Length - 1), PlaceOf(0));
        box.AnchoredPosition = new(x, box.AnchoredPosition.Y);
        speed = float.Lerp(speed, (Place - before) / Math.Max(1e-3f, World.Time.RealDelta), 0.6f);
    }

    public void OnEndDrag(Pointer pointer)
    {
        if (!IsSliding) return;
        IsSliding = false;
        var way = -pointer.DragWay(Self.Parent!.Box()).X / Self.Box().Width;
        // A drag of 0.1 page at 1.2 pages a second is a flick within 0.4 seconds of the touch;
        // later it takes over 1.8. Turning back at the end makes the product negative and cancels
        // it.
        var isFlick = Math.Abs(way) > FlickWay && way * speed > 0
            && Math.Abs(speed) > (World.Time.RealNow - pressedAt < QuickTouch ? Flick : 2 * Flick);
        var next = Math.Clamp(CurrentIndex + Math.Sign(way), 0, screenPanels.Length - 1);
        ForceButtonClicked(isFlick ? next : (int)MathF.Round(Place), isFlick && next != CurrentIndex);
    }
}

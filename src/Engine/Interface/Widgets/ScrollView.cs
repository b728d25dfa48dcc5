namespace Engine.Interface;

/// <summary>
/// Moves its content by finger, flick and wheel. Beyond the ends the content resists, and springs back when let go.
/// </summary>
public sealed class ScrollView : BoxPart, IDragHandler, IWheelHandler
{
    /// <summary>Units of the canvas for a notch of the wheel.</summary>
    const float WheelStep = 120;

    /// <summary>How much of its speed the content keeps in a second.</summary>
    const float Glide = 0.135f;

    /// <summary>How hard the ends pull the content back, per second.</summary>
    const float Spring = 14;

    Vector2 speed, begun;
    bool dragging, isPulled;

    public required Box Content { get; set; }

    public bool IsVertical { get; set; } = true;
    public bool IsHorizontal { get; set; }
    public bool HasInertia { get; set; } = true;

    /// <summary>Lets the content go beyond its ends for a moment.</summary>
    public bool IsElastic { get; set; } = true;

    /// <summary>
    /// Where the view stands in its content: x from 0, at the left end, to 1; y from 0, at the bottom, to 1. It isn't
    /// clamped: beyond the ends the view springs back.
    /// </summary>
    public Vector2 Position
    {
        get => new(Scrolled.X / Range.X, 1 - Scrolled.Y / Range.Y);
        set
        {
            speed = default;
            Scrolled = new(value.X * Range.X, (1 - value.Y) * Range.Y);
        }
    }

    public float VerticalPosition
    {
        get => Position.Y;
        set => Position = Position with { Y = value };
    }

    public float HorizontalPosition
    {
        get => Position.X;
        set => Position = Position with { X = value };
    }

    /// <summary>How far the content can move: one unit at least, so that a position always says something.</summary>
    Vector2 Range => Vector2.Max(Content.Size - Box.Size, Vector2.One);

    /// <summary>How far the view has come from the content's upper left corner.</summary>
    Vector2 Scrolled
    {
        get
        {
            var (view, inner, at) = (Box.Area, Content.Area, Content.Self.LocalPosition);
            return new(view.X - inner.X - at.X, at.Y + inner.Max.Y - view.Max.Y);
        }
        set
        {
            var way = value - Scrolled;
            Content.AnchoredPosition += new Vector2(-way.X, way.Y);
        }
    }

    /// <summary>How far the view is beyond the ends of the content.</summary>
    Vector2 Beyond(Vector2 scrolled) =>
        scrolled - Vector2.Clamp(scrolled, default, Vector2.Max(Content.Size - Box.Size, default));

    public bool Wants(Vector2 direction) => Math.Abs(direction.X) > Math.Abs(direction.Y) ? IsHorizontal : IsVertical;

    public void OnGrab(Pointer pointer) => speed = default;

    public void OnBeginDrag(Pointer pointer)
    {
        dragging = true;
        begun = Scrolled;
    }

    public void OnDrag(Pointer pointer)
    {
        if (!dragging) return;
        var way = Allowed(pointer.DragWay(Box));
        var before = Scrolled;
        var wanted = begun + new Vector2(-way.X, way.Y);
        var beyond = Allowed(Beyond(wanted));
        Scrolled = wanted - beyond + (IsElastic ? Resist(beyond) : default);
        var now = (Scrolled - before) / Math.Max(World.Time.RealDelta, 1e-3f);
        speed = Vector2.Lerp(speed, now, 0.5f);
        isPulled = true;
    }

    public void OnEndDrag(Pointer pointer)
    {
        dragging = false;
        if (!HasInertia) speed = default;
    }

    /// <summary>Ends a drag cleanly when the view goes away under the finger.</summary>
    protected override void OnDisabled()
    {
        dragging = false;
        speed = default;
    }

    public void OnWheel(Pointer pointer, float notches)
    {
        var way = IsVertical ? new Vector2(0, -notches) : new Vector2(-notches, 0);
        var wanted = Scrolled + way * WheelStep;
        speed = default;
        Scrolled = wanted - Allowed(Beyond(wanted));
    }

    Vector2 Allowed(Vector2 way) => new(IsHorizontal ? way.X : 0, IsVertical ? way.Y : 0);

    /// <summary>The further beyond the end, the less the content follows.</summary>
    Vector2 Resist(Vector2 beyond)
    {
        var room = Vector2.Max(Box.Size, Vector2.One);
        return beyond * room / (room + Vector2.Abs(beyond) * 1.8f) * 0.55f;
    }

    protected override void OnLateUpdate()
    {
        if (dragging)
        {
            if (!isPulled) speed *= 0.5f; // who holds still before he lets go wants to stay there
            isPulled = false;
            return;
        }
        var scrolled = Scrolled;
        var beyond = Allowed(Beyond(scrolled));
        if (speed == default && beyond == default) return;
        var time = World.Time.RealDelta;
        for (var axis = 0; axis < 2; axis++)
        {
            if (beyond[axis] == 0)
            {
                scrolled[axis] += speed[axis] * time;
                speed[axis] = Math.Abs(speed[axis]) < 8 ? 0 : speed[axis] * MathF.Pow(Glide, time);
                continue;
            }
            // A critically damped spring, solved exactly: it never swings, however long the frame.
            var pull = (speed[axis] + Spring * beyond[axis]) * time;
            var rest = MathF.Exp(-Spring * time);
            var next = IsElastic ? (beyond[axis] + pull) * rest : 0;
            speed[axis] = IsElastic ? (speed[axis] - Spring * pull) * rest : 0;
            if (Math.Abs(next) < 0.002f && Math.Abs(speed[axis]) < 8) (next, speed[axis]) = (0, 0);
            scrolled[axis] += next - beyond[axis];
        }
        Scrolled = scrolled;
    }
}

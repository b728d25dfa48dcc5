namespace Engine.Interface;

public enum CanvasScale
{
    /// <summary>1080 units are as wide as the screen.</summary>
    WithScreen,
    /// <summary>A unit is <see cref="Canvas.ScaleFactor"/> pixels.</summary>
    ConstantPixels,
}

/// <summary>
/// The sheet that interface elements are on. Its lower left corner is the world's origin, so positions in the world are
/// canvas units. Disabled, it neither shows nor catches anything. A canvas inside another lifts its part of the tree to
/// an order of its own.
/// </summary>
public sealed class Canvas : BoxPart
{
    /// <summary>The width that screens are designed for.</summary>
    public const float DesignWidth = 1080;

    Vector2 units;

    /// <summary>
    /// A board that stands in the 3D scene, as large as its box says, in place of a sheet over the whole screen. It is
    /// only looked at.
    /// </summary>
    public bool IsBoard { get; init; }

    public CanvasScale Scale { get; set; }

    /// <summary>Pixels that a unit takes.</summary>
    public float ScaleFactor
    {
        get => Scale == CanvasScale.WithScreen ? World.Slot<Screen>().Size.X / DesignWidth : field;
        set;
    } = 1;

    /// <summary>Canvases with higher numbers lie in front; among equals, the later one.</summary>
    public int Order
    {
        get;
        set
        {
            field = value;
            if (IsActive) World.Slot<Canvases>().Sort();
        }
    }

    internal override void AttachTo(SceneObject owner)
    {
        base.AttachTo(owner);
        Box.canvas = this;
    }

    protected override void OnCreated() => Resize();

    protected override void OnEnabled()
    {
        Resize();
        World.Slot<Canvases>().Add(this);
    }

    protected override void OnDisabled() => World.Slot<Canvases>().Remove(this);

    /// <summary>Follows the size of the screen.</summary>
    internal void Resize()
    {
        if (IsBoard || Box.Parent is not null) return;
        var wanted = World.Slot<Screen>().Size / ScaleFactor;
        if (wanted == units) return;
        units = wanted;
        Box.Size = wanted;
        Box.AnchoredPosition = wanted * Box.Pivot;
    }

    /// <summary>
    /// From the canvas's own coordinates to the pixels that it is drawn in, whose y points down: those of the screen,
    /// or for a board in the world its units, counted from the upper left corner.
    /// </summary>
    internal Matrix3x2 ToPixels
    {
        get
        {
            var area = Box.CurrentArea;
            var factor = IsBoard ? 1 : ScaleFactor;
            return new(factor, 0, 0, -factor, -area.X * factor, area.Max.Y * factor);
        }
    }

    /// <summary>From a board's pixels to the 3D scene.</summary>
    public Matrix4x4 BoardToWorld
    {
        get
        {
            var area = Box.CurrentArea;
            return Matrix4x4.CreateScale(1, -1, 1) * Matrix4x4.CreateTranslation(area.X, area.Max.Y, 0) * Self.Matrix;
        }
    }

    internal void Draw(DrawList list) => Box.Draw(list, Box.ToPixels, Box.AlphaAround);

    /// <summary>The frontmost element that catches input at a point of the screen, in pixels.</summary>
    public Graphic? Hit(Vector2 point)
    {
        if (!IsActive || IsBoard) return null;
        var screen = World.Slot<Screen>().Size;
        return Box.Hit(point with { Y = screen.Y - point.Y }, Box.ToPixels, Box.IsOpenAround);
    }
}

namespace Engine.Interface;

/// <summary>Along which axes a box takes the size of what it holds.</summary>
[Flags]
public enum Fit { None = 0, Width = 1, Height = 2, Both = 3 }

/// <summary>
/// How a box and its content settle on a size. What has changed is laid out right before the next frame is drawn, or as
/// soon as somebody reads a size; what has not changed costs nothing.
/// </summary>
public sealed partial class Box
{
    // The other components that belong to the box, entered by themselves.
    internal LayoutGroup? layout;
    internal Graphic? graphic;
    internal CanvasGroup? group;
    internal Mask? mask;
    internal AspectFitter? aspect;
    internal Canvas? canvas;
    bool queued;

    /// <summary>Takes the size of its text, its picture or its arranged children.</summary>
    public Fit Fits
    {
        get;
        set
        {
            field = value;
            ContentChanged();
        }
    }

    /// <summary>Bounds for a size that is fitted to content, and what remains when a row has too little room.</summary>
    public Vector2 MinSize
    {
        get;
        set
        {
            field = value;
            ContentChanged();
        }
    }

    public Vector2 MaxSize
    {
        get;
        set
        {
            field = value;
            ContentChanged();
        }
    } = new(float.PositiveInfinity);

    /// <summary>The element's share of the room that is left over in its row or column.</summary>
    public float Grow
    {
        get;
        set
        {
            field = value;
            Parent?.ContentChanged();
        }
    }

    /// <summary>Keeps its own place among arranged siblings.</summary>
    public bool IgnoresLayout
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Parent?.ContentChanged();
        }
    }

    /// <summary>Lays the box and everything below it out now.</summary>
    public void Rebuild()
    {
        foreach (var child in Self.Children)
            if (child is { Active: true, Placement: Box box }) box.Rebuild();
        LayOut();
    }

    /// <summary>Tells that the box may need another size, or its children other places.</summary>
    internal void ContentChanged()
    {
        if (!IsPlaced) return; // still being described
        var top = this;
        while (top.Fits != Fit.None && top.Parent is { layout: not null } parent) top = parent;
        top.Enqueue();
    }

    void Enqueue()
    {
        if (queued || !IsActive) return;
        queued = true;
        World.Slot<LayoutQueue>().Add(this);
    }

    protected override void OnEnabled()
    {
        if (Fits != Fit.None) ContentChanged();
    }

    protected override void OnDisabled() => queued = false;

    internal void Settle()
    {
        if (IsActive) World.Slot<LayoutQueue>().Settle();
    }

    internal void SettleNow()
    {
        if (queued) LayOut();
    }

    void LayOut()
    {
        for (var axis = 0; axis < 2; axis++)
        {
            Measure(axis);
            Place(axis);
        }
    }

    /// <summary>From the leaves up: everything that fits its content takes its size.</summary>
    void Measure(int axis)
    {
        if (layout is not null)
            foreach (var box in layout.Items)
                if (box.queued || box.Fits != Fit.None) box.Measure(axis);
        if (!FitsOn(axis)) return;
        var content = layout is { } arranged ? arranged.ContentSize(axis) : graphic?.ContentSize(axis) ?? 0;
        SetSize(axis, Math.Clamp(content, MinSize[axis], Math.Max(MinSize[axis], MaxSize[axis])));
    }

    /// <summary>From the root down: rows and columns arrange their children, which may resize them.</summary>
    void Place(int axis)
    {
        if (layout is not null)
        {
            layout.Place(axis);
            foreach (var box in layout.Items)
                if (box.queued || box.Fits != Fit.None) box.Place(axis);
        }
        if (axis == 1) queued = false;
    }

    internal bool FitsOn(int axis) => ((int)Fits >> axis & 1) != 0;

    /// <summary>Sets the size along an axis on behalf of a layout, which knows about it.</summary>
    internal void SetSize(int axis, float value)
    {
        if (Math.Abs(CurrentSize[axis] - value) < 1e-3f) return;
        excess[axis] = value - Span[axis];
        Self.PoseChanged();
        SizeChanged();
    }

    /// <summary>Puts the box at a distance from the parent's left or upper edge.</summary>
    internal void Dock(int axis, float distance)
    {
        var length = CurrentSize[axis];
        var edge = axis == 0 ? 0f : 1f;
        var place = axis == 0 ? distance + length * pivot.X : -distance - length * (1 - pivot.Y);
        var isThere = anchorMin[axis] == edge && anchorMax[axis] == edge;
        if (isThere && Math.Abs(anchoredPosition[axis] - place) < 1e-3f) return;
        (anchorMin[axis], anchorMax[axis], anchoredPosition[axis]) = (edge, edge, place);
        excess[axis] = length;
        Self.PoseChanged();
    }
}

/// <summary>The boxes of a world whose content has changed since it was laid out.</summary>
sealed class LayoutQueue
{
    readonly World world = World.Current;
    readonly List<Box> waiting = [];
    readonly Action settle;
    bool settling;

    public LayoutQueue() => settle = SettleAll;

    public void Add(Box box) => waiting.Add(box);

    public void Settle()
    {
        if (waiting.Count > 0 && !settling) world.Run(settle);
    }

    void SettleAll()
    {
        settling = true;
        for (var i = 0; i < waiting.Count; i++) waiting[i].SettleNow(); // some may have others lined up
        waiting.Clear();
        settling = false;
    }
}

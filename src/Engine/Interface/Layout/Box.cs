namespace Engine.Interface;

/// <summary>
/// The rectangle of an interface element. Its corners hang on two anchors, given as shares of the parent's box: apart,
/// they stretch the element with its parent; together, they pin it to a point. Units are those of the canvas, y up.
/// </summary>
public sealed partial class Box : Scenelet, IPlacement
{
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchoredPosition;
    Vector2 excess = new(100), size; // excess: how much larger than the anchors' span
    bool sized;
    float depth;

    /// <summary>The box around this one; none at the root of a canvas.</summary>
    public Box? Parent => IsPlaced ? Self.Parent?.Placement as Box : null;

    /// <summary>The anchor of the lower left corner, from (0, 0) to (1, 1) within the parent.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    /// <summary>The anchor of the upper right corner.</summary>
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    /// <summary>The point, as a share of the box, that its position names and about which it turns and grows.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    /// <summary>Where the pivot is, seen from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Settle();
            return anchoredPosition;
        }
        set
        {
            if (anchoredPosition == value) return;
            anchoredPosition = value;
            if (IsPlaced) Self.PoseChanged();
        }
    }

    /// <summary>From the lower anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - excess * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the upper anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + excess * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        anchoredPosition = Vector2.Lerp(min, max, pivot.X) with { Y = float.Lerp(min.Y, max.Y, pivot.Y) };
        Change(ref excess, max - min, force: true);
    }

    public Vector2 Size
    {
        get
        {
            Settle();
            return CurrentSize;
        }
        set => Change(ref excess, value - Span);
    }

    public float Width
    {
        get => Size.X;
        set => Size = new(value, CurrentSize.Y);
    }

    public float Height
    {
        get => Size.Y;
        set => Size = new(CurrentSize.X, value);
    }

    /// <summary>The rectangle in the element's own coordinates, whose origin is the pivot.</summary>
    public Rect Area
    {
        get
        {
            Settle();
            return CurrentArea;
        }
    }

    internal Rect CurrentArea
    {
        get
        {
            var now = CurrentSize;
            return new(-pivot.X * now.X, -pivot.Y * now.Y, now.X, now.Y);
        }
    }

    /// <summary>The size as it stands, before what has changed is laid out.</summary>
    internal Vector2 CurrentSize
    {
        get
        {
            if (sized) return size;
            size = Span + excess;
            if (aspect is { Enabled: true }) size = aspect.Fit(size, Parent?.CurrentSize ?? size);
            sized = true;
            return size;
        }
    }

    /// <summary>The room between the anchors.</summary>
    Vector2 Span => anchorMin == anchorMax ? default : (anchorMax - anchorMin) * (Parent?.CurrentSize ?? default);

    void Change(ref Vector2 field, Vector2 value, bool force = false)
    {
        if (field == value && !force) return;
        field = value;
        if (!IsPlaced) return; // still being described
        Self.PoseChanged();
        SizeChanged();
        if (Parent is { layout: not null } parent && !IgnoresLayout) parent.ContentChanged();
    }

    /// <summary>Has the box and all that stretch with it measured again when somebody asks.</summary>
    internal void SizeChanged()
    {
        if (!sized) return; // then all below are unmeasured too
        sized = false;
        if (layout is not null) Enqueue();
        foreach (var child in Self.Children)
        {
            if (child.Placement is not Box box) continue;
            child.PoseChanged();
            if (box.anchorMin != box.anchorMax || box.aspect is not null) box.SizeChanged();
        }
    }

    // ---- The object's pose follows the box ----

    internal override void AttachTo(SceneObject owner)
    {
        if (owner.Placement is not null)
            throw new InvalidOperationException($"{owner.Name} has a box already. List it before what it shows.");
        base.AttachTo(owner);
        owner.Placement = this;
    }

    Vector3 IPlacement.LocalPosition
    {
        get
        {
            Settle();
            var position = Origin + anchoredPosition;
            return new(position, depth);
        }
        set
        {
            anchoredPosition = new Vector2(value.X, value.Y) - Origin;
            depth = value.Z;
        }
    }

    /// <summary>The point between the anchors that the position counts from, seen from the parent's pivot.</summary>
    internal Vector2 Origin => Parent is { } parent
        ? (anchorMin + (anchorMax - anchorMin) * pivot - parent.pivot) * parent.CurrentSize
        : default;

    void IPlacement.OnParentChanged()
    {
        SizeChanged();
        if (canvas is null && Self.Parent is { Placement: null } plain) plain.Stretch();
    }

    void IPlacement.OnChildrenChanged()
    {
        if (layout is not null) ContentChanged();
    }
}

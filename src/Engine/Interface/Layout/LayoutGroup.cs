namespace Engine.Interface;

/// <summary>Distances from the edges of a box inwards.</summary>
public readonly record struct Margins(float Left, float Top, float Right, float Bottom)
{
    public Margins(float all) : this(all, all, all, all) { }
    public Margins(float sides, float ends) : this(sides, ends, sides, ends) { }

    public static implicit operator Margins(float all) => new(all);

    internal float Before(int axis) => axis == 0 ? Left : Top;
    internal float Total(int axis) => axis == 0 ? Left + Right : Top + Bottom;
}

/// <summary>Arranges the active children of its box, in their order.</summary>
public abstract class LayoutGroup : BoxPart
{
    public Margins Margins
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Where the children gather in room that they don't fill: (0, 1) is the upper left.</summary>
    public Vector2 Align
    {
        get;
        set => Set(ref field, value);
    } = new(0.5f);

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsPlaced) Box.ContentChanged();
    }

    internal override void AttachTo(SceneObject owner)
    {
        base.AttachTo(owner);
        Box.layout = this;
    }

    protected override void OnEnabled() => Box.ContentChanged();

    /// <summary>The size along an axis, 0 or 1, at which everything has the room that it asks for.</summary>
    internal abstract float ContentSize(int axis);

    internal abstract void Place(int axis);

    /// <summary>Where a row of some length begins, from the left or from the top.</summary>
    protected float Start(int axis, float free) => Margins.Before(axis) + free * (axis == 0 ? Align.X : 1 - Align.Y);

    protected float Inner(int axis) => Box.CurrentSize[axis] - Margins.Total(axis);

    internal ItemList Items => new(Self.Children);

    /// <summary>The children that take part.</summary>
    internal readonly struct ItemList(ChildList children)
    {
        public Enumerator GetEnumerator() => new(children.GetEnumerator());

        public int Count
        {
            get
            {
                var count = 0;
                foreach (var _ in this) count++;
                return count;
            }
        }

        internal struct Enumerator(ChildList.Enumerator children)
        {
            ChildList.Enumerator children = children;

            public Box Current { get; private set; } = null!;

            public bool MoveNext()
            {
                while (children.MoveNext())
                {
                    if (children.Current is not { Active: true, Placement: Box { IgnoresLayout: false } box }) continue;
                    Current = box;
                    return true;
                }
                return false;
            }
        }
    }
}

namespace Engine.Interface;

/// <summary>One child after the other: a row from the left, or a column from the top.</summary>
public sealed class LineLayout : LayoutGroup
{
    /// <summary>A column in place of a row.</summary>
    public bool IsVertical
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The gap between neighbours. Less than 0 lets them overlap.</summary>
    public float Spacing
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Makes the children as wide as the column, or as high as the row.</summary>
    public bool Stretches
    {
        get;
        set => Set(ref field, value);
    }

    bool IsMain(int axis) => axis == (IsVertical ? 1 : 0);

    internal override float ContentSize(int axis)
    {
        float sum = 0, largest = 0;
        var count = 0;
        foreach (var box in Items)
        {
            var length = Wanted(box, axis);
            sum += length;
            largest = Math.Max(largest, length);
            count++;
        }
        return Margins.Total(axis) + (IsMain(axis) ? sum + Spacing * Math.Max(0, count - 1) : largest);
    }

    /// <summary>What an item asks for: one that grows starts from its least size.</summary>
    float Wanted(Box box, int axis) => IsMain(axis) && box.Grow > 0 ? box.MinSize[axis] : box.CurrentSize[axis];

    internal override void Place(int axis)
    {
        if (IsMain(axis)) PlaceAlong(axis);
        else PlaceAcross(axis);
    }

    void PlaceAlong(int axis)
    {
        float growth = 0, slack = 0;
        foreach (var box in Items)
        {
            growth += box.Grow;
            if (box.FitsOn(axis)) slack += Math.Max(0, box.CurrentSize[axis] - box.MinSize[axis]);
        }
        var free = Inner(axis) + Margins.Total(axis) - ContentSize(axis);
        var shrink = free < 0 && slack > 0 ? Math.Min(1, -free / slack) : 0;
        var at = Start(axis, growth > 0 && free > 0 || shrink > 0 ? 0 : free);
        foreach (var box in Items)
        {
            var length = Wanted(box, axis);
            if (growth > 0 && free > 0) length += free * box.Grow / growth;
            if (shrink > 0 && box.FitsOn(axis)) length -= shrink * Math.Max(0, length - box.MinSize[axis]);
            box.SetSize(axis, length);
            box.Dock(axis, at);
            at += length + Spacing;
        }
    }

    void PlaceAcross(int axis)
    {
        var inner = Inner(axis);
        foreach (var box in Items)
        {
            if (Stretches || box.FitsOn(axis) && box.CurrentSize[axis] > inner) box.SetSize(axis, inner);
            box.Dock(axis, Start(axis, inner - box.CurrentSize[axis]));
        }
    }
}

namespace Engine.Interface;

/// <summary>Equal cells, filled row by row from the upper left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public Vector2 CellSize
    {
        get;
        set => Set(ref field, value);
    } = new(100);

    public Vector2 Spacing
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Cells in a row; 0 for as many as the width holds.</summary>
    public int Columns
    {
        get;
        set => Set(ref field, value);
    }

    int ColumnsNow => Columns > 0 ? Columns
        : Math.Max(1, (int)((Inner(0) + Spacing.X + 0.01f) / Math.Max(1, CellSize.X + Spacing.X)));

    internal override float ContentSize(int axis)
    {
        var count = Items.Count;
        var columns = axis == 0 && Columns == 0 ? count : ColumnsNow;
        var cells = axis == 0 ? Math.Min(count, columns) : (count + columns - 1) / columns;
        return Margins.Total(axis) + Math.Max(0, cells * (CellSize[axis] + Spacing[axis]) - Spacing[axis]);
    }

    internal override void Place(int axis)
    {
        var columns = ColumnsNow;
        var cells = axis == 0 ? Math.Min(columns, Items.Count) : (Items.Count + columns - 1) / columns;
        var step = CellSize[axis] + Spacing[axis];
        var start = Start(axis, Inner(axis) - (cells * step - Spacing[axis]));
        var index = 0;
        foreach (var box in Items)
        {
            box.SetSize(axis, CellSize[axis]);
            box.Dock(axis, start + step * (axis == 0 ? index % columns : index / columns));
            index++;
        }
    }
}

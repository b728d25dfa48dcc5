namespace Engine;

/// <summary>
/// Finds those of many points of the ground that may be near a place. Filled anew whenever they have moved, which costs
/// little. The grid covers 80 by 80 units about the origin; points outside belong to the outermost cells.
/// </summary>
public sealed class PlaneGrid
{
    const int Columns = 32;
    const float CellSize = 2.5f, Edge = -40;

    readonly int[] starts = new int[Columns * Columns + 1];
    int[] items = [], cells = [];

    static int Column(float value) => (int)Math.Clamp((value - Edge) * (1 / CellSize), 0, Columns - 1);

    /// <summary>Takes points by their x and z; they are known by their place in the row from then on.</summary>
    public void Fill(ReadOnlySpan<Vector2> points)
    {
        if (items.Length < points.Length) (items, cells) = (new int[points.Length * 2], new int[points.Length * 2]);
        Array.Clear(starts);
        for (var i = 0; i < points.Length; i++)
            starts[(cells[i] = Column(points[i].Y) * Columns + Column(points[i].X)) + 1]++;
        for (var cell = 0; cell < Columns * Columns; cell++) starts[cell + 1] += starts[cell];
        for (var i = points.Length - 1; i >= 0; i--) items[--starts[cells[i] + 1]] = i;
        // Each start has moved one cell to the right's place: shift them back.
        Array.Copy(starts, 1, starts, 0, Columns * Columns);
        starts[^1] = points.Length;
    }

    /// <summary>The points in all cells that a square about a place touches, row by row. Some lie beyond the range.</summary>
    public Rows Near(Vector2 place, float range) => new(this, place, range);

    public ref struct Rows(PlaneGrid grid, Vector2 place, float range)
    {
        readonly int left = Column(place.X - range), right = Column(place.X + range), last = Column(place.Y + range);
        int row = Column(place.Y - range) - 1;

        public readonly ReadOnlySpan<int> Current =>
            grid.items.AsSpan(grid.starts[row * Columns + left]..grid.starts[row * Columns + right + 1]);

        public bool MoveNext() => ++row <= last;
        public readonly Rows GetEnumerator() => this;
    }
}

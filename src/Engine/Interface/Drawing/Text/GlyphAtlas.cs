namespace Engine.Interface;

/// <summary>
/// The glyphs that a world has shown lately, one in each cell. The one that was not needed for longest makes room.
/// </summary>
public sealed class GlyphAtlas
{
    public const int Side = GlyphField.Side, Capacity = 512;

    /// <summary>What a point of a cell says: (value - Zero) / StepsPerPoint is the distance inside the outline.</summary>
    public const float Zero = GlyphField.Zero, StepsPerPoint = GlyphField.StepsPerPoint;

    /// <summary>How wide a rim around letters can be, in em.</summary>
    public const float WidestRim = (GlyphField.Reach - 1) / GlyphField.PointsPerEm;

    readonly Cell[] cells = new Cell[Capacity];
    readonly Dictionary<(FontFace, uint), int> places = [];
    readonly List<int> fresh = [];
    int used, age;

    internal struct Cell
    {
        public FontFace Face;
        public uint Glyph;
        public int LastAge;

        /// <summary>The cell's centre, in em from the glyph's origin, and its points for an em.</summary>
        public Vector2 Center;
        public float Scale;
        public byte[]? Field;
    }

    internal ref readonly Cell this[int cell] => ref cells[cell];

    /// <summary>The cell with a glyph; -1 when all are in use. The place where it was last time is the first guess.</summary>
    internal int Find(FontFace face, uint glyph, int guess)
    {
        if (cells[guess].Face != face || cells[guess].Glyph != glyph)
            if (!places.TryGetValue((face, glyph), out guess)) guess = Add(face, glyph);
        if (guess >= 0) cells[guess].LastAge = age;
        return guess;
    }

    int Add(FontFace face, uint glyph)
    {
        var cell = used < Capacity ? used++ : Oldest();
        if (cell < 0) return -1;
        if (cells[cell].Face is { } old) places.Remove((old, cells[cell].Glyph));
        var ink = face.Ink(glyph);
        cells[cell] = new Cell { Face = face, Glyph = glyph, Center = ink.Center, Scale = GlyphField.Scale(ink) };
        places[(face, glyph)] = cell;
        fresh.Add(cell);
        return cell;
    }

    int Oldest()
    {
        var oldest = 0;
        for (var i = 1; i < Capacity; i++)
            if (cells[i].LastAge < cells[oldest].LastAge) oldest = i;
        return cells[oldest].LastAge < age - 1 ? oldest : -1;
    }

    /// <summary>Hands each new cell's points, the lowest row first, to the window before it draws.</summary>
    public void Deliver(Action<int, byte[]> receive)
    {
        age++;
        if (fresh.Count == 0) return;
        Parallel.ForEach(fresh, cell =>
        {
            ref var c = ref cells[cell];
            GlyphField.Draw(c.Face, c.Glyph, c.Center, c.Scale, c.Field = new byte[Side * Side]);
        });
        foreach (var cell in fresh)
        {
            if (cells[cell].Field is { } field) receive(cell, field);
            cells[cell].Field = null;
        }
        fresh.Clear();
    }
}

namespace Engine;

/// <summary>Smooth chance: the same place always has the same value, and near places have near ones.</summary>
public static class Noise
{
    /// <summary>From -1 to 1, with one swing or so for each unit of x. Each row is a noise of its own.</summary>
    public static float At(float x, int row)
    {
        var cell = MathF.Floor(x);
        var t = x - cell;
        var (a, b) = (Hash((int)cell, row), Hash((int)cell + 1, row));
        return a + (b - a) * t * t * (3 - 2 * t);
    }

    /// <summary>From 0 to 1, on a plane.</summary>
    public static float At(float x, float y, int row = 0)
    {
        var (i, j) = (MathF.Floor(x), MathF.Floor(y));
        var (s, t) = (x - i, y - j);
        (s, t) = (s * s * (3 - 2 * s), t * t * (3 - 2 * t));
        var (column, line) = ((int)i, (int)j * 7919 + row);
        var low = float.Lerp(Hash(column, line), Hash(column + 1, line), s);
        var high = float.Lerp(Hash(column, line + 7919), Hash(column + 1, line + 7919), s);
        return (float.Lerp(low, high, t) + 1) / 2;
    }

    static float Hash(int x, int row)
    {
        var h = (uint)x * 374761393u + (uint)row * 668265263u;
        h = (h ^ h >> 13) * 1274126177u;
        return (h ^ h >> 16) / (float)uint.MaxValue * 2 - 1;
    }
}

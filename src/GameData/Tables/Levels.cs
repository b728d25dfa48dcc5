namespace GameData;

/// <summary>How numbers change from level to level: a tenth more for each.</summary>
public static class Levels
{
    public const int Highest = 14;

    public static float At(float first, int level) => MathF.Round(first * MathF.Pow(1.1f, level - 1));

    /// <summary>The values of all levels, one after the other; none for nothing.</summary>
    public static List<float> Grow(params ReadOnlySpan<float> first)
    {
        var all = new List<float>();
        if (first is [] or [0]) return all;
        for (var level = 1; level <= Highest; level++)
            foreach (var value in first) all.Add(At(value, level));
        return all;
    }

    public static List<float> Keep(float value) => value == 0 ? [] : [.. Enumerable.Repeat(value, Highest)];
}

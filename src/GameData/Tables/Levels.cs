namespace GameData;

/// <summary>How numbers change from level to level.</summary>
public static class Levels
{
    public const int Highest = 14;

    /// <summary>
    /// What each level adds to the numbers of the first. It is little because health, damage and towers all grow: with a
    /// tenth, one level more decided seven of eight matches, and no skill made up for two.
    /// </summary>
    const float Growth = 0.025f;

    public static float At(float first, int level) => MathF.Round(first * (1 + Growth * (level - 1)));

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

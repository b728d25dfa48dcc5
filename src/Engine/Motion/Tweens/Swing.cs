namespace Engine;

/// <summary>How far off its place a thing is at a share of the time, when it hops, was punched or is shaken.</summary>
static class Swing
{
    /// <summary>So many hops, each from 0 to 1 and back.</summary>
    public static float Hop(float t, int hops)
    {
        var hop = t * hops % 1;
        return 4 * hop * (1 - hop);
    }

    /// <summary>
    /// Out to 1, then back and forth with less and less strength; how far beyond its place is a matter of spring.
    /// </summary>
    public static float Punch(float t, int swings, float spring)
    {
        var swing = MathF.Sin(t * swings * MathF.PI) * (1 - t) / (1 - 0.5f / swings);
        return swing < 0 ? swing * spring : swing;
    }

    /// <summary>
    /// From one corner around its place to another; at random they come closer, alike for the same seed.
    /// </summary>
    public static Vector4 Shake(float t, int jerks, float randomness, int seed)
    {
        var at = t * jerks;
        var index = (int)at;
        var share = at - index;
        share *= share * (3 - 2 * share);
        return Vector4.Lerp(Corner(index, jerks, randomness, seed), Corner(index + 1, jerks, randomness, seed), share);
    }

    static Vector4 Corner(int index, int jerks, float randomness, int seed)
    {
        if (index <= 0 || index >= jerks) return default;
        var hash = (uint)(seed * 73 + index) * 0x9E3779B9;
        hash = (hash ^ hash >> 15) * 0x85EBCA6B;
        hash ^= hash >> 13;
        float Reach(int axis) => 1 - randomness * (hash >> axis * 8 & 255) / 255f;
        return new(Side(index) * Reach(0), Side(index / 2) * Reach(1), Side((index + 1) / 2) * Reach(2), 0);
    }

    static float Side(int index) => index % 2 == 0 ? -1 : 1;
}

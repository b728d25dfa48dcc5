namespace Engine;

/// <summary>
/// A point of a curve. The way to it from the key before follows its ease; without one it flows smoothly.
/// </summary>
public readonly record struct Key(float Time, float Value, Ease? Ease = null)
{
    public static implicit operator Key((float Time, float Value) key) => new(key.Time, key.Value);
    public static implicit operator Key((float Time, float Value, Ease Ease) key) => new(key.Time, key.Value, key.Ease);
}

/// <summary>
/// A value over time, through keys in the order of their time: <c>new Curve((0, 0), (0.2f, 1), (1, 0))</c>. It never
/// swings beyond its keys by itself, and holds its first and last value outside them.
/// </summary>
public sealed class Curve
{
    readonly Key[] keys;
    readonly float[] slopes;

    public Curve(params ReadOnlySpan<Key> keys)
    {
        if (keys.Length == 0) throw new ArgumentException("A curve needs a key.");
        for (var i = 1; i < keys.Length; i++)
            if (keys[i].Time < keys[i - 1].Time) throw new ArgumentException("The keys of a curve follow their time.");
        this.keys = keys.ToArray();
        slopes = new float[keys.Length];
        for (var i = 1; i < keys.Length - 1; i++) slopes[i] = Flow(Slope(i), Slope(i + 1));
    }

    public ReadOnlySpan<Key> Keys => keys;

    /// <summary>The time of the last key.</summary>
    public float Length => keys[^1].Time;

    public float At(float time)
    {
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        var (low, high) = (0, keys.Length - 1);
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (keys[middle].Time <= time) low = middle;
            else high = middle;
        }

        ref readonly var from = ref keys[low];
        ref readonly var to = ref keys[high];
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        if (to.Ease is { } ease) return from.Value + (to.Value - from.Value) * ease.At(t);
        var left = 1 - t;
        return left * left * ((1 + 2 * t) * from.Value + t * span * slopes[low])
            + t * t * ((1 + 2 * left) * to.Value - left * span * slopes[high]);
    }

    float Slope(int to)
    {
        var span = keys[to].Time - keys[to - 1].Time;
        return span > 0 ? (keys[to].Value - keys[to - 1].Value) / span : 0;
    }

    /// <summary>The harmonic mean keeps a smooth curve between its keys; at a turning point it lies flat.</summary>
    static float Flow(float before, float after) => before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

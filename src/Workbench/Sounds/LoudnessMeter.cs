using Engine.Sound;

namespace Workbench.Sounds;

/// <summary>
/// Measures sound as broadcasters do (ITU-R BS.1770): in LUFS, weighted as ears hear, with silence left out.
/// </summary>
static class LoudnessMeter
{
    readonly record struct Filter(double B0, double B1, double B2, double A1, double A2);

    // At 48 kHz: what the head adds to the heights, then what nobody hears in the depths.
    static readonly Filter head = new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
    static readonly Filter depth = new(1, -2, 1, -1.99004745483398, 0.99007225036621);

    const int Step = Mixer.Rate / 10;

    public static (double Loudness, double Peak) Measure(AudioClip clip)
    {
        var powers = Powers(clip);
        var blocks = new List<double>();
        for (var i = 0; i + 4 <= powers.Count; i++) blocks.Add(powers.GetRange(i, 4).Average());
        if (blocks.Count == 0) blocks = powers;
        var heard = blocks.FindAll(static power => ToDecibels(power) > -70);
        if (heard.Count == 0) return (double.NegativeInfinity, Peak(clip.AsSpan()));
        var gate = ToDecibels(heard.Average()) - 10;
        return (ToDecibels(heard.Where(power => ToDecibels(power) > gate).Average()), Peak(clip.AsSpan()));
    }

    /// <summary>The loudness of each second.</summary>
    public static IEnumerable<double> Seconds(AudioClip clip) =>
        Powers(clip).Chunk(10).Select(static second => ToDecibels(second.Average()));

    static double ToDecibels(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    static double Peak(ReadOnlySpan<short> wave)
    {
        var peak = 1;
        foreach (var sample in wave) peak = Math.Max(peak, Math.Abs((int)sample));
        return 20 * Math.Log10(peak / 32768.0);
    }

    /// <summary>The weighted power of each tenth of a second, over all channels.</summary>
    static List<double> Powers(AudioClip clip)
    {
        var count = Math.Max(1, clip.Frames / (Step * clip.Rate / Mixer.Rate));
        var powers = new double[count];
        for (var channel = 0; channel < clip.Channels; channel++)
        {
            var (first, second) = (default(State), default(State));
            var length = clip.Frames / count;
            for (var i = 0; i < length * count; i++)
            {
                var sample = clip.AsSpan()[i * clip.Channels + channel] / 32768.0;
                var heard = second.Pass(depth, first.Pass(head, sample));
                powers[i / length] += heard * heard / length * (clip.Channels == 1 ? 2 : 1); // one goes to both ears
            }
        }
        return [.. powers];
    }

    struct State
    {
        double x1, x2, y1, y2;

        public double Pass(in Filter filter, double x)
        {
            var y = filter.B0 * x + filter.B1 * x1 + filter.B2 * x2 - filter.A1 * y1 - filter.A2 * y2;
            (x2, x1, y2, y1) = (x1, x, y1, y);
            return y;
        }
    }
}

namespace Engine;

/// <summary>
/// How a motion spreads over its time: from progress in time to progress in value, both from 0 to 1. Any function is
/// an ease: <c>new Ease(curve.At)</c>.
/// </summary>
public sealed class Ease(Func<float, float> shape)
{
    public static readonly Ease Linear = new(static t => t);
    public static readonly Ease InSine = In(Sine), OutSine = Out(Sine), InOutSine = InOut(Sine);
    public static readonly Ease InQuad = In(Quad), OutQuad = Out(Quad), InOutQuad = InOut(Quad);
    public static readonly Ease InCubic = In(Cubic), OutCubic = Out(Cubic), InOutCubic = InOut(Cubic);
    public static readonly Ease InQuart = In(Quart), OutQuart = Out(Quart), InOutQuart = InOut(Quart);
    public static readonly Ease InQuint = In(Quint), OutQuint = Out(Quint), InOutQuint = InOut(Quint);
    public static readonly Ease InExpo = In(Expo), OutExpo = Out(Expo), InOutExpo = InOut(Expo);
    public static readonly Ease InCirc = In(Circ), OutCirc = Out(Circ), InOutCirc = InOut(Circ);
    public static readonly Ease InBack = In(Back), OutBack = Out(Back), InOutBack = InOut(Back);
    public static readonly Ease InElastic = In(Elastic), OutElastic = Out(Elastic), InOutElastic = InOut(Elastic);
    public static readonly Ease InBounce = In(Bounce), OutBounce = Out(Bounce), InOutBounce = InOut(Bounce);

    /// <summary>
    /// There, back and there again, five ways in all; "in" grows stronger on the way, "out" calms down.
    /// </summary>
    public static readonly Ease Flash = In(Blink), InFlash = In(GrowingBlink), OutFlash = Out(GrowingBlink),
        InOutFlash = InOut(GrowingBlink);

    public float At(float t) => shape(t);

    // A family is one function that starts gently and hurries to its end; the other two members mirror it.
    static Ease In(Func<float, float> f) => new(f);
    static Ease Out(Func<float, float> f) => new(t => 1 - f(1 - t));
    static Ease InOut(Func<float, float> f) => new(t => t < 0.5f ? f(2 * t) / 2 : 1 - f(2 - 2 * t) / 2);

    static float Sine(float t) => t >= 1 ? 1 : 1 - MathF.Cos(t * MathF.PI / 2);
    static float Quad(float t) => t * t;
    static float Cubic(float t) => t * t * t;
    static float Quart(float t) => t * t * t * t;
    static float Quint(float t) => t * t * t * t * t;
    static float Expo(float t) => (MathF.Pow(2, 10 * t) - 1) / 1023;
    static float Circ(float t) => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t));
    static float Back(float t) => t * t * (2.70158f * t - 1.70158f); // draws back by a tenth
    static float Elastic(float t) => Expo(t) * MathF.Cos((1 - t) * MathF.Tau / 0.3f);

    static float Bounce(float t)
    {
        // Seen backwards, a ball falls once and bounces three times, each time half as long and a quarter as high.
        var (left, width, height) = (1 - t, 4 / 11f, 1f);
        var centre = 0f;
        while (left > centre + width && width > 0.05f)
        {
            centre += width * 1.5f;
            width /= 2;
            height /= 4;
        }
        var off = (left - centre) / width;
        return height * (1 - off * off);
    }

    static float Blink(float t) => 1 - MathF.Abs(1 - 5 * t % 2);
    static float GrowingBlink(float t) => t * Blink(t);
}

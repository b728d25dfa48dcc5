using Engine.Interface;

namespace GameCore.UI;

/// <summary>Light that breaks out from behind something, in beams of unlike length that wander.</summary>
sealed class LightBeams : Graphic
{
    static readonly Form beam = new(new(0.42f, 0), new(0, 1), new(1, 1), new(0.58f, 0));

    public LightBeams() => CatchesInput = false;

    public int Count { get; set; } = 9;

    protected override void Draw(DrawList list, Rect area)
    {
        var (place, time) = (list.Transform, (float)World.Time.RealNow);
        for (var i = 0; i < Count; i++)
        {
            var sway = MathF.Sin(time * (0.9f + i * 0.37f % 0.8f) + i * 2.1f);
            var length = area.Height / 2 * (0.72f + 0.28f * MathF.Sin(time * 2.3f + i * 1.7f));
            var width = 90 + 60 * (i * 0.618f % 1);
            list.Transform = Matrix3x2.CreateRotation(MathF.Tau * i / Count + sway * 0.12f) * Matrix3x2.CreateTranslation(area.Center) * place;
            list.Shape(new(-width / 2, 0, width, length), new(Color with { A = 0 }, Color.Fade(0.55f), 0) { Form = beam });
        }
        list.Transform = place;
    }
}

/*
 * Draws a burst purely from the real time that has passed since Play stamped the clock, so nothing
 * is kept per spark and another Play starts it afresh from the centre.
 */
using Engine.Interface;

namespace Game.Look;

/// <summary>Sparks that fly apart once, from behind something that has just landed.</summary>
public sealed class Sparks : Graphic
{
    const int Count = 14;
    const float Seconds = 0.7f;

    /// <summary>
    /// Minus infinity makes the age infinite, so nothing is drawn before the first Play.
    /// </summary>
    double startedAt = double.NegativeInfinity;

    public Sparks() => (CatchesInput, Color) = (false, Palette.SunText);

    public void Play() => startedAt = World.Time.RealNow;

    protected override void Draw(DrawList list, Rect area)
    {
        var age = (float)((World.Time.RealNow - startedAt) / Seconds);
        if (age >= 1) return;
        var (place, reach) = (list.Transform, area.Width / 2);
        // Fast at first, then slowing: at age 0.5 the way is already 1 - 0.125 = 0.875.
        var way = 1 - (1 - age) * (1 - age) * (1 - age);
        list.Arc(area.Center, reach * way, reach * 0.16f * (1 - age), 0, 1, Color.White.Fade(0.7f * (1 - age)));
        for (var i = 0; i < Count; i++)
        {
            var far = reach * way * (i % 2 == 0 ? 1.15f : 0.8f);
            var size = reach * (i % 2 == 0 ? 0.2f : 0.13f) * (1 - age * age) * Math.Min(1, age * 7);
            // Applied from left to right: out from the origin, turned, moved to the centre, then
            // the list's own transform.
            list.Transform = Matrix3x2.CreateTranslation(0, far)
                * Matrix3x2.CreateRotation(MathF.Tau * i / Count + age * 0.4f)
                * Matrix3x2.CreateTranslation(area.Center) * place;
            list.Shape(new(-size / 2, -size, size, 2 * size),
                new(i % 3 == 0 ? Color.White : Color, 2) { Form = Looks.Diamond });
        }
        list.Transform = place;
    }
}

using Engine.Interface;

namespace Game.Look;

/// <summary>Streaks of light that fall slowly through a sky.</summary>
public sealed class FallingLight : Graphic
{
    const int Streaks = 11;
    const float Width = 12, Tilt = 18 * MathF.PI / 180;
    static readonly Vector2 way = new(-MathF.Sin(Tilt), -MathF.Cos(Tilt));

    public FallingLight() => CatchesInput = false;

    protected override void Draw(DrawList list, Rect area)
    {
        var (place, time) = (list.Transform, World.Time.RealNow);
        for (var i = 0; i < Streaks; i++)
        {
            var (length, strength) = (180 + 260 * Chance(i, 1), 0.1f + 0.2f * Chance(i, 2));
            var fall = (float)((Chance(i, 3) + time * (0.02 + 0.04 * Chance(i, 4))) % 1);
            var start = new Vector2(area.X + area.Width * (0.1f + 1.2f * (i + Chance(i, 5)) / Streaks), area.Max.Y);
            var head = start + way * (fall * (area.Height + 2 * length) / MathF.Cos(Tilt) - length);
            list.Transform = Matrix3x2.CreateRotation(-Tilt) * Matrix3x2.CreateTranslation(head) * place;
            list.Shape(new(-Width / 2, 0, Width, length),
                new(Color.White.Fade(0), Color.White.Fade(strength), Width / 2));
        }
        list.Transform = place;
    }

    /// <summary>A fixed number from 0 to 1 for each property of each streak.</summary>
    static float Chance(int streak, int property) =>
        (float)(Math.Abs(Math.Sin(streak * 12.9898 + property * 78.233)) * 43758.5453 % 1);
}

/// <summary>Rays around something that shines. They turn slowly.</summary>
public sealed class TurningRays(ShapeLook look) : Graphic
{
    protected override void Draw(DrawList list, Rect area) =>
        list.Shape(area, look with { RayTurn = (float)(World.Time.RealNow / 60 % 1) });
}

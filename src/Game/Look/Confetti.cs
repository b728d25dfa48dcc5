using Engine.Interface;

namespace Game.Look;

/// <summary>Paper that falls and tumbles, for the winner.</summary>
public sealed class Confetti : Graphic
{
    const int Pieces = 46;

    static readonly Color[] colors = ["#FFE14A", "#FF7FAE", "#7FF0C8", "#8FC6FF", "#FF9A3C", "#FFFFFF"];

    public Confetti() => CatchesInput = false;

    protected override void Draw(DrawList list, Rect area)
    {
        var (place, time) = (list.Transform, (float)World.Time.RealNow);
        for (var i = 0; i < Pieces; i++)
        {
            var (speed, phase) = (0.07f + 0.08f * Chance(i, 1), Chance(i, 2));
            var fall = (phase + time * speed) % 1;
            var sway = MathF.Sin(time * (1 + Chance(i, 3)) + i) * 26;
            var (x, y) = (area.X + area.Width * Chance(i, 4) + sway, area.Max.Y + 40 - fall * (area.Height + 80));
            var size = new Vector2(14 + 12 * Chance(i, 5), 12 + 8 * Chance(i, 6));
            size.Y *= 0.25f + 0.75f * MathF.Abs(MathF.Cos(time * (2 + 3 * Chance(i, 7)) + i)); // seen from all sides
            var turn = time * (Chance(i, 8) - 0.5f) * 3 + i;
            list.Transform = Matrix3x2.CreateRotation(turn) * Matrix3x2.CreateTranslation(x, y) * place;
            list.Shape(new(-size.X / 2, -size.Y / 2, size.X, size.Y), new(colors[i % colors.Length], 4));
        }
        list.Transform = place;
    }

    static float Chance(int piece, int property) =>
        (float)(Math.Abs(Math.Sin(piece * 12.9898 + property * 78.233)) * 43758.5453 % 1);
}

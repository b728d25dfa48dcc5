using Engine.Interface;

namespace GameCore.UI;

/// <summary>Clouds that the trophy road climbs through. Each height has its own.</summary>
sealed class Clouds : Graphic
{
    const float Every = 330;

    static readonly ShapeLook[] looks = [new("#9CC6FA", 300), new("#C4E0FF", 300), new(Color.White, 300)];

    public Clouds() => CatchesInput = false;

    protected override void Draw(DrawList list, Rect area)
    {
        for (var i = 0; i * Every < area.Height; i++)
        {
            // They come from both sides in turn; the lower, the whiter.
            var width = 360 + 37 * (i * 5 % 4);
            var x = i % 2 == 0 ? area.X - 90 + 23 * (i % 3) : area.Max.X - width + 110 - 31 * (i % 3);
            var (y, look) = (area.Max.Y - 260 - i * Every, looks[(i * 2 + i / 3) % looks.Length]);
            list.Shape(new(x, y, width, width * 0.2f), look);
            list.Shape(new(x + width * 0.18f, y + width * 0.02f, width * 0.37f, width * 0.37f), look);
            list.Shape(new(x + width * 0.48f, y + width * 0.03f, width * 0.28f, width * 0.28f), look);
        }
    }
}

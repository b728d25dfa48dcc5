using Engine.Interface;

namespace GameCore.UI;

/// <summary>Strokes on both sides of something that has just moved with force.</summary>
sealed class Strokes : Graphic
{
    public Strokes() => CatchesInput = false;

    protected override void Draw(DrawList list, Rect area)
    {
        var radius = area.Width / 2 - 30;
        foreach (var (reach, from, to) in (ReadOnlySpan<(float, float, float)>)[(radius, 0.222f, 0.278f), (radius - 56, 0.176f, 0.2f)])
        {
            list.Arc(area.Center, reach, 18, from, to, Color.White);
            list.Arc(area.Center, reach, 18, 1 - to, 1 - from, Color.White);
        }
    }
}

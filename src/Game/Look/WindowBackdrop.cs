using Engine.Interface;

namespace Game.Look;

/// <summary>The calm evening behind a game that doesn't fill its window.</summary>
public static class WindowBackdrop
{
    static readonly ShapeLook sky = new() { Fill = new(new Color(0.10f, 0.13f, 0.42f), new Color(0.16f, 0.17f, 0.50f), new Color(0.27f, 0.19f, 0.47f)) };
    static readonly ShapeLook rays = new(Color.White.Fade(0.07f), Color.White.Fade(0), 0) { Focus = Vector2.Zero, Rays = 20 };

    public static void Draw(DrawList list, Vector2 window, Rect game)
    {
        var shade = new ShapeLook(Color.Black) { Shadow = new Color(0.04f, 0.03f, 0.16f, 0.6f), ShadowBlur = game.Height * 0.04f };
        var reach = window.X + window.Y;
        list.Shape(new(0, 0, window.X, window.Y), sky);
        list.Shape(new(game.Center.X - reach, game.Center.Y - reach, reach * 2, reach * 2), rays);
        list.Shape(game, shade);
    }
}

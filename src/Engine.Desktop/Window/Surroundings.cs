using Engine.Interface;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>
/// What is seen beside the game in a window of another shape. It is drawn once for each size of the window; a frame only
/// copies the pixels that the game leaves free.
/// </summary>
sealed class Surroundings(GL gl, DrawListRenderer quads, Action<DrawList, Vector2, Rect> draw) : IDisposable
{
    readonly DrawList list = new();
    RenderTarget? picture;

    public void Draw(Vector2 window, Rect game)
    {
        if (game.Size == window) return;
        if (picture?.Size != window) Paint(window, game);
        if (game.Width < window.X)
        {
            picture!.CopyTo(0, new(0, 0, game.X, window.Y));
            picture.CopyTo(0, new(game.Max.X, 0, window.X - game.Max.X, window.Y));
        }
        if (game.Height < window.Y)
        {
            picture!.CopyTo(0, new(0, 0, window.X, game.Y));
            picture.CopyTo(0, new(0, game.Max.Y, window.X, window.Y - game.Max.Y));
        }
    }

    void Paint(Vector2 window, Rect game)
    {
        picture?.Dispose();
        picture = new(gl, window, InternalFormat.Rgba8);
        picture.Bind();
        list.Clear();
        list.Transform = Matrix3x2.CreateScale(1, -1) * Matrix3x2.CreateTranslation(0, window.Y);
        draw(list, window, game);
        quads.Draw(list, Matrix4x4.CreateOrthographicOffCenter(0, window.X, window.Y, 0, -1, 1));
    }

    public void Dispose() => picture?.Dispose();
}

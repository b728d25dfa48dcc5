using Engine.Interface;
using Game.Look;

namespace Workbench.Gallery;

/// <summary>Draws a page as a design sheet describes it: 1080 units wide, y counted down from the top.</summary>
sealed class Painter
{
    readonly Dictionary<(string, float, float), TextLayout> texts = [];

    public DrawList List { get; set; } = null!;
    public float Height { get; set; }

    public Rect At(float x, float y, float width, float height) => new(x, Height - y - height, width, height);

    public void Shape(float x, float y, float width, float height, in ShapeLook look) => List.Shape(At(x, y, width, height), look);

    /// <summary>Text around a point, or beside it.</summary>
    public void Text(string text, float size, float x, float y, TextLook look, TextAlign align = TextAlign.Center,
        string font = Letters.Heavy, float width = 0, bool isRich = false)
    {
        if (!texts.TryGetValue((text, size, width), out var layout))
            texts[(text, size, width)] = layout = new() { IsRich = isRich, BoldFont = Letters.Heavy };
        layout.Set(text, font, size, width, align);
        var left = align switch { TextAlign.Left => 0, TextAlign.Center => layout.Size.X / 2, _ => layout.Size.X };
        List.Text(layout, new(x - left, Height - y - layout.Size.Y / 2), look);
    }

    public void Heading(string text, float y) => Text(text, Letters.Heading, 32, y, Letters.Outlined, TextAlign.Left);

    /// <summary>Draws something turned and scaled around a point, in units from there, y up.</summary>
    public void Turned(float x, float y, float degrees, float scale, Action<DrawList> draw)
    {
        var before = List.Transform;
        List.Transform = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(-degrees * MathF.PI / 180)
            * Matrix3x2.CreateTranslation(x, Height - y) * before;
        draw(List);
        List.Transform = before;
    }
}

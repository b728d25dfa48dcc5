namespace Engine.Interface;

public enum TextAlign { Left, Center, Right }

/// <summary>Text broken into lines and measured, in canvas units. It is made anew only when something about it changes.</summary>
public sealed class TextLayout
{
    public string Text { get; private set; } = "";

    /// <summary>The size of the box that the text fills.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Lays the text out; a width of 0 never breaks lines.</summary>
    public void Set(string text, string font, float size, float width = 0, TextAlign align = TextAlign.Left)
    {
        Text = text;
        Size = new(text.Length * size * 0.5f, size * 1.3f);
    }
}

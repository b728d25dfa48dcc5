using Engine.Graphics;

namespace Engine.Interface;

/// <summary>A sprite, stretched over the box; its borders keep their size. Without a sprite nothing is seen.</summary>
public class Image : Graphic
{
    public Sprite? Sprite
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            if (IsPlaced) Box.ContentChanged();
        }
    }

    /// <summary>Its corners, and what covers it. Tint, fill and greys have properties of their own.</summary>
    public PictureLook Look { get; set; } = new(Color.White);

    /// <summary>How much of it shows, from 0 to 1.</summary>
    public float Fill
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    } = 1;

    /// <summary>Fills clockwise around the centre rather than from the left.</summary>
    public bool IsRadial { get; set; }

    /// <summary>Keeps the sprite's proportions, centred in the box.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>From 0, in colour, to 1, in greys.</summary>
    public float Grey { get; set; }

    internal override float ContentSize(int axis) => Sprite.OrNone()?.Size[axis] ?? 0;

    protected internal override void Draw(DrawList list, Rect area)
    {
        if (Sprite == null) return;
        var look = Look with { Tint = Color with { A = 1 }, Fill = Fill, IsRadial = IsRadial, Grey = Grey };
        list.Picture(KeepsAspect ? Inside(area, Sprite!.Size) : area, Sprite!, look);
    }

    static Rect Inside(Rect area, Vector2 size)
    {
        var fitted = size * Math.Min(area.Width / size.X, area.Height / size.Y);
        return new(area.Center.X - fitted.X / 2, area.Center.Y - fitted.Y / 2, fitted.X, fitted.Y);
    }
}

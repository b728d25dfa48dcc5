/*
 * Draws a sprite as one quad, which carries the texture region, tint, cover, greyness, rounding
 * and borders together; icons within text come through here too.
 */
using Engine.Graphics;

namespace Engine.Interface;

public sealed partial class DrawList
{
    public void Picture(Rect area, Sprite sprite, in PictureLook look)
    {
        if (Alpha <= 0 || area.Width <= 0 || area.Height <= 0 || look.Fill <= 0 || look.Tint.A <= 0) return;
        if (!sprite.Texture.Exists()) return;
        var texture = sprite.Texture;
        var part = sprite.Region;
        // A straight fill cuts area and region alike, so the picture loses its right side instead
        // of being squeezed: 0.25 of a 200 wide area leaves the left 50. A radial one keeps both
        // whole and hands its share on in Extra.
        if (look is { IsRadial: false, Fill: < 1 })
        {
            area = area with { Width = area.Width * look.Fill };
            part = part with { Width = part.Width * look.Fill };
        }

        var place = Place(texture); // may begin a batch, so it comes first
        var half = area.Size / 2;
        var quad = Start(area.Center, -half - Vector2.One, half + Vector2.One);
        quad.Half = half;
        quad.Corners = new(Math.Min(look.Radius, Math.Min(half.X, half.Y)));
        quad.Set(QuadForm.Box, QuadPaint.Picture, place);
        var size = new Vector2(texture.Width, texture.Height);
        quad.Flow = new(part.X / size.X, part.Y / size.Y, (part.X + part.Width) / size.X, (part.Y + part.Height) / size.Y);
        quad.Extra = new(look.IsRadial ? look.Fill : 1, Math.Max(look.Grey, Grey), 0, 0);
        quad.Color0 = Pack(look.Tint);
        quad.Color1 = Pack(look.Cover, 1);
        if (sprite.Border != default)
        {
            // Borders keep their size, yet shrink where there is no room for them.
            var border = sprite.Border;
            // One factor serves both directions, so corners keep their proportions: borders of 30
            // and 30 in a width of 40 shrink to 20 each. The inner Max avoids dividing by zero.
            var room = Math.Min(1, Math.Min(area.Width / Math.Max(1, border.X + border.Z),
                area.Height / Math.Max(1, border.Y + border.W)));
            quad.Stops = border * room;
            (quad.Extra.Z, quad.Extra.W) = (1 / (room * size.X), 1 / (room * size.Y));
        }
        Add(quad);
    }
}

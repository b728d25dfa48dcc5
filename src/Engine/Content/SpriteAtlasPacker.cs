/*
 * Lays pictures out in rows on one texture and notes where each lies. Pack does the layout and the
 * copying at once; the function it returns only makes the atlas from the finished pixels.
 */
using Engine.Graphics;
using StbImageSharp;

namespace Engine;

/// <summary>Puts the pictures of a folder named "*.atlas" side by side on one texture.</summary>
static class SpriteAtlasPacker
{
    public const string Ending = ".atlas";
    const int Gap = 2;

    public static Func<Asset> Pack(IEnumerable<(string Name, ImageResult Image)> pictures)
    {
        // Rows of falling height waste little, and the same pictures always give the same texture.
        var tallestFirst = pictures.OrderByDescending(p => p.Image.Height).ThenBy(p => p.Name, StringComparer.Ordinal).ToList();
        // At least as wide as the widest picture, and roughly square: two of 30 x 30 take 32 x 32
        // each, the root of 2048 is 45, and the texture becomes 64 x 32. Without pictures it is 1
        // x 1.
        var width = PowerOfTwo(Math.Max(
            tallestFirst.Select(p => p.Image.Width + Gap).DefaultIfEmpty(1).Max(),
            (int)Math.Sqrt(tallestFirst.Sum(p => (double)(p.Image.Width + Gap) * (p.Image.Height + Gap)))));
        var places = new List<(string Name, ImageResult Image, int X, int Y)>();
        int x = 0, y = 0, row = 0;
        foreach (var (name, image) in tallestFirst)
        {
            // Only the picture has to fit; its gap may hang over the right edge.
            if (x + image.Width > width) (x, y, row) = (0, y + row, 0);
            places.Add((name, image, x, y));
            x += image.Width + Gap;
            row = Math.Max(row, image.Height + Gap);
        }
        var height = PowerOfTwo(y + row);
        var pixels = new byte[width * height * 4];
        // Goes line by line, as the texture's lines are longer than the picture's; expects four
        // bytes a pixel.
        foreach (var (_, image, left, top) in places)
            for (var line = 0; line < image.Height; line++)
                image.Data.AsSpan(line * image.Width * 4, image.Width * 4).CopyTo(pixels.AsSpan(((top + line) * width + left) * 4));

        var regions = places.Select(p => (p.Name, new Rect(p.X, p.Y, p.Image.Width, p.Image.Height))).ToList();
        return () => new SpriteAtlas(new Texture(width, height, pixels), regions);
    }

    static int PowerOfTwo(int atLeast) => (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)Math.Max(1, atLeast));
}

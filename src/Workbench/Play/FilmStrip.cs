using Engine.Graphics;
using StbImageSharp;

namespace Workbench.Play;

/// <summary>Pictures side by side, in rows; each has room for the largest.</summary>
sealed class FilmStrip(int widest)
{
    readonly List<Texture> pictures = [];

    public bool IsEmpty => pictures.Count == 0;
    public void Add(Texture picture) => pictures.Add(picture);

    public Texture Join()
    {
        var (width, height) = (pictures.Max(static picture => picture.Width), pictures.Max(static picture => picture.Height));
        var columns = Math.Min(widest, pictures.Count);
        var rows = (pictures.Count + columns - 1) / columns;
        var pixels = new byte[columns * width * rows * height * 4];
        for (var i = 0; i < pictures.Count; i++)
        {
            var row = pictures[i].Width * 4;
            for (var y = 0; y < pictures[i].Height; y++)
                pictures[i].Pixels.AsSpan(y * row, row).CopyTo(pixels.AsSpan(((i / columns * height + y) * columns + i % columns) * width * 4));
        }
        return new(columns * width, rows * height, pixels);
    }

    public static Texture Cut(Texture picture, (int X, int Y, int Width, int Height) part)
    {
        if (part == (0, 0, picture.Width, picture.Height)) return picture;
        var pixels = new byte[part.Width * part.Height * 4];
        for (var y = 0; y < part.Height; y++)
            picture.Pixels.AsSpan(((part.Y + y) * picture.Width + part.X) * 4, part.Width * 4).CopyTo(pixels.AsSpan(y * part.Width * 4));
        return new(part.Width, part.Height, pixels);
    }

    /// <summary>Puts strips of one row each below each other, again and again until they end.</summary>
    public static Texture Below(IReadOnlyList<List<string>> strips, int width, int columns)
    {
        var views = strips.Select(files => files.SelectMany(file => Cut(file, width)).ToList()).ToList();
        var all = new FilmStrip(columns);
        for (var first = 0; first < views.Max(view => view.Count); first += columns)
            foreach (var view in views)
                for (var i = first; i < first + columns; i++)
                    all.Add(i < view.Count ? view[i] : new(width, view[0].Height, new byte[width * view[0].Height * 4]));
        return all.Join();
    }

    static List<Texture> Cut(string file, int width)
    {
        using var stream = File.OpenRead(file);
        var strip = ImageResult.FromStream(stream, ColorComponents.RedGreenBlueAlpha);
        return [.. Enumerable.Range(0, strip.Width / width).Select(index =>
        {
            var pixels = new byte[width * strip.Height * 4];
            for (var y = 0; y < strip.Height; y++)
                strip.Data.AsSpan((y * strip.Width + index * width) * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
            return new Texture(width, strip.Height, pixels);
        })];
    }
}

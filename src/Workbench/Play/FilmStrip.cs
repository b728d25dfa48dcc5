using Engine.Graphics;

namespace Workbench.Play;

/// <summary>Pictures of equal size side by side, in rows.</summary>
sealed class FilmStrip(int columns)
{
    readonly List<Texture> pictures = [];

    public int Count => pictures.Count;

    public void Add(Texture picture) => pictures.Add(picture);

    public Texture Join()
    {
        var (width, height) = (pictures[0].Width, pictures[0].Height);
        var rows = (pictures.Count + columns - 1) / columns;
        var pixels = new byte[columns * width * rows * height * 4];
        for (var i = 0; i < pictures.Count; i++)
            for (var y = 0; y < height; y++)
            {
                var target = ((i / columns * height + y) * columns + i % columns) * width * 4;
                pictures[i].Pixels.AsSpan(y * width * 4, width * 4).CopyTo(pixels.AsSpan(target));
            }
        return new(columns * width, rows * height, pixels);
    }
}

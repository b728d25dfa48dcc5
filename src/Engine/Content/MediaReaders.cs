/*
 * Turns a file of a pack into an asset in two stages. Read picks a reader by the ending; the
 * reader opens the store, decodes at once and closes the stream. What it returns is a function
 * that only builds the asset from the decoded data, so it can run later, and more than once,
 * without the store.
 */
using System.Text.Json;
using Engine.Graphics;
using Engine.Sound;
using StbImageSharp;

namespace Engine;

/// <summary>How files become assets, by their endings.</summary>
static class MediaReaders
{
    delegate Func<Asset> Reader(IPackStore store, ContentFile file);

    static readonly Dictionary<string, Reader> readers = new(StringComparer.OrdinalIgnoreCase)
    {
        [".png"] = ReadPicture,
        [".jpg"] = ReadPicture,
        [".ogg"] = ReadSound,
        [".wav"] = ReadSound,
        [".glb"] = ReadModel,
    };

    public static bool CanRead(string path) => readers.ContainsKey(System.IO.Path.GetExtension(path));

    /// <summary>
    /// Throws for an ending that CanRead refuses; PackFolder keeps such files out of its catalogue.
    /// </summary>
    public static Func<Asset> Read(IPackStore store, ContentFile file) =>
        readers[System.IO.Path.GetExtension(file.Path)](store, file);

    /// <summary>A texture; or, with a table of regions beside it, the atlas of its sprites.</summary>
    static Func<Asset> ReadPicture(IPackStore store, ContentFile file)
    {
        var (width, height, pixels) = ReadImage(store, file.Path);
        // Only the file name counts, and so does its case: "art/palette1.png" is a palette,
        // "palette/art.png" and "Palette1.png" are not.
        var isPalette = System.IO.Path.GetFileName(file.Path).StartsWith("palette", StringComparison.Ordinal); // whose colours never mix
        Texture Make() => new(width, height, pixels) { IsSharp = isPalette, IsFinal = true };
        if (file.Table is not { } table) return Make;

        using var stream = store.Open(table);
        var regions = JsonSerializer.Deserialize<Dictionary<string, float[]>>(stream)!;
        return () => new SpriteAtlas(Make(), regions.Select(region => (region.Key, ToRect(region.Value))));
    }

    /// <summary>
    /// The order is x, y, width, height, as in [0, 32, 16, 16]. Fewer than four numbers throw, but
    /// not before the atlas is built.
    /// </summary>
    static Rect ToRect(float[] sides) => new(sides[0], sides[1], sides[2], sides[3]);

    static Func<Asset> ReadModel(IPackStore store, ContentFile file)
    {
        using var stream = store.Open(file.Path);
        var model = new ModelFile(stream, System.IO.Path.GetFileNameWithoutExtension(file.Path));
        return () => new Model(model);
    }

    static Func<Asset> ReadSound(IPackStore store, ContentFile file)
    {
        using var stream = store.Open(file.Path);
        var clip = AudioClip.Read(stream);
        return () => new AudioClip(clip); // each world its own, over the same samples
    }

    static (int Width, int Height, byte[] Pixels) ReadImage(IPackStore store, string path)
    {
        using var stream = store.Open(path);
        var file = new byte[stream.Length];
        stream.ReadExactly(file);
        // What PngFile does not take goes to StbImageSharp, which is told to give four bytes a
        // pixel whatever the file holds.
        if (PngFile.Read(file) is { } picture) return picture;
        var image = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
        return (image.Width, image.Height, image.Data);
    }
}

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
        [".png"] = ReadTexture,
        [".jpg"] = ReadTexture,
        [".ogg"] = ReadSound,
        [".wav"] = ReadSound,
        [".glb"] = ReadModel,
        [SpriteAtlasPacker.Ending] = (store, file) => SpriteAtlasPacker.Pack(store.List(file.Path)
            .Select(name => (System.IO.Path.GetFileNameWithoutExtension(name), ReadImage(store, $"{file.Path}/{name}")))),
    };

    public static bool CanRead(string path) => readers.ContainsKey(System.IO.Path.GetExtension(path));

    public static Func<Asset> Read(IPackStore store, ContentFile file) =>
        readers[System.IO.Path.GetExtension(file.Path)](store, file);

    static Func<Asset> ReadTexture(IPackStore store, ContentFile file)
    {
        var image = ReadImage(store, file.Path);
        var isPalette = System.IO.Path.GetFileNameWithoutExtension(file.Path) == "palette"; // whose colours never mix
        return () => new Texture(image.Width, image.Height, image.Data) { IsSharp = isPalette };
    }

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
        return () => clip;
    }

    static ImageResult ReadImage(IPackStore store, string path)
    {
        using var stream = store.Open(path);
        return ImageResult.FromStream(stream, ColorComponents.RedGreenBlueAlpha);
    }
}

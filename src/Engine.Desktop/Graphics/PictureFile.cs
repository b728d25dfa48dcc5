using Engine.Graphics;
using Raylib_cs;

namespace Engine.Desktop;

public static unsafe class PictureFile
{
    /// <summary>Writes a picture in the format that the file's ending names.</summary>
    public static void Save(this Texture texture, string path)
    {
        if (Path.GetDirectoryName(Path.GetFullPath(path)) is { } folder) Directory.CreateDirectory(folder);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning); // without a window it tells of each success, too
        fixed (byte* pixels = texture.Pixels)
        {
            var image = new Image
            {
                Data = pixels, Width = texture.Width, Height = texture.Height, Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8,
            };
            if (!Raylib.ExportImage(image, path)) throw new IOException($"{path} could not be written.");
        }
    }
}

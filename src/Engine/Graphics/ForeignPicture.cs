using StbImageSharp;

namespace Engine.Graphics;

/// <summary>Reads pictures that come from elsewhere, which may be anything.</summary>
public static class ForeignPicture
{
    const int Largest = 2048;

    /// <summary>None when it is no picture, or a huge one. It belongs to whoever asks: see <see cref="Asset.Unload"/>.</summary>
    public static Texture? Read(byte[] file)
    {
        try
        {
            using var stream = new MemoryStream(file);
            if (ImageInfo.FromStream(stream) is not { Width: > 0 and <= Largest, Height: > 0 and <= Largest }) return null;
            var image = ImageResult.FromMemory(file, ColorComponents.RedGreenBlueAlpha);
            return new(image.Width, image.Height, image.Data) { IsFinal = true };
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return null; // whatever a decoder says of a broken file
        }
    }
}

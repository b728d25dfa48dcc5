using Silk.NET.OpenGL;
using Texture = Engine.Graphics.Texture;

namespace Engine.Desktop;

/// <summary>
/// A picture on the graphics device, with smaller copies of itself, so that it stays clean when it is drawn small. Its
/// colours are multiplied by their alpha, or the colour of what is transparent would show at the edges.
/// </summary>
sealed class PictureCopy(GL gl, uint id) : IDisposable
{
    int version = -1;

    public static uint For(GL gl, Texture texture)
    {
        if (texture.DeviceCopy is not PictureCopy copy) texture.DeviceCopy = copy = new(gl, gl.GenTexture());
        if (copy.version != texture.Version) copy.Upload(texture);
        return copy.Id;
    }

    public uint Id => id;

    void Upload(Texture texture)
    {
        version = texture.Version;
        var pixels = new byte[texture.Pixels.Length];
        for (var i = 0; i < pixels.Length; i += 4)
        {
            var alpha = pixels[i + 3] = texture.Pixels[i + 3];
            for (var c = i; c < i + 3; c++) pixels[c] = (byte)((texture.Pixels[c] * alpha + 127) / 255);
        }
        gl.ActiveTexture(TextureUnit.Texture0); // what waits in the others stays there
        gl.BindTexture(TextureTarget.Texture2D, id);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height,
            0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        gl.GenerateMipmap(TextureTarget.Texture2D);
        var (small, large) = texture.IsSharp ? (GLEnum.Nearest, GLEnum.Nearest) : (GLEnum.LinearMipmapLinear, GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)small);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)large);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
    }

    public void Dispose() => gl.DeleteTexture(id);
}

using Silk.NET.OpenGL;
using Texture = Engine.Graphics.Texture;

namespace Engine.Desktop;

/// <summary>
/// The graphics device's copy of a texture, with smaller copies of itself for drawing it small. Its first row is the
/// top one, so v counts down. Colours are multiplied by their alpha, or those of what is transparent would show at the
/// edges; a sharp texture, whose texels are read one by one, stays as it is.
/// </summary>
sealed class GpuTexture : DeviceCopy
{
    readonly GL gl;
    int version = -1;

    GpuTexture(GL gl) => (this.gl, Id) = (gl, gl.GenTexture());

    public uint Id { get; }

    /// <summary>The up-to-date copy that belongs to a window.</summary>
    public static GpuTexture Of(GL gl, Texture texture)
    {
        if (texture.DeviceCopy is not GpuTexture copy || copy.gl != gl) texture.DeviceCopy = copy = new(gl);
        if (copy.version != texture.Version) copy.Load(texture);
        return copy;
    }

    void Load(Texture texture)
    {
        version = texture.Version;
        gl.ActiveTexture(TextureUnit.Texture0); // what waits in the others stays there
        gl.BindTexture(TextureTarget.Texture2D, Id);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height,
            0, PixelFormat.Rgba, PixelType.UnsignedByte, texture.IsSharp ? texture.Pixels : Multiplied(texture.Pixels));
        var (small, large) = texture.IsSharp
            ? (GLEnum.Nearest, GLEnum.Nearest) : (GLEnum.LinearMipmapLinear, GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)small);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)large);
        if (!texture.IsSharp) gl.GenerateMipmap(TextureTarget.Texture2D);
        if (texture.IsFinal) texture.DropPixels();
    }

    static byte[] Multiplied(byte[] pixels)
    {
        var result = new byte[pixels.Length];
        for (var i = 0; i < pixels.Length; i += 4)
        {
            var alpha = result[i + 3] = pixels[i + 3];
            for (var c = i; c < i + 3; c++) result[c] = (byte)((pixels[c] * alpha + 127) / 255);
        }
        return result;
    }

    protected override void Free() => gl.DeleteTexture(Id);
}

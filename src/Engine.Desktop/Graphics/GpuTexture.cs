using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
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
    const int AtOnce = 1 << 18;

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
            0, PixelFormat.Rgba, PixelType.UnsignedByte, texture.IsSharp ? texture.Pixels : []);
        if (!texture.IsSharp && texture.Pixels.Length > 0) SendMultiplied(texture);
        var (small, large) = texture.IsSharp
            ? (GLEnum.Nearest, GLEnum.Nearest) : (GLEnum.LinearMipmapLinear, GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)small);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)large);
        if (!texture.IsSharp) gl.GenerateMipmap(TextureTarget.Texture2D);
        if (texture.IsFinal) texture.DropPixels();
    }

    /// <summary>Some rows at a time, for which a little memory is enough.</summary>
    void SendMultiplied(Texture texture)
    {
        var stride = texture.Width * 4;
        var rows = Math.Clamp(AtOnce / stride, 1, texture.Height);
        var strip = ArrayPool<byte>.Shared.Rent(rows * stride);
        for (var row = 0; row < texture.Height; row += rows)
        {
            rows = Math.Min(rows, texture.Height - row);
            Multiply(texture.Pixels.AsSpan(row * stride, rows * stride), strip);
            gl.TexSubImage2D<byte>(TextureTarget.Texture2D, 0, 0, row, (uint)texture.Width, (uint)rows,
                PixelFormat.Rgba, PixelType.UnsignedByte, strip);
        }
        ArrayPool<byte>.Shared.Return(strip);
    }

    /// <summary>Runs over each pixel of each picture at every start, so it is optimised from its first call on.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal static void Multiply(ReadOnlySpan<byte> pixels, Span<byte> result)
    {
        var alphaOfEach = Vector128.Create((byte)3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
        var opaque = Vector128.Create(0xFF000000).AsByte();
        var i = 0;
        for (; i <= pixels.Length - Vector128<byte>.Count; i += Vector128<byte>.Count)
        {
            var colours = Vector128.Create(pixels[i..]);
            var alphas = Vector128.Shuffle(colours, alphaOfEach) | opaque; // which stays as it is
            var (few, more) = (Vector128.WidenLower(colours) * Vector128.WidenLower(alphas), Vector128.WidenUpper(colours) * Vector128.WidenUpper(alphas));
            Vector128.Narrow(Share(few), Share(more)).CopyTo(result[i..]);
        }
        for (; i < pixels.Length; i++) result[i] = i % 4 == 3 ? pixels[i] : (byte)((pixels[i] * pixels[i | 3] + 127) / 255);
    }

    /// <summary>Divides by 255 and rounds.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<ushort> Share(Vector128<ushort> products)
    {
        var half = products + Vector128.Create((ushort)128);
        return (half + (half >> 8)) >> 8;
    }

    protected override void Free() => gl.DeleteTexture(Id);
}

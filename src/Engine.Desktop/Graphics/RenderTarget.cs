using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>
/// A picture that is drawn to off screen: as a texture, or with several samples a pixel to be smoothed later.
/// </summary>
sealed class RenderTarget : IDisposable
{
    readonly GL gl;
    readonly uint frame, color, depth;
    readonly int samples;
    readonly bool isBorrowed;

    public RenderTarget(GL gl, Vector2 size, InternalFormat format, int samples = 0, bool hasDepth = false)
    {
        (this.gl, Size, this.samples) = (gl, size, samples);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        if (samples > 0) color = Buffer(format, FramebufferAttachment.ColorAttachment0);
        else
        {
            color = gl.GenTexture();
            gl.BindTexture(TextureTarget.Texture2D, color);
            gl.TexImage2D<byte>(TextureTarget.Texture2D, 0, format, (uint)size.X, (uint)size.Y, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, []);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
                TextureTarget.Texture2D, color, 0);
        }
        if (hasDepth) depth = Buffer(InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment);
    }

    /// <summary>Draws to a texture that belongs to somebody else.</summary>
    public RenderTarget(GL gl, Vector2 size, uint texture)
    {
        (this.gl, Size, color, isBorrowed) = (gl, size, texture, true);
        frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, texture, 0);
    }

    uint Buffer(InternalFormat format, FramebufferAttachment place)
    {
        var buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format,
            (uint)Size.X, (uint)Size.Y);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }

    public Vector2 Size { get; }

    /// <summary>The texture, of a target without several samples.</summary>
    public uint Texture => color;

    public void Bind()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)Size.X, (uint)Size.Y);
    }

    /// <summary>Copies the picture, smoothed, to a target of the same size.</summary>
    public void CopyTo(RenderTarget target)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target.frame);
        gl.BlitFramebuffer(0, 0, (int)Size.X, (int)Size.Y, 0, 0, (int)Size.X, (int)Size.Y,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    /// <summary>Copies a part of the picture to the same place of another frame buffer.</summary>
    public void CopyTo(uint target, Rect part)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        var (left, bottom, right, top) = ((int)part.X, (int)part.Y, (int)part.Max.X, (int)part.Max.Y);
        gl.BlitFramebuffer(left, bottom, right, top, left, bottom, right, top, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(frame);
        if (samples > 0) gl.DeleteRenderbuffer(color);
        else if (!isBorrowed) gl.DeleteTexture(color);
        if (depth != 0) gl.DeleteRenderbuffer(depth);
    }
}

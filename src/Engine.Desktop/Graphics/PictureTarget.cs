using Silk.NET.OpenGL;
using Texture = Engine.Graphics.Texture;

namespace Engine.Desktop;

/// <summary>Takes the place of the window while it lives, so that what is drawn can be read back at any size.</summary>
sealed unsafe class PictureTarget : IDisposable
{
    readonly GL gl;
    readonly int width, height;
    readonly uint color;

    public PictureTarget(GL gl, int width, int height)
    {
        (this.gl, this.width, this.height) = (gl, width, height);
        (Frame, color) = (gl.GenFramebuffer(), gl.GenRenderbuffer());
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Frame);
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, color);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Rgba8, (uint)width, (uint)height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            RenderbufferTarget.Renderbuffer, color);
    }

    public uint Frame { get; }

    /// <summary>The opaque picture, top row first.</summary>
    public Texture Read()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Frame);
        var (pixels, flipped) = (new byte[width * height * 4], new byte[width * height * 4]);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        gl.ReadPixels<byte>(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, flipped);
        for (var y = 0; y < height; y++)
            flipped.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(pixels.AsSpan(y * width * 4));
        for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        return new Texture(width, height, pixels);
    }

    public void Dispose()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.DeleteFramebuffer(Frame);
        gl.DeleteRenderbuffer(color);
    }
}

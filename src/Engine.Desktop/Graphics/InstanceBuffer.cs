using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>Carries what a view sees to the graphics device, where shaders read it as a texture of vectors.</summary>
sealed class InstanceBuffer : IDisposable
{
    readonly GL gl;
    readonly uint buffer;
    Instance[] ordered = new Instance[256];

    public InstanceBuffer(GL gl)
    {
        this.gl = gl;
        buffer = gl.GenBuffer();
        Texture = gl.GenTexture();
        gl.BindBuffer(BufferTargetARB.TextureBuffer, buffer);
        gl.BindTexture(TextureTarget.TextureBuffer, Texture);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, buffer);
    }

    public uint Texture { get; }

    public void Load(View view)
    {
        if (ordered.Length < view.Count) ordered = new Instance[Math.Max(view.Count, ordered.Length * 2)];
        view.Sort(ordered);
        gl.BindBuffer(BufferTargetARB.TextureBuffer, buffer);
        gl.BufferData<Instance>(BufferTargetARB.TextureBuffer, ordered.AsSpan(0, Math.Max(1, view.Count)),
            BufferUsageARB.StreamDraw);
    }

    public void Dispose()
    {
        gl.DeleteTexture(Texture);
        gl.DeleteBuffer(buffer);
    }
}

using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>
/// How far the sun's light comes, seen from the sun, for the part of the scene that a camera looks at.
/// </summary>
sealed class ShadowMap : IDisposable
{
    /// <summary>Shadows lie between the floor and this far above, and end this far from the camera.</summary>
    const float Top = 8, Farthest = 90;

    /// <summary>The width of a shadow's edge, in units.</summary>
    const float Softness = 0.15f;

    readonly GL gl;
    readonly uint frame;
    readonly int size;

    public unsafe ShadowMap(GL gl, int size)
    {
        (this.gl, this.size) = (gl, size);
        (frame, Texture) = (gl.GenFramebuffer(), gl.GenTexture());
        gl.BindTexture(TextureTarget.Texture2D, Texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0,
            PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        foreach (var (name, value) in new[]
                 {
                     (TextureParameterName.TextureMinFilter, GLEnum.Linear),
                     (TextureParameterName.TextureMagFilter, GLEnum.Linear),
                     (TextureParameterName.TextureWrapS, GLEnum.ClampToEdge),
                     (TextureParameterName.TextureWrapT, GLEnum.ClampToEdge),
                     (TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture),
                     (TextureParameterName.TextureCompareFunc, GLEnum.Lequal),
                 })
            gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            TextureTarget.Texture2D, Texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    public uint Texture { get; }

    /// <summary>From world to the map's clip space, depths from 0 to 1.</summary>
    public Matrix4x4 ToClip { get; private set; }

    /// <summary>The radius of the soft edge, in shares of the map.</summary>
    public float EdgeShare { get; private set; }

    /// <summary>Points the map at what the camera sees, and fills the view with what throws a shadow there.</summary>
    public void Aim(Camera camera, Vector3 sunDirection, float floor, View view)
    {
        var rotation = Angles.Look(-sunDirection);
        var toSun = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(rotation));
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (var corner = 0; corner < 8; corner++) // those of the picture, on the ground and above it
        {
            var ray = camera.ScreenToRay(camera.Pixels * new Vector2(corner & 1, corner >> 1 & 1));
            var distance = Math.Min(ray.ToHeight(floor + (corner < 4 ? 0 : Top)) ?? Farthest, Farthest);
            var point = Vector3.Transform(ray.At(distance), toSun);
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        }

        // Whole steps keep the edges from crawling while the camera moves.
        var side = MathF.Ceiling(MathF.Max(max.X - min.X, max.Y - min.Y) / 4) * 4;
        var texel = side / size;
        var x = MathF.Round((min.X + max.X) / 2 / texel) * texel;
        var y = MathF.Round((min.Y + max.Y) / 2 / texel) * texel;
        ToClip = toSun * Matrix4x4.CreateOrthographicOffCenterLeftHanded(
            x - side / 2, x + side / 2, y - side / 2, y + side / 2, min.Z - 30, max.Z + 5);
        EdgeShare = MathF.Max(Softness / 2 / side, 2f / size); // at least two texels, or they would show
        view.Begin(ToClip, Vector3.Transform(new(x, y, min.Z - 30), rotation), rotation, isForShadows: true);
    }

    public void Bind()
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.Viewport(0, 0, (uint)size, (uint)size);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    public void Dispose()
    {
        gl.DeleteFramebuffer(frame);
        gl.DeleteTexture(Texture);
    }
}

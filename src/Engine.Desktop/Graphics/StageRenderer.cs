using System.Runtime.InteropServices;
using Engine.Graphics;
using Silk.NET.OpenGL;
using Shader = Engine.Graphics.Shader;

namespace Engine.Desktop;

/// <summary>What a frame cost.</summary>
public readonly record struct DrawStatistics(int Calls, int Triangles, int Surfaces, double Milliseconds)
{
    public override string ToString() => $"{Surfaces} surfaces, {Triangles:N0} triangles in {Calls} calls";
}

/// <summary>Draws what stands on a world's stage, as its cameras see it.</summary>
sealed class StageRenderer : IDisposable
{
    /// <summary>
    /// The world is left-handed and its triangles turn clockwise; the device wants depths from -1 to 1. That is all that
    /// lies between the two, since left-handed projections need no mirror.
    /// </summary>
    static readonly Matrix4x4 toDeviceDepth = Matrix4x4.CreateScale(1, 1, 2) * Matrix4x4.CreateTranslation(0, 0, -1);

    readonly GL gl;
    readonly View view = new(), shadowView = new();
    readonly InstanceBuffer instances, shadowInstances;
    readonly Finisher finisher;
    readonly GpuProgram sky;
    readonly uint frameBuffer, noLayout;
    readonly List<PointLight> lamps = [];
    readonly Comparison<PointLight> byStrength;
    QualityTier tier = (QualityTier)(-1);
    QualitySettings quality = null!;
    SurfacePainter painter = null!;
    ShadowMap shadows = null!;
    RenderTarget? samples, picture;
    Vector3 eye;

    public StageRenderer(GL gl)
    {
        this.gl = gl;
        (instances, shadowInstances, finisher) = (new(gl), new(gl), new(gl));
        sky = new(gl, "screen.vert", "sky.frag");
        (frameBuffer, noLayout) = (gl.GenBuffer(), gl.GenVertexArray());
        byStrength = (a, b) => Strength(b).CompareTo(Strength(a));
    }

    public DrawStatistics Statistics { get; private set; }

    /// <summary>Draws all cameras into a frame buffer; false when there is none.</summary>
    public bool Draw(World world, uint target, Vector2 size)
    {
        var stage = Stage.Of(world);
        if (stage.MainCamera is not { } main) return false;
        var start = System.Diagnostics.Stopwatch.GetTimestamp();
        Prepare(stage.Quality, size);
        (painter.Calls, painter.Triangles) = (0, 0);

        gl.FrontFace(FrontFaceDirection.CW);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.ScissorTest);
        gl.Enable(EnableCap.FramebufferSrgb);
        DrawShadows(stage, main);
        for (var i = 0; i < stage.Cameras.Count; i++) Draw(stage, stage.Cameras[i]);
        samples!.CopyTo(picture!);
        gl.Disable(EnableCap.FramebufferSrgb);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.FrontFace(FrontFaceDirection.Ccw);

        gl.BindVertexArray(noLayout);
        finisher.Draw(picture!, target, main.Get<PostProcessing>() is { IsActive: true } wishes ? wishes : null);
        gl.BindVertexArray(0);
        gl.UseProgram(0);
        gl.ActiveTexture(TextureUnit.Texture0);
        Statistics = new(painter.Calls, painter.Triangles, view.Count, System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        return true;
    }

    void Prepare(QualityTier wanted, Vector2 size)
    {
        if (tier != wanted)
        {
            tier = wanted;
            quality = QualitySettings.For(tier);
            DropTier();
            painter = new(gl, quality);
            shadows = new(gl, quality.ShadowSize);
        }
        if (picture?.Size == size) return;
        samples?.Dispose();
        picture?.Dispose();
        samples = new(gl, size, quality.Format, quality.Samples, hasDepth: true);
        picture = new(gl, size, quality.Format);
    }

    void DropTier()
    {
        painter?.Dispose();
        shadows?.Dispose();
        samples?.Dispose();
        picture?.Dispose();
        (samples, picture) = (null, null);
    }

    void DrawShadows(Stage stage, Camera main)
    {
        shadows.Aim(main, stage.Daylight.SunDirection, shadowView);
        Fill(shadowView, stage);
        shadowInstances.Load(shadowView);
        LoadFrame(stage, main, shadows.ToClip);
        shadows.Bind();
        painter.DrawShadows(shadowView, shadowInstances);
    }

    static void Fill(View view, Stage stage)
    {
        for (var i = 0; i < stage.Renderers.Count; i++) stage.Renderers[i].Show(view);
    }

    void Draw(Stage stage, Camera camera)
    {
        var toClip = camera.View * camera.Projection;
        view.Begin(toClip, camera.Self.Position, camera.Self.Rotation);
        Fill(view, stage);
        instances.Load(view);
        LoadFrame(stage, camera, toClip);
        samples!.Bind();
        Clear(stage, camera, toClip);
        painter.Draw(view, instances, shadows.Texture);
    }

    void Clear(Stage stage, Camera camera, in Matrix4x4 toClip)
    {
        if (camera.Clear == ClearMode.Nothing) return;
        gl.Clear(ClearBufferMask.DepthBufferBit);
        if (camera.Clear == ClearMode.Depth) return;
        var background = camera.Background.ToLinear();
        gl.ClearColor(background.X, background.Y, background.Z, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        if (camera.Clear != ClearMode.Skybox || stage.Daylight.Skybox.OrNone() is not { } skybox) return;

        Matrix4x4.Invert(toClip * toDeviceDepth, out var toWorld);
        sky.Use();
        sky.Set("toWorld", toWorld);
        sky.Set("top", skybox.GetColor("_TopColor").ToLinear());
        sky.Set("horizon", skybox.GetColor("_HorizonColor").ToLinear());
        sky.Set("bottom", skybox.GetColor("_BottomColor").ToLinear());
        sky.Set("pictureShare", skybox.MainTexture is null ? 0f : 1f);
        if (skybox.MainTexture is { } texture) sky.Set("picture", 1, GpuTexture.Of(gl, texture).Id);
        gl.BindVertexArray(noLayout);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.DepthMask(true);
    }

    /// <summary>As the shaders declare it in frame.glsl.</summary>
    [StructLayout(LayoutKind.Sequential)]
    struct Frame
    {
        public Matrix4x4 ToClip, ToShadow;
        public Vector4 Eye, SunDirection, Sun, Sky, Ground, Rim;
        public Lamps Places, Colors;
    }

    [System.Runtime.CompilerServices.InlineArray(4)]
    struct Lamps
    {
        Vector4 first;
    }

    void LoadFrame(Stage stage, Camera camera, in Matrix4x4 toClip)
    {
        var light = stage.Daylight;
        eye = camera.Self.Position;
        var frame = new Frame
        {
            ToClip = toClip * toDeviceDepth,
            ToShadow = shadows.ToClip * Matrix4x4.CreateScale(0.5f, 0.5f, 1) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0),
            Eye = new(eye, (float)camera.World.Scenes.SecondsInLevel),
            SunDirection = new(Vector3.Normalize(light.SunDirection), shadows.EdgeShare),
            Sun = new(light.Sun, 0),
            Sky = new(light.Sky * light.AmbientIntensity, 0),
            Ground = new(light.Ground * light.AmbientIntensity, 0),
            Rim = new(light.Rim * light.ReflectionIntensity, light.ReflectionIntensity),
        };
        lamps.Clear();
        for (var i = 0; i < stage.Lights.Count; i++) lamps.Add(stage.Lights[i]);
        if (lamps.Count > quality.Lamps) lamps.Sort(byStrength);
        for (var i = 0; i < Math.Min(lamps.Count, quality.Lamps); i++)
        {
            frame.Places[i] = new(lamps[i].Self.Position, lamps[i].Range);
            frame.Colors[i] = lamps[i].Color.ToLinear() * (lamps[i].Intensity * lamps[i].Share);
        }
        gl.BindBuffer(BufferTargetARB.UniformBuffer, frameBuffer);
        gl.BufferData(BufferTargetARB.UniformBuffer, new ReadOnlySpan<Frame>(in frame), BufferUsageARB.StreamDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, frameBuffer);
    }

    float Strength(PointLight lamp) =>
        lamp.Intensity * lamp.Share * lamp.Range / (1 + Vector3.Distance(eye, lamp.Self.Position));

    public void Dispose()
    {
        DropTier();
        instances.Dispose();
        shadowInstances.Dispose();
        finisher.Dispose();
        sky.Dispose();
        gl.DeleteBuffer(frameBuffer);
        gl.DeleteVertexArray(noLayout);
    }
}

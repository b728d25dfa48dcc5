using Engine.Graphics;
using Silk.NET.OpenGL;
using Shader = Engine.Graphics.Shader;
using Texture = Engine.Graphics.Texture;

namespace Engine.Desktop;

/// <summary>Draws the runs of a view: one call for all that share triangles and material.</summary>
sealed class SurfacePainter : IDisposable
{
    readonly GL gl;
    readonly QualitySettings quality;
    readonly GpuProgram shadow;
    readonly Dictionary<(Shader, bool IsOpaque), GpuProgram> programs = [];
    readonly Texture white = new(1, 1, [255, 255, 255, 255]);

    public SurfacePainter(GL gl, QualitySettings quality)
    {
        (this.gl, this.quality) = (gl, quality);
        shadow = new(gl, "surface.vert", "shadow.frag", "SHADOW");
        // now rather than in the middle of a match
        foreach (var shader in Shader.All) ProgramFor(shader, shader.Blending.IsOpaque);
    }

    public int Calls { get; set; }
    public int Triangles { get; set; }

    public void DrawShadows(View view, InstanceBuffer instances)
    {
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(2, 4);
        gl.Disable(EnableCap.CullFace); // leaves are thin
        gl.ColorMask(false, false, false, false);
        shadow.Use();
        shadow.Set("instances", 0, instances.Texture, TextureTarget.TextureBuffer);
        foreach (var run in view.Runs) Draw(run, shadow);
        gl.ColorMask(true, true, true, true);
        gl.Disable(EnableCap.PolygonOffsetFill);
    }

    /// <param name="isCut">Whether alpha says everywhere how much is covered.</param>
    public void Draw(ReadOnlySpan<Run> runs, InstanceBuffer instances, uint shadowMap, bool isCut)
    {
        GpuProgram? used = null;
        foreach (var run in runs)
        {
            var batch = run.Batch;
            var program = ProgramFor(batch.Shader, batch.Blending.IsOpaque);
            if (program != used)
            {
                used = program.Use();
                program.Set("instances", 0, instances.Texture, TextureTarget.TextureBuffer);
                program.Set("shadowMap", 3, shadowMap);
            }
            program.Set("mainTexture", 1, GpuTexture.Of(gl, batch.Texture ?? white).Id);
            program.Set("isPicture", batch.Texture is { IsSharp: false } ? 1 : 0);
            if (batch.Shader == Shader.Dissolve)
                program.Set("noiseTexture", 2, GpuTexture.Of(gl, batch.Noise ?? white).Id);
            Set(batch.Shader.IsTwoSided || batch.Mesh.IsTwoSided, batch.Blending, isCut);
            Draw(run, program);
        }
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    void Draw(in Run run, GpuProgram program)
    {
        var (first, count) = run.Batch.Mesh.Slots[run.Batch.Slot].GetOffsetAndLength(run.Batch.Mesh.Indices.Length);
        program.Set("first", run.First);
        GpuMesh.Of(gl, run.Batch.Mesh).Draw(first, count, run.Count);
        Calls++;
        Triangles += count / 3 * run.Count;
    }

    void Set(bool isTwoSided, in Blending blending, bool isCut)
    {
        if (isTwoSided) gl.Disable(EnableCap.CullFace);
        else gl.Enable(EnableCap.CullFace);
        gl.DepthMask(blending.WritesDepth);
        if (blending.IsOpaque)
        {
            gl.Disable(EnableCap.Blend);
            return;
        }
        var covers = blending.Target == BlendFactor.OneMinusSrcAlpha; // and hides what shone behind it
        gl.Enable(EnableCap.Blend);
        gl.BlendFuncSeparate(Factor(blending.Source), Factor(blending.Target),
            covers && isCut ? BlendingFactor.One : BlendingFactor.Zero,
            covers ? BlendingFactor.OneMinusSrcAlpha : BlendingFactor.One);
    }

    static BlendingFactor Factor(BlendFactor factor) => factor switch
    {
        BlendFactor.Zero => BlendingFactor.Zero,
        BlendFactor.One => BlendingFactor.One,
        BlendFactor.DstColor => BlendingFactor.DstColor,
        BlendFactor.SrcColor => BlendingFactor.SrcColor,
        BlendFactor.OneMinusDstColor => BlendingFactor.OneMinusDstColor,
        BlendFactor.SrcAlpha => BlendingFactor.SrcAlpha,
        BlendFactor.OneMinusSrcColor => BlendingFactor.OneMinusSrcColor,
        BlendFactor.DstAlpha => BlendingFactor.DstAlpha,
        BlendFactor.OneMinusDstAlpha => BlendingFactor.OneMinusDstAlpha,
        _ => BlendingFactor.OneMinusSrcAlpha,
    };

    GpuProgram ProgramFor(Shader shader, bool isOpaque)
    {
        if (programs.TryGetValue((shader, isOpaque), out var program)) return program;
        List<string> switches = [$"LOOKS {quality.ShadowLooks}", $"LAMPS {quality.Lamps}"];
        if (shader.IsLit) switches.Add("LIT");
        if (shader == Shader.Dissolve) switches.Add("DISSOLVE");
        if (shader == Shader.Ripple) switches.Add("RIPPLE");
        if (shader == Shader.Plant) switches.Add("WIND");
        if (shader == Shader.Water) switches.Add("WAVES");
        if (isOpaque) switches.Add("OPAQUE");
        return programs[(shader, isOpaque)] = new(gl, "surface.vert", "surface.frag", [.. switches]);
    }

    public void Dispose()
    {
        shadow.Dispose();
        foreach (var program in programs.Values) program.Dispose();
        white.Unload();
    }
}

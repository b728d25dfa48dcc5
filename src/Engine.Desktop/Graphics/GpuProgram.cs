using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>
/// A program of the graphics device, from the files in Shaders. Its uniforms are found once, by name.
/// </summary>
sealed class GpuProgram : IDisposable
{
    readonly GL gl;
    readonly uint program;
    readonly Dictionary<string, int> places = [];

    /// <param name="defines">Switches that the files ask for, such as "LIT", or "TAPS 2".</param>
    public GpuProgram(GL gl, string vertex, string fragment, params ReadOnlySpan<string> defines)
    {
        this.gl = gl;
        var head = Read("frame.glsl") + string.Concat(defines.ToArray().Select(define => $"#define {define}\n"));
        program = gl.CreateProgram();
        foreach (var (type, file) in new[] { (ShaderType.VertexShader, vertex), (ShaderType.FragmentShader, fragment) })
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, head + Read(file));
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
                throw new InvalidOperationException($"{file}: {gl.GetShaderInfoLog(shader)}");
            gl.AttachShader(program, shader);
            gl.DeleteShader(shader);
        }
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{vertex}, {fragment}: {gl.GetProgramInfoLog(program)}");
        var frame = gl.GetUniformBlockIndex(program, "Frame");
        if (frame != uint.MaxValue) gl.UniformBlockBinding(program, frame, 0);
    }

    static string Read(string file)
    {
        using var stream = typeof(GpuProgram).Assembly.GetManifestResourceStream(file)!;
        return new StreamReader(stream).ReadToEnd();
    }

    public GpuProgram Use()
    {
        gl.UseProgram(program);
        return this;
    }

    int this[string name] => places.TryGetValue(name, out var place) ? place
        : places[name] = gl.GetUniformLocation(program, name);

    public void Set(string name, int value) => gl.Uniform1(this[name], value);
    public void Set(string name, float value) => gl.Uniform1(this[name], value);
    public void Set(string name, Vector2 value) => gl.Uniform2(this[name], value);
    public void Set(string name, Vector4 value) => gl.Uniform4(this[name], value);
    public unsafe void Set(string name, Matrix4x4 value) => gl.UniformMatrix4(this[name], 1, false, (float*)&value);

    /// <summary>Binds a texture to a unit and has the sampler of that name read it.</summary>
    public void Set(string name, int unit, uint texture, TextureTarget target = TextureTarget.Texture2D)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(target, texture);
        Set(name, unit);
    }

    public void Dispose() => gl.DeleteProgram(program);
}

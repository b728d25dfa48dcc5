using Silk.NET.OpenGL;

namespace Engine.Desktop;

static class ShaderProgram
{
    /// <summary>Builds the program of two files that lie beside the code: "quad.vert" and "quad.frag".</summary>
    public static uint Load(GL gl, string name)
    {
        var program = gl.CreateProgram();
        foreach (var (type, ending) in new[] { (ShaderType.VertexShader, "vert"), (ShaderType.FragmentShader, "frag") })
        {
            var shader = gl.CreateShader(type);
            gl.ShaderSource(shader, Source($"{name}.{ending}"));
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
                throw new InvalidOperationException($"{name}.{ending}: {gl.GetShaderInfoLog(shader)}");
            gl.AttachShader(program, shader);
            gl.DeleteShader(shader); // it goes when the program does
        }
        gl.LinkProgram(program);
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{name}: {gl.GetProgramInfoLog(program)}");
        return program;
    }

    static string Source(string file)
    {
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(file)
            ?? throw new FileNotFoundException($"There is no shader {file}.");
        return new StreamReader(stream).ReadToEnd();
    }
}

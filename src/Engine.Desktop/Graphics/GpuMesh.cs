using System.Runtime.CompilerServices;
using Engine.Graphics;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>The graphics device's copy of a mesh.</summary>
sealed unsafe class GpuMesh : DeviceCopy
{
    readonly GL gl;
    readonly uint layout, vertices, indices;
    int version = -1;

    GpuMesh(GL gl)
    {
        this.gl = gl;
        (layout, vertices, indices) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        nint offset = 0;
        foreach (var (place, count) in new[] { (0u, 3), (1u, 3), (2u, 2), (3u, 4) }) // position, normal, uv, colour
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(place, count, VertexAttribPointerType.Float, false, (uint)Unsafe.SizeOf<Vertex>(),
                (void*)offset);
            offset += count * sizeof(float);
        }
    }

    /// <summary>The up-to-date copy that belongs to a window.</summary>
    public static GpuMesh Of(GL gl, Mesh mesh)
    {
        if (mesh.DeviceCopy is not GpuMesh copy || copy.gl != gl) mesh.DeviceCopy = copy = new(gl);
        if (copy.version != mesh.Version) copy.Load(mesh);
        return copy;
    }

    void Load(Mesh mesh)
    {
        version = mesh.Version;
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertices);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Indices, BufferUsageARB.StaticDraw);
    }

    public void Draw(int first, int count, int instances)
    {
        gl.BindVertexArray(layout);
        gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt,
            (void*)(first * sizeof(int)), (uint)instances);
    }

    protected override void Free()
    {
        gl.DeleteVertexArray(layout);
        gl.DeleteBuffer(vertices);
        gl.DeleteBuffer(indices);
    }
}

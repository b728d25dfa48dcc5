using System.Runtime.InteropServices;
using Engine.Interface;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>Draws all quads of a list with one call for every eight pictures; <c>quad.frag</c> does the work.</summary>
public sealed unsafe class DrawListRenderer : IDrawListRenderer
{
    readonly GL gl;
    readonly uint program, vertices, quads, facts, factTexture, glyphs;
    readonly int toClipPlace;
    readonly Action<int, byte[]> receiveGlyph;

    public DrawListRenderer(GL gl)
    {
        this.gl = gl;
        program = ShaderProgram.Load(gl, "quad");
        toClipPlace = gl.GetUniformLocation(program, "toClip");
        gl.UseProgram(program);
        for (var i = 0; i < DrawList.TexturesPerBatch; i++) gl.Uniform1(gl.GetUniformLocation(program, $"pictures[{i}]"), i);
        gl.Uniform1(gl.GetUniformLocation(program, "glyphs"), GlyphUnit);
        gl.Uniform1(gl.GetUniformLocation(program, "facts"), FactUnit);
        gl.Uniform3(gl.GetUniformLocation(program, "atlas"), GlyphAtlas.Side, GlyphAtlas.Zero, GlyphAtlas.StepsPerPoint);

        (vertices, quads, facts) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(vertices);
        for (uint place = 0; place < FieldCount; place++)
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribDivisor(place, 1);
        }
        gl.BindVertexArray(0);

        factTexture = gl.GenTexture();
        glyphs = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2DArray, glyphs);
        gl.TexImage3D(TextureTarget.Texture2DArray, 0, InternalFormat.R8, GlyphAtlas.Side, GlyphAtlas.Side,
            GlyphAtlas.Capacity, 0, PixelFormat.Red, PixelType.UnsignedByte, null);
        foreach (var filter in new[] { TextureParameterName.TextureMinFilter, TextureParameterName.TextureMagFilter })
            gl.TexParameter(TextureTarget.Texture2DArray, filter, (int)GLEnum.Linear);
        foreach (var wrap in new[] { TextureParameterName.TextureWrapS, TextureParameterName.TextureWrapT })
            gl.TexParameter(TextureTarget.Texture2DArray, wrap, (int)GLEnum.ClampToEdge);
        receiveGlyph = (cell, field) => gl.TexSubImage3D<byte>(TextureTarget.Texture2DArray, 0, 0, 0, cell,
            GlyphAtlas.Side, GlyphAtlas.Side, 1, PixelFormat.Red, PixelType.UnsignedByte, field);
    }

    const int GlyphUnit = DrawList.TexturesPerBatch, FactUnit = GlyphUnit + 1;

    /// <summary>A quad reaches the shader in fields of four numbers; the last two hold whole ones.</summary>
    const uint FieldCount = 10, WholeFields = 2;

    public void Draw(DrawList list, in Matrix4x4 toClip)
    {
        if (list.Quads.IsEmpty) return;
        gl.BindTexture(TextureTarget.Texture2DArray, glyphs);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        list.Glyphs.Deliver(receiveGlyph);

        gl.UseProgram(program);
        fixed (Matrix4x4* matrix = &toClip) gl.UniformMatrix4(toClipPlace, 1, false, (float*)matrix);
        gl.BindVertexArray(vertices);
        Fill(BufferTargetARB.ArrayBuffer, quads, list.Quads);
        Fill(BufferTargetARB.TextureBuffer, facts, CollectionsMarshal.AsSpan(list.Facts));
        Bind(FactUnit, TextureTarget.TextureBuffer, factTexture);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, facts);
        Bind(GlyphUnit, TextureTarget.Texture2DArray, glyphs);
        foreach (var texture in list.Textures) PictureCopy.For(gl, texture); // a new copy takes over a binding
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);

        for (var i = 0; i < list.Batches.Count; i++)
        {
            var (first, firstTexture) = list.Batches[i];
            var isLast = i + 1 == list.Batches.Count;
            var end = isLast ? list.Quads.Length : list.Batches[i + 1].FirstQuad;
            var endTexture = isLast ? list.Textures.Count : list.Batches[i + 1].FirstTexture;
            for (var t = endTexture - 1; t >= firstTexture; t--) // a new one is loaded through the first unit
                Bind(t - firstTexture, TextureTarget.Texture2D, PictureCopy.For(gl, list.Textures[t]));
            DrawQuads(first, end - first);
        }
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindVertexArray(0);
        gl.UseProgram(0);
    }

    void DrawQuads(int first, int count)
    {
        if (count == 0) return;
        const int fieldSize = 16, stride = (int)FieldCount * fieldSize;
        for (uint place = 0; place < FieldCount; place++)
        {
            var offset = (void*)(first * stride + place * fieldSize);
            if (place < FieldCount - WholeFields)
                gl.VertexAttribPointer(place, 4, VertexAttribPointerType.Float, false, stride, offset);
            else gl.VertexAttribIPointer(place, 4, VertexAttribIType.UnsignedInt, stride, offset);
        }
        gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)count);
    }

    void Fill<T>(BufferTargetARB target, uint buffer, ReadOnlySpan<T> data) where T : unmanaged
    {
        gl.BindBuffer(target, buffer);
        gl.BufferData(target, data, BufferUsageARB.StreamDraw);
    }

    void Bind(int unit, TextureTarget target, uint texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(target, texture);
    }

    public void Dispose()
    {
        gl.DeleteProgram(program);
        gl.DeleteVertexArray(vertices);
        gl.DeleteBuffer(quads);
        gl.DeleteBuffer(facts);
        gl.DeleteTexture(factTexture);
        gl.DeleteTexture(glyphs);
    }
}

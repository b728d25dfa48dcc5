using System.Runtime.InteropServices;
using Engine.Interface;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>Draws all quads of a list with one call for every eight pictures; <c>quad.frag</c> does the work.</summary>
public sealed unsafe class DrawListRenderer : IDisposable
{
    readonly GL gl;
    readonly GpuProgram program;
    readonly uint vertices, quads, facts, factTexture, glyphs;
    readonly Action<int, byte[]> receiveGlyph;

    public DrawListRenderer(GL gl)
    {
        this.gl = gl;
        program = new GpuProgram(gl, "quad.vert", "quad.frag").Use();
        for (var i = 0; i < DrawList.TexturesPerBatch; i++) program.Set($"pictures[{i}]", i);
        program.Set("atlas", new Vector4(GlyphAtlas.Side, GlyphAtlas.Zero, GlyphAtlas.StepsPerPoint, 0));

        (vertices, quads, facts) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(vertices);
        for (uint place = 0; place < FieldCount; place++)
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribDivisor(place, 1);
        }
        gl.BindVertexArray(0);

        factTexture = gl.GenTexture();
        gl.BindBuffer(BufferTargetARB.TextureBuffer, facts);
        gl.BindTexture(TextureTarget.TextureBuffer, factTexture);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, facts);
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

    /// <summary>
    /// Draws a list into the bound frame buffer. A canvas that stands in the world is drawn alike, in perspective.
    /// </summary>
    /// <param name="toClip">From the list's pixels, y down, to clip space.</param>
    public void Draw(DrawList list, in Matrix4x4 toClip)
    {
        if (list.Quads.IsEmpty) return;
        gl.BindTexture(TextureTarget.Texture2DArray, glyphs);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        list.Glyphs.Deliver(receiveGlyph);

        program.Use().Set("pixelsToClip", toClip);
        gl.BindVertexArray(vertices);
        Fill(BufferTargetARB.ArrayBuffer, quads, list.Quads);
        Fill(BufferTargetARB.TextureBuffer, facts, CollectionsMarshal.AsSpan(list.Facts));
        foreach (var texture in list.Textures) GpuTexture.Of(gl, texture); // a new one is loaded through the first unit
        program.Set("facts", FactUnit, factTexture, TextureTarget.TextureBuffer);
        program.Set("glyphs", GlyphUnit, glyphs, TextureTarget.Texture2DArray);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);

        for (var i = 0; i < list.Batches.Count; i++)
        {
            var (first, firstTexture) = list.Batches[i];
            var isLast = i + 1 == list.Batches.Count;
            var end = isLast ? list.Quads.Length : list.Batches[i + 1].FirstQuad;
            var endTexture = isLast ? list.Textures.Count : list.Batches[i + 1].FirstTexture;
            for (var t = firstTexture; t < endTexture; t++)
            {
                var copy = GpuTexture.Of(gl, list.Textures[t]);
                gl.ActiveTexture(TextureUnit.Texture0 + t - firstTexture);
                gl.BindTexture(TextureTarget.Texture2D, copy.Id);
            }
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

    public void Dispose()
    {
        program.Dispose();
        gl.DeleteVertexArray(vertices);
        gl.DeleteBuffer(quads);
        gl.DeleteBuffer(facts);
        gl.DeleteTexture(factTexture);
        gl.DeleteTexture(glyphs);
    }
}

using Engine.Graphics;
using Engine.Interface;

namespace Game.Presentation;

/// <summary>
/// A painted sky behind everything that a view sees, with beams of light that slowly turn about a point. It belongs
/// below the object of the view's virtual camera.
/// </summary>
public static class Backdrop
{
    const float Distance = 300;

    /// <param name="fieldOfView">That of the virtual camera.</param>
    /// <param name="center">Where the beams come from, as a share of the picture's height from its middle.</param>
    public static SceneObject Make(Gradient sky, float fieldOfView, float center = 0)
    {
        var height = 2 * Distance * MathF.Tan(fieldOfView * MathF.PI / 360);
        var beams = new Material(Shader.Glow);
        return new SceneObject("Backdrop")
        {
            new MeshRenderer { Mesh = Paint(sky), SharedMaterials = [new(Shader.Unlit)], CastsShadow = false },
            new SceneObject("Beams")
            {
                new MeshRenderer { Mesh = Beams(), SharedMaterials = [beams], CastsShadow = false },
                new RotateAroundSelf { rotateDir = Vector3.UnitZ, rotateSpeed = 3 },
            }.At(new(0, center, -0.01f)),
        }.At(new(0, 0, Distance), default, height);
    }

    /// <summary>A sheet of height 1, wide enough for any screen.</summary>
    static Mesh Paint(Gradient sky)
    {
        const int bands = 32;
        var builder = new MeshBuilder();
        for (var band = 0; band < bands; band++)
            builder.Quad(At(band, -1), At(band, 1), At(band + 1, 1), At(band + 1, -1));
        return builder.Build();

        Vertex At(int band, float x)
        {
            var y = (float)band / bands;
            return new(new(x, (0.5f - y) * 1.04f, 0), -Vector3.UnitZ, default, sky.At(y).ToLinear());
        }
    }

    static Mesh Beams()
    {
        const int count = 14;
        var builder = new MeshBuilder();
        for (var i = 0; i < count; i++)
        {
            var (turn, width) = (i * MathF.Tau / count, MathF.Tau / count * 0.25f);
            builder.Triangle(Point(turn, 0, 0.16f), Point(turn - width, 0.9f, 0), Point(turn + width, 0.9f, 0));
        }
        return builder.Build();

        static Vertex Point(float turn, float length, float light)
        {
            var (sin, cos) = MathF.SinCos(turn);
            return new(new(sin * length, cos * length, 0), -Vector3.UnitZ, default, new(1, 1, 1, light));
        }
    }
}

using Engine.Graphics;

namespace Game.Presentation;

/// <summary>A straight beam of light along +z: a white core between two crossed bands of glow.</summary>
static class Beam
{
    const float Core = 0.045f, Glow = 0.24f;

    public static MeshRenderer Renderer(float length, bool isEnemy)
    {
        var builder = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitY])
            Band(side * -Core, 1, side * Core, 1);
        var core = builder.Build().Indices.Length;
        foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, Vector3.UnitY])
        {
            Band(side * -Glow, 0, default, 1);
            Band(default, 1, side * Glow, 0);
        }
        var made = builder.Build();
        return new()
        {
            Mesh = new(made.Vertices, made.Indices, ..core, core..) { IsTwoSided = true }, CastsShadow = false,
            SharedMaterials = [new(Shader.Unlit, "#F4FEFF"), new(Shader.Glow, SideLight.Of(isEnemy).Fade(0.9f))],
        };

        void Band(Vector3 left, float leftLight, Vector3 right, float rightLight) => builder.Quad(At(left, leftLight),
            At(left + Vector3.UnitZ * length, leftLight), At(right + Vector3.UnitZ * length, rightLight),
            At(right, rightLight));

        static Vertex At(Vector3 place, float light) => new(place, Vector3.UnitY, default, new(light));
    }
}

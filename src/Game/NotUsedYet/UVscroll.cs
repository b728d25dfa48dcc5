using Engine.Graphics;

namespace GameCore;

/// <summary>Lets the texture of a material flow, as on water and conveyor belts.</summary>
public sealed class UVscroll : Scenelet
{
    public int materialId;

    // Textures a second
    public float scrollSpeedX = 0.5f, scrollSpeedY = 0.5f;

    Renderer rend = null!;

    protected override void OnStart() => rend = Self.Require<Renderer>();

    protected override void OnUpdate()
    {
        var time = World.Time.Now; // wrapped, or a long run would make it coarse
        var (x, y) = (time * scrollSpeedX % 1, time * scrollSpeedY % 1);
        rend.Materials[materialId].TextureOffset = new((float)x, (float)y);
    }
}

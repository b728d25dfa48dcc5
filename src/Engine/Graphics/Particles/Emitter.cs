namespace Engine.Graphics;

/// <summary>Where particles begin and which way they fly, in the space of their system. Forward is +z.</summary>
public abstract record Emitter
{
    public abstract (Vector3 Place, Vector3 Way) Pick(RandomSource random);

    /// <summary>Around +z, spread by up to some degrees, from a disc.</summary>
    public sealed record Cone(float Degrees = 15, float Radius = 0) : Emitter
    {
        public override (Vector3, Vector3) Pick(RandomSource random)
        {
            var spot = random.InsideCircle();
            var (sin, cos) = MathF.SinCos(Degrees * MathF.PI / 180 * spot.Length());
            var side = spot.LengthSquared() < 1e-8f ? Vector2.Zero : Vector2.Normalize(spot);
            return (new(spot * Radius, 0), new(side * sin, cos));
        }
    }

    /// <summary>From the middle outwards, in all directions or only upwards.</summary>
    public sealed record Ball(float Radius = 0, bool IsHalf = false) : Emitter
    {
        public override (Vector3, Vector3) Pick(RandomSource random)
        {
            var way = random.Direction();
            if (IsHalf) way.Y = MathF.Abs(way.Y);
            return (way * Radius, way);
        }
    }

    /// <summary>Upwards, from anywhere on a disc that lies on the ground.</summary>
    public sealed record Ground(float Radius) : Emitter
    {
        public override (Vector3, Vector3) Pick(RandomSource random)
        {
            var spot = random.InsideCircle() * Radius;
            return (new(spot.X, 0, spot.Y), Vector3.UnitY);
        }
    }

    /// <summary>Along +z, from anywhere in a box around the middle.</summary>
    public sealed record Box(Vector3 Size) : Emitter
    {
        public override (Vector3, Vector3) Pick(RandomSource random) =>
            (Size * new Vector3(random.Value() - 0.5f, random.Value() - 0.5f, random.Value() - 0.5f), Vector3.UnitZ);
    }
}

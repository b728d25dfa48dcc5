namespace Engine.Physics;

/// <summary>The points within a radius of a turned box, in the world.</summary>
readonly record struct Solid(Vector3 Center, Quaternion Rotation, Vector3 Half, float Radius)
{
    const float Close = 1e-3f;

    /// <summary>The distance beyond which no point of it is from its centre.</summary>
    public float Reach => Half.Length() + Radius;

    /// <summary>The point of the core box nearest to another point.</summary>
    Vector3 Nearest(Vector3 point)
    {
        var local = Vector3.Transform(point - Center, Quaternion.Conjugate(Rotation));
        return Center + Vector3.Transform(Vector3.Clamp(local, -Half, Half), Rotation);
    }

    public float DistanceTo(Vector3 point) => Math.Max(0, Vector3.Distance(point, Nearest(point)) - Radius);

    /// <summary>
    /// Whether two solids touch. The nearest points of two convex bodies are found by going back and forth between
    /// them.
    /// </summary>
    public bool Touches(in Solid other)
    {
        var reach = Radius + other.Radius;
        if (Vector3.DistanceSquared(Center, other.Center) > (Reach + other.Reach) * (Reach + other.Reach)) return false;
        var (here, last) = (Nearest(other.Center), float.MaxValue);
        for (var i = 0; i < 32; i++)
        {
            var there = other.Nearest(here);
            here = Nearest(there);
            var distance = Vector3.Distance(here, there);
            if (distance <= reach + Close) return true;
            if (last - distance < 1e-5f) return false;
            last = distance;
        }
        return false;
    }

    /// <summary>
    /// How far along a ray a ball of some radius meets the solid; null when it doesn't within the distance. The ball
    /// steps forward by the gap that is left, which never takes it through anything.
    /// </summary>
    public float? Meet(in Ray ray, float distance, float ball)
    {
        var toCenter = Center - ray.Origin;
        var along = Math.Clamp(Vector3.Dot(toCenter, ray.Direction), 0, distance);
        if (Vector3.Distance(ray.At(along), Center) > Reach + ball) return null;
        return Half == default
            ? MeetBall(toCenter, ray.Direction, distance, Radius + ball)
            : MeetBox(ray, distance, ball);
    }

    static float? MeetBall(Vector3 toCenter, Vector3 way, float distance, float radius)
    {
        var along = Vector3.Dot(toCenter, way);
        var aside = toCenter.LengthSquared() - along * along;
        if (toCenter.LengthSquared() <= radius * radius) return 0;
        if (aside > radius * radius) return null;
        var met = along - MathF.Sqrt(radius * radius - aside);
        return met >= 0 && met <= distance ? met : null;
    }

    float? MeetBox(in Ray ray, float distance, float ball)
    {
        // The flatter it comes in, the smaller its steps.
        for (var (at, i) = (0f, 0); i < 1000 && at <= distance; i++)
        {
            var gap = Vector3.Distance(ray.At(at), Nearest(ray.At(at))) - Radius - ball;
            if (gap <= Close) return at;
            at += gap;
        }
        return null;
    }
}

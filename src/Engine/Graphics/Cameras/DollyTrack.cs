namespace Engine.Graphics;

/// <summary>A smooth path through points, which a virtual camera rides along.</summary>
public sealed class DollyTrack : Scenelet
{
    /// <summary>In the space of the track's object.</summary>
    public IReadOnlyList<Vector3> Points { get; set; } = [];

    /// <summary>The place at a share of the way, from 0 at the first point to 1 at the last.</summary>
    public Vector3 At(float share)
    {
        if (Points.Count == 0) return Self.Position;
        var place = Math.Clamp(share, 0, 1) * (Points.Count - 1);
        var i = Math.Min((int)place, Math.Max(0, Points.Count - 2));
        var (a, b, c, d) = (Point(i - 1), Point(i), Point(i + 1), Point(i + 2));
        var t = place - i;
        return Self.ToWorld(b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))));
    }

    Vector3 Point(int index) => Points[Math.Clamp(index, 0, Points.Count - 1)];

    /// <summary>The share of the way that comes nearest to a point; exactly 0 or 1 beyond the ends.</summary>
    public float Nearest(Vector3 point)
    {
        const int steps = 32;
        var (best, least) = (0f, float.MaxValue);
        for (var i = 0; i <= steps; i++) Try(i / (float)steps);
        for (var width = 0.5f / steps; width > 1e-4f; width /= 2)
        {
            Try(Math.Max(0, best - width));
            Try(Math.Min(1, best + width));
        }
        return best;

        void Try(float share)
        {
            var distance = Vector3.DistanceSquared(At(share), point);
            if (distance < least) (best, least) = (share, distance);
        }
    }
}

/// <summary>
/// Places the virtual camera of its object on a track. While the camera follows something, the place moves along with
/// it; otherwise whoever sets <see cref="PathPosition"/> drives.
/// </summary>
public sealed class TrackedDolly : Scenelet
{
    public DollyTrack? Track { get; set; }

    /// <summary>The share of the way, from 0 to 1.</summary>
    public float PathPosition { get; set; }

    /// <summary>Shares of the way that it drives in a second.</summary>
    public float Speed { get; set; } = 1.5f;

    internal Vector3 Ride(SceneObject? target, float seconds)
    {
        if (target is not null)
        {
            var (goal, step) = (Track!.Nearest(target.Position), Speed * seconds);
            var way = goal - PathPosition;
            PathPosition = Math.Abs(way) <= step ? goal : PathPosition + MathF.CopySign(step, way);
        }
        return Track!.At(PathPosition);
    }
}

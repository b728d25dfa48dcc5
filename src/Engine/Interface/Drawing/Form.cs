namespace Engine.Interface;

/// <summary>A corner at a share of an area's size, moved by some units: (0, 0) is the lower left corner.</summary>
public readonly record struct FormCorner(float X, float Y, float Right = 0, float Up = 0);

/// <summary>An outline of up to forty corners that stretches with the area it fills.</summary>
public sealed class Form
{
    readonly FormCorner[] corners;

    public Form(params FormCorner[] corners)
    {
        if (corners.Length is < 3 or > 40) throw new ArgumentException("A form has 3 to 40 corners.", nameof(corners));
        var turn = 0f;
        for (var i = 0; i < corners.Length; i++)
        {
            var (a, b) = (At(corners[i], new(100)), At(corners[(i + 1) % corners.Length], new(100)));
            turn += a.X * b.Y - a.Y * b.X;
        }
        this.corners = turn > 0 ? corners : [.. corners.Reverse()]; // counter-clockwise
    }

    /// <summary>A star that touches the area's sides; its inner corners lie at a share of the radius.</summary>
    public static Form Star(int points, float inner) => new([.. Enumerable.Range(0, points * 2).Select(i =>
    {
        var (angle, radius) = (MathF.PI * i / points, i % 2 == 0 ? 0.5f : 0.5f * inner);
        return new FormCorner(0.5f + MathF.Sin(angle) * radius, 0.5f + MathF.Cos(angle) * radius);
    })]);

    internal int Count => corners.Length;

    static Vector2 At(FormCorner corner, Vector2 size) =>
        new((corner.X - 0.5f) * size.X + corner.Right, (corner.Y - 0.5f) * size.Y + corner.Up);

    /// <summary>The corners from the area's centre, moved inwards, so that growing the form rounds them.</summary>
    internal void Write(Vector2 size, float inset, List<Vector4> points)
    {
        for (var i = 0; i < corners.Length; i++)
        {
            var here = At(corners[i], size);
            var into = Vector2.Normalize(here - At(corners[(i + corners.Length - 1) % corners.Length], size));
            var away = Vector2.Normalize(At(corners[(i + 1) % corners.Length], size) - here);
            var inwards = new Vector2(-into.Y - away.Y, into.X + away.X);
            // The sum of two unit normals grows longer the flatter the corner is.
            points.Add(new(here + inwards * (inset * 2 / Math.Max(0.1f, inwards.LengthSquared())), 0, 0));
        }
    }
}

/*
 * Builds a tube with both ends closed from radius, length and segment counts. Rebuild places rings
 * of points from the ground upwards, joins them with Side and Cap, lets Normals work out the
 * shading from those triangles, and gives the mesh to the MeshRenderer. Changed settings show only
 * after another Rebuild.
 */
using Engine.Graphics;

namespace GameCore;

/// <summary>Gives its object's renderer the mesh of a closed tube that stands on the ground.</summary>
public sealed class ProceduralCylinder : Scenelet
{
    public int radialSegments = 8, heightSegments = 2;
    public float radius = 0.5f, length = 1;

    /// <summary>
    /// Raises the counts in the fields themselves: fewer than 3 columns enclose no area, and 0 rows
    /// would divide by zero.
    /// </summary>
    public void Rebuild()
    {
        (radialSegments, heightSegments) = (Math.Max(3, radialSegments), Math.Max(1, heightSegments));
        var columns = radialSegments + 1; // the last one closes the seam, with a texture coordinate of its own
        var points = new Vector3[columns * (heightSegments + 1)];
        for (var i = 0; i < points.Length; i++)
        {
            // The second remainder puts the seam column exactly on column 0. With 8 segments and 2
            // rows, point 13 is row 1, column 4: half a turn round, at half the length.
            var (sin, cos) = MathF.SinCos(MathF.Tau / radialSegments * (i % columns % radialSegments));
            points[i] = new(cos * radius, i / columns * length / heightSegments, sin * radius);
        }

        int[] triangles = [.. Cap(0, 1), .. Side(columns), .. Cap(points.Length - columns, -1)];
        var normals = Normals(points, triangles);
        var vertices = points.Select((point, i) => new Vertex(point, normals[i],
            new((float)(i % columns) / radialSegments, (float)(i / columns) / heightSegments)));
        Self.Require<MeshRenderer>().Mesh = new Mesh([.. vertices], triangles) { Name = "ProceduralCylinderMesh" };
    }

    IEnumerable<int> Side(int columns)
    {
        for (var row = 1; row <= heightSegments; row++)
            for (var column = 0; column < radialSegments; column++)
            {
                // Row 1, column 0 of 9 columns gives the triangles 9, 10, 0 and 0, 10, 1, both
                // facing outwards.
                var (above, below) = (column + row * columns, column + (row - 1) * columns);
                foreach (var corner in (int[])[above, above + 1, below, below, above + 1, below + 1])
                    yield return corner;
            }
    }

    /// <summary>
    /// Zigzags over a ring, so that no triangle is needlessly thin. A cap seen from above turns the other way.
    /// </summary>
    IEnumerable<int> Cap(int ring, int turn)
    {
        var (high, low, middle) = (radialSegments - 1, 1, 0);
        for (var i = 0; i < radialSegments - 2; i++)
        {
            // Moves in from alternate sides. With 8 segments the corners run 7-0-1, 7-1-2, 6-7-2,
            // 6-2-3, 5-6-3, 5-3-4.
            if (i > 0) middle = i % 2 == 0 ? high-- : low++;
            int[] corners = [high, middle, low];
            foreach (var corner in turn > 0 ? corners : corners.Reverse()) yield return ring + corner;
        }
    }

    static Vector3[] Normals(Vector3[] points, int[] triangles)
    {
        var normals = new Vector3[points.Length];
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            // The cross product is left at its full length, so larger triangles weigh more in the
            // sum. Caps and side share their rim points, whose normals therefore lean between the
            // two.
            var front = Vector3.Cross(points[b] - points[a], points[c] - points[a]);
            foreach (var corner in (ReadOnlySpan<int>)[a, b, c]) normals[corner] += front;
        }
        return [.. normals.Select(Vector3.Normalize)];
    }
}

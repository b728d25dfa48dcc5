namespace Engine.Navigation;

/// <summary>A way over the mesh as its corners, the first being where it begins.</summary>
public sealed class NavigationPath
{
    readonly List<Vector3> corners = [];
    readonly List<int> leaps = []; // the corners from which a link leads to the next one

    public IReadOnlyList<Vector3> Corners => corners;

    /// <summary>False when it ends short of its goal, as near as one can get.</summary>
    public bool IsComplete { get; internal set; }

    /// <summary>Whether the next corner is reached over a link, not by walking.</summary>
    public bool IsLeap(int corner) => leaps.Contains(corner);

    /// <summary>How far it is from a point to the end, by way of the corners from the given one on.</summary>
    public float LengthFrom(Vector3 point, int corner)
    {
        var length = 0f;
        for (; corner < corners.Count; corner++)
        {
            length += Vector3.Distance(point, corners[corner]);
            point = corners[corner];
        }
        return length;
    }

    /// <summary>Whether one who comes from a point has to turn left at a corner (above 0), right (below), or not at all.</summary>
    internal float Turn(Vector3 from, int corner)
    {
        var (here, there) = (corners[corner] - from, corners[corner + 1] - corners[corner]);
        return here.X * there.Z - here.Z * there.X;
    }

    internal void Clear()
    {
        corners.Clear();
        leaps.Clear();
    }

    internal void Add(Vector3 corner)
    {
        if (corners.Count < 2 || Vector3.DistanceSquared(corners[^1], corner) > 1e-6f) corners.Add(corner);
        else corners[^1] = corner;
    }

    internal void Leap() => leaps.Add(corners.Count - 1);

    internal void CopyFrom(NavigationPath other)
    {
        Clear();
        corners.AddRange(other.corners);
        leaps.AddRange(other.leaps);
        IsComplete = other.IsComplete;
    }
}

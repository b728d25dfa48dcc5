namespace Engine;

/// <summary>A half line. The direction has the length 1.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>The distance to the level plane at a height; null when the ray never meets it.</summary>
    public float? ToHeight(float height)
    {
        var distance = (height - Origin.Y) / Direction.Y;
        return float.IsFinite(distance) && distance >= 0 ? distance : null;
    }
}

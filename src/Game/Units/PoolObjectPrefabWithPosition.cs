namespace Units;

/// <summary>Something that appears where a unit comes or goes.</summary>
public sealed record PoolObjectPrefabWithPosition(string PoolObjectPrefab)
{
    /// <summary>Where it appears; at the unit itself unless told otherwise.</summary>
    public SceneObject? Point { get; init; }
    public Vector3 SizeMultiplier { get; init; } = Vector3.One;

    /// <summary>The server leaves it behind as a unit of the same team.</summary>
    public bool isDeathDamage { get; init; }
}

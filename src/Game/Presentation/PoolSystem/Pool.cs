using System.Text.Json.Serialization;

namespace PoolSystem;

/// <summary>Copies of one template that are used again and again. A pool only grows.</summary>
public sealed class Pool
{
    /// <summary>The template; the pool goes by its name.</summary>
    public required AssetReference prefab;

    /// <summary>How many copies there are from the start.</summary>
    public int startingQuantity = 10;

    internal Template? template;

    /// <summary>The copies in the order of their making: free while inactive.</summary>
    [JsonIgnore] public readonly List<PoolObject> pooledObjects = [];

    /// <summary>The object below which free copies rest.</summary>
    [JsonIgnore] public SceneObject? startingParent;

    /// <summary>The same pool for another scene, still empty.</summary>
    public static Pool CopyOf(Pool pool) => new() { prefab = pool.prefab, startingQuantity = pool.startingQuantity };
}

/// <summary>Pools that belong together, such as those of all explosions.</summary>
public sealed class PoolPack : Asset
{
    public List<Pool> pools = [];
}

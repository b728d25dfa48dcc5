namespace PoolSystem;

/// <summary>
/// The pools of a scene: short-lived objects are handed out of them and come back, so that none is made while a battle
/// runs. They are filled when the scene first asks for one.
/// </summary>
public sealed class ObjectPooler : AutoSingleton<ObjectPooler>
{
    /// <summary>Pools that only this scene has.</summary>
    public List<Pool> extraPools = [];

    public PoolProfile? poolProfile;

    readonly Dictionary<string, Pool> allPools = new(StringComparer.Ordinal);

    protected override void OnInitiate()
    {
        poolProfile ??= PoolProfile.Of(World.Scenes.Active.Name);
        var packed = poolProfile?.LoadReferenceFromInGameResources().SelectMany(pack => pack.pools) ?? [];
        foreach (var pool in packed.Concat(extraPools)) Fill(Pool.CopyOf(pool));
    }

    void Fill(Pool pool)
    {
        if (World.Content.Find<Template>(pool.prefab.Key) is not { } template)
        {
            World.Logger.Error($"{World.Scenes.Active.Name} has a pool of {pool.prefab}, but has not loaded it.");
            return;
        }
        if (!allPools.TryAdd(template.Name, pool)) return;
        pool.template = template;
        Self.Add(pool.startingParent = new SceneObject(template.Name));
        for (var i = 0; i < pool.startingQuantity; i++) Grow(pool, i).Self.Active = false;
    }

    /// <summary>
    /// A free copy of the template of that name, or a new one when all are in use; none when there is no such pool.
    /// </summary>
    public SceneObject? Spawn(string poolName, Vector3 position, Quaternion rotation,
        SceneObject? parentTransform = null)
    {
        if (!allPools.TryGetValue(poolName, out var pool))
        {
            World.Logger.Error(
                $"There's no pool named \"{poolName}\"! Check the spelling or add a new pool with that name.");
            return null;
        }
        // A copy may have died with the object that it was given to.
        pool.pooledObjects.RemoveAll(static copy => copy.IsDestroyed);
        var copy = pool.pooledObjects.Find(static copy => !copy.Self.Active)
            ?? Grow(pool, pool.startingParent!.Children.Count + 1);
        copy.Self.Active = true;
        copy.Self.LocalPosition = position;
        copy.Self.LocalRotation = rotation;
        if (parentTransform.Exists()) copy.Self.SetParent(parentTransform, keepWorldPose: false);
        copy.PoolSpawn();
        return copy.Self;
    }

    static PoolObject Grow(Pool pool, int number)
    {
        var copy = pool.template!.Instantiate(parent: pool.startingParent).Require<PoolObject>();
        copy.Name = $"{pool.template.Name} {number}";
        copy.Parent = pool.startingParent;
        pool.pooledObjects.Add(copy);
        return copy;
    }
}

namespace PoolSystem;

/// <summary>Marks a template whose copies are pooled, and brings a copy back to its pool.</summary>
public class PoolObject : ModifiedScenelet
{
    /// <summary>Undoes whatever was done to the copy's size.</summary>
    public bool resetScaleOnPool;

    /// <summary>Has every copy return by itself, <see cref="delay"/> seconds after it was handed out.</summary>
    public bool poolAfterDelay;
    public float delay;

    Vector3 defaultScale;

    /// <summary>Where the copy rests.</summary>
    public SceneObject? Parent { get; set; }

    protected override void OnCreated() => defaultScale = Self.LocalScale;

    public virtual void GoToPool(float delay) => Delay(delay, GoToPool);

    public virtual void GoToPool()
    {
        CancelAll();
        if (resetScaleOnPool) Self.LocalScale = defaultScale;
        Self.SetParent(Parent);
        Self.Active = false;
        foreach (var component in Self.Components) (component as IPoolable)?.OnGoToPool();
    }

    /// <summary>Returns the copy after a delay that replaces all earlier ones.</summary>
    public void ManuelPoolAfterDelay(float delay)
    {
        CancelAll();
        GoToPool(delay);
    }

    public virtual void PoolSpawn()
    {
        foreach (var component in Self.Components) (component as IPoolable)?.OnPoolSpawn();
        if (poolAfterDelay) GoToPool(delay);
    }
}

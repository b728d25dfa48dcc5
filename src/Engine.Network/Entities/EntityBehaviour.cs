namespace Engine.Network;

/// <summary>A component of an entity.</summary>
public abstract class EntityBehaviour : Scenelet
{
    NetworkEntity? entity;

    /// <summary>The entity; none on a copy that is no entity.</summary>
    public NetworkEntity? Entity => entity.OrNone();

    internal virtual void Join(NetworkEntity entity) => this.entity = entity;

    /// <summary>The entity and all its components know each other.</summary>
    protected internal virtual void OnInitialized() { }

    /// <summary>
    /// The entity exists from now on. On its owner this happens inside the call that creates it; elsewhere its state
    /// still holds nothing, and callbacks that are added here hear of the first values.
    /// </summary>
    protected internal virtual void OnAttached() { }

    /// <summary>The entity ends. Its last state has arrived before.</summary>
    protected internal virtual void OnDetached() { }

    /// <summary>Every step of game time on the owner, after the components' own steps.</summary>
    protected internal virtual void OnSimulateOwner() { }
}

/// <summary>A component of an entity whose state is of a known type.</summary>
public abstract class EntityBehaviour<T> : EntityBehaviour where T : class, IEntityState
{
    T? state;

    /// <summary>The entity's state. It stays readable after the entity's end.</summary>
    public T State => state ?? throw new InvalidOperationException($"{Name} is no entity.");

    internal override void Join(NetworkEntity entity)
    {
        base.Join(entity);
        state = entity.State as T
            ?? throw new InvalidOperationException($"{entity} has no {typeof(T).Name}, which {GetType().Name} needs.");
    }
}

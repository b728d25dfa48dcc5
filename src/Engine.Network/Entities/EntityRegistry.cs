namespace Engine.Network;

/// <summary>Where entities come from: the game's templates, by number.</summary>
public interface IEntityTemplates
{
    /// <summary>The loaded template, or none.</summary>
    Template? LoadPrefab(int id);

    SceneObject Instantiate(int id, Vector3 position, Quaternion rotation);

    void Destroy(SceneObject copy);
}

/// <summary>The entities of a world. The server makes, simulates and ends them; clients follow.</summary>
public sealed class EntityRegistry(Network network)
{
    readonly NetworkEntity?[] byId = new NetworkEntity?[NetworkId.Limit];
    readonly List<NetworkEntity?> inOrder = []; // of attaching; an ended one leaves a hole until the next step
    int lastId;

    /// <summary>Set by the game before the first entity is made.</summary>
    public IEntityTemplates? Templates { get; set; }

    public NetworkEntity? Find(NetworkId id) => (uint)id.Value < NetworkId.Limit ? byId[id.Value] : null;

    public int Count { get; private set; }

    /// <summary>
    /// Makes an entity from a template. Its components are attached when this returns; fill its state then.
    /// </summary>
    public NetworkEntity Instantiate(int templateId, Vector3 position = default, Quaternion rotation = default)
    {
        if (!network.IsServer) throw new NetworkException("Only the server makes entities.");
        var entity = Build(templateId, position, rotation);
        Attach(entity, FreeId(), templateId, isOwner: true);
        return entity;
    }

    internal NetworkEntity Build(int templateId, Vector3 position, Quaternion rotation)
    {
        if (Templates?.LoadPrefab(templateId) is null)
            throw new NetworkException($"The template {templateId} is not loaded.");
        var copy = Templates.Instantiate(templateId, position, rotation == default ? Quaternion.Identity : rotation);
        return copy.Require<NetworkEntity>();
    }

    internal void Attach(NetworkEntity entity, NetworkId id, int templateId, bool isOwner)
    {
        byId[id.Value] = entity;
        inOrder.Add(entity);
        Count++;
        network.Server?.Announce(entity); // its values are read at the end of the tick, when the caller has filled them
        entity.Attach(id, templateId, isOwner);
        network.Listeners.Tell(l => l.OnEntityAttached(entity));
    }

    NetworkId FreeId()
    {
        for (var tries = 1; tries < NetworkId.Limit; tries++)
        {
            lastId = lastId % (NetworkId.Limit - 1) + 1;
            if (byId[lastId] is null) return new(lastId);
        }
        throw new NetworkException($"There are {Count} entities already.");
    }

    /// <summary>
    /// Ends an entity on all peers, at once or after some seconds of game time. Once is enough; more do no harm.
    /// </summary>
    public void Destroy(NetworkEntity? entity, double delay = 0)
    {
        if (entity == null) return;
        if (delay > 0)
        {
            entity.World.Scheduler.After(delay, () => Destroy(entity));
            return;
        }
        Remove(entity);
        if (Templates is { } templates) templates.Destroy(entity.Self);
        else entity.Self.Destroy();
    }

    /// <summary>An entity has ended here.</summary>
    internal void Remove(NetworkEntity entity)
    {
        if (!ReferenceEquals(Find(entity.Id), entity)) return;
        entity.Detach();
        network.Listeners.Tell(l => l.OnEntityDetached(entity));
        byId[entity.Id.Value] = null;
        inOrder[inOrder.IndexOf(entity)] = null;
        Count--;
        network.Server?.Withdraw(entity);
    }

    internal void Changed(NetworkEntity entity, ushort properties) => network.Server?.Changed(entity, properties);

    /// <summary>All entities in the order of their attaching.</summary>
    internal ReadOnlySpan<NetworkEntity?> All => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(inOrder);

    internal void Simulate()
    {
        if (inOrder.Count > Count) inOrder.RemoveAll(static entity => entity is null);
        var end = inOrder.Count; // who joins now begins with the next step
        for (var i = 0; i < end; i++) inOrder[i]?.Simulate();
    }

    /// <summary>Looks where the bound objects of all own entities are.</summary>
    internal void Sample()
    {
        foreach (var entity in All)
        {
            if (entity?.State.Motion is not { } transform) continue;
            ref var slot = ref entity.State.Slots[transform.Index];
            var now = transform.Take(slot.Bits);
            if (now == slot.Bits) continue;
            slot.Bits = now;
            Changed(entity, (ushort)(1 << transform.Index));
        }
    }

    internal void Show(double time)
    {
        foreach (var entity in All) entity?.State.Motion?.Show(time);
    }

    /// <summary>Ends what the server had made, once there is no server any more.</summary>
    internal void Clear()
    {
        for (var i = inOrder.Count - 1; i >= 0; i--) Destroy(inOrder[i]);
    }
}

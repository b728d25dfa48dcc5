namespace Engine.Network;

/// <summary>
/// The number by which all peers know an entity; 0 names none. Numbers come round only after a long time.
/// </summary>
public readonly record struct NetworkId(int Value)
{
    internal const int Width = 10;
    public const int Limit = 1 << Width;

    public override string ToString() => $"#{Value}";
}

/// <summary>
/// Makes its scene object an entity that exists on all peers. In a template it is off, so that a plain copy of the
/// template, such as a ghost that shows where a card will land, is none.
/// </summary>
public sealed class NetworkEntity : Scenelet
{
    readonly StateType type;
    EntityBehaviour[] behaviours = [];

    public NetworkEntity(StateType type)
    {
        this.type = type;
        Enabled = false;
    }

    public NetworkId Id { get; private set; }

    /// <summary>The number of the template that it was made from.</summary>
    public int TemplateId { get; private set; }

    /// <summary>Between its attaching and its detaching.</summary>
    public bool IsAttached { get; private set; }

    /// <summary>Whether it is simulated here, and its state written.</summary>
    public bool IsOwner { get; private set; }

    public EntityState State => field ??= type.Create();

    /// <summary>Clients have been told of it.</summary>
    internal bool IsAnnounced { get; set; }

    /// <summary>Tells the components of the object, and those below it, that they are part of an entity.</summary>
    internal void Attach(NetworkId id, int templateId, bool isOwner)
    {
        (Id, TemplateId, IsOwner) = (id, templateId, isOwner);
        State.Entity = this;
        Enabled = true;
        IsAttached = true;
        behaviours = [.. Self.GetAll<EntityBehaviour>(inactiveToo: true)];
        foreach (var behaviour in behaviours) behaviour.Join(this);
        foreach (var behaviour in behaviours) Tell(behaviour, static b => b.OnInitialized());
        foreach (var behaviour in behaviours) Tell(behaviour, static b => b.OnAttached());
    }

    internal void Detach()
    {
        if (!IsAttached) return;
        foreach (var behaviour in behaviours) Tell(behaviour, static b => b.OnDetached());
        IsAttached = false;
    }

    internal void Simulate()
    {
        foreach (var behaviour in behaviours)
            if (!behaviour.IsDestroyed) Tell(behaviour, static b => b.OnSimulateOwner());
    }

    internal void Dispatch(NetworkEvent evnt)
    {
        foreach (var behaviour in behaviours) Listeners.Dispatch(evnt, behaviour);
    }

    void Tell(EntityBehaviour behaviour, Action<EntityBehaviour> news)
    {
        try
        {
            news(behaviour);
        }
        catch (Exception error)
        {
            World.Logger.Exception(error, behaviour);
        }
    }

    internal void Changed(int property)
    {
        if (IsAttached) World.Slot<Network>().Entities.Changed(this, (ushort)(1 << property));
    }

    /// <summary>
    /// All that a client needs to make it: its place without loss, and every value that a new state doesn't hold.
    /// </summary>
    internal void WriteCreation(Packet packet)
    {
        packet.Bits(Id.Value, NetworkId.Width);
        packet.Bits(TemplateId, 16);
        packet.Bits(type.Id, RecordType.IdWidth);
        packet.Vector(Self.Position);
        packet.Rotation(Self.Rotation);
        type.Write(packet, State.Slots, State.Filled, int.MaxValue);
    }

    internal void WriteEnd(Packet packet)
    {
        packet.Bits(Id.Value, NetworkId.Width);
        type.Write(packet, State.Slots, type.AllProperties, int.MaxValue);
    }

    /// <summary>However the object ends, the entity ends with it, everywhere.</summary>
    protected override void OnDestroyed() => World.Slot<Network>().Entities.Remove(this);

    public override string ToString() => $"{Name} {Id}";
}

namespace Engine.Network;

/// <summary>Who receives an event that is aimed at nobody in particular.</summary>
public enum GlobalTargets : byte
{
    Everyone = 2,
    Others = 4,
    OnlyServer = 6,
    AllClients = 8,
    SpecificConnection = 10,
    OnlySelf = 12,
}

/// <summary>
/// Who receives an event that is aimed at an entity. Owner and controller of every entity is the server.
/// </summary>
public enum EntityTargets : byte
{
    Everyone = 1,
    EveryoneExceptOwner = 3,
    EveryoneExceptController = 5,
    OnlyController = 7,
    OnlyOwner = 9,
    OnlySelf = 11,
    EveryoneExceptOwnerAndController = 13,
    OnlyOwnerAndController = 15,
}

public enum Reliability : byte { Unreliable, ReliableOrdered }

/// <summary>
/// Something that happens once and is told to others. Create it, fill it, send it. The object goes back to a pool when
/// all listeners were told: a listener may keep its values, never the event itself.
/// </summary>
public abstract class NetworkEvent
{
    readonly Slot[] slots;
    int holders;

    protected NetworkEvent(EventType type)
    {
        Type = type;
        slots = new Slot[type.Properties.Length];
    }

    public EventType Type { get; }

    /// <summary>The connection that it came from; none when it was raised here.</summary>
    public Connection? RaisedBy { get; internal set; }

    /// <summary>A code of <see cref="GlobalTargets"/> or, when odd, of <see cref="EntityTargets"/>.</summary>
    internal byte Targets { get; set; }
    internal Connection? TargetConnection { get; set; }
    internal NetworkId TargetEntity { get; set; }
    internal Reliability Reliability { get; set; }

    protected int Whole(int index) => slots[index].Whole;
    protected float Real(int index) => slots[index].Real;
    protected bool Flag(int index) => slots[index].Whole != 0;
    protected string? Text(int index) => (string?)slots[index].Reference;
    protected Vector3 Vector(int index) => slots[index].Vector;
    protected NetworkId Entity(int index) => new(slots[index].Whole);
    protected T? Token<T>(int index) where T : ProtocolToken => (T?)slots[index].Reference;

    protected void Set(int index, int value) => slots[index].Whole = Kind<WholeProperty>(index).Clamp(value);
    protected void Set(int index, float value) => slots[index].Real = Kind<RealProperty>(index).Clamp(value);
    protected void Set(int index, bool value) => slots[index].Whole = value ? 1 : 0;
    protected void Set(int index, string? value) => slots[index].Reference = value;
    protected void Set(int index, Vector3 value) => slots[index].Vector = VectorProperty.Clamp(value);
    protected void Set(int index, NetworkId value) => slots[index].Whole = value.Value;
    protected void Set(int index, ProtocolToken? value) => slots[index].Reference = value;

    T Kind<T>(int index) where T : Property => (T)Type.Properties[index];

    /// <summary>Hands the event to the network: listeners here and elsewhere hear of it in the next step.</summary>
    public void Send() => Network.Current.Events.Send(this);

    internal void Travel(Packet packet)
    {
        for (var i = 0; i < slots.Length; i++) Type.Properties[i].Travel(packet, ref slots[i]);
    }

    /// <summary>Whether a client speaks for itself only.</summary>
    internal bool IsFrom(int connectionId)
    {
        for (var i = 0; i < slots.Length; i++)
            if (Type.Properties[i].IsSender && slots[i].Whole != connectionId) return false;
        return true;
    }

    internal void Hold() => holders++;

    /// <summary>The last holder gives the event back to its pool.</summary>
    internal void Release()
    {
        if (--holders > 0) return;
        Array.Clear(slots);
        (RaisedBy, TargetConnection, TargetEntity) = (null, null, default);
        Type.Return(this);
    }

    public override string ToString()
    {
        var values = slots.Select((slot, i) => $" {Type.Properties[i].Name}={Type.Properties[i].Value(slot)}");
        return $"[{Type.Name}{string.Concat(values)}]";
    }
}

/// <summary>An event for everybody, or for one connection.</summary>
public abstract class NetworkEvent<T>(EventType eventType) : NetworkEvent(eventType) where T : NetworkEvent<T>, new()
{
    private protected static readonly EventType type = new T().Type;

    public static T Create() => Create(GlobalTargets.Everyone);
    public static T Create(Reliability reliability) => Create(GlobalTargets.Everyone, reliability);
    public static T Create(Connection connection) => Create(connection, Reliability.ReliableOrdered);

    public static T Create(Connection connection, Reliability reliability)
    {
        ArgumentNullException.ThrowIfNull(connection);
        return Create((byte)GlobalTargets.SpecificConnection, connection, reliability);
    }

    public static T Create(GlobalTargets targets, Reliability reliability = Reliability.ReliableOrdered) =>
        Create((byte)targets, null, reliability);

    static T Create(byte targets, Connection? connection, Reliability reliability)
    {
        if (type.RaisedBy == Raiser.Server && !Network.Current.IsServer)
            throw new NetworkException("You are not the server, you can not raise this event");
        if (type.RaisedBy == Raiser.Client && !Network.Current.IsClient)
            throw new NetworkException("You are not a client, you can not raise this event");
        var evnt = New();
        (evnt.Targets, evnt.TargetConnection, evnt.Reliability) = (targets, connection, reliability);
        return evnt;
    }

    private protected static T New() => (T)type.Create();
}

/// <summary>
/// An event that may also be aimed at one entity: only its components hear of it then, on every peer.
/// </summary>
public abstract class EntityEvent<T>(EventType eventType) : NetworkEvent<T>(eventType) where T : EntityEvent<T>, new()
{
    public static T Create(NetworkEntity entity, EntityTargets targets = EntityTargets.Everyone)
    {
        if (entity == null) throw new ArgumentNullException(nameof(entity));
        if (!entity.IsAttached)
            throw new NetworkException("You can not raise events on entities which are not attached");
        if (type.OnEntityBy == Raiser.Controller && !entity.IsOwner)
            throw new NetworkException($"You are not the controller of {entity}, you can not raise this event");
        var evnt = New();
        (evnt.Targets, evnt.TargetEntity, evnt.Reliability) = ((byte)targets, entity.Id, Reliability.Unreliable);
        return evnt;
    }
}

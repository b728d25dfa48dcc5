namespace Engine.Network;

/// <summary>Who may raise an event.</summary>
public enum Raiser { Nobody, Anyone, Server, Client, Controller }

/// <summary>A type of event. One instance serves the whole process and never changes.</summary>
public abstract class EventType(int id, string name, Raiser raisedBy, Raiser onEntityBy, Property[] properties)
    : RecordType(id, name, properties)
{
    public Raiser RaisedBy => raisedBy;

    /// <summary>Who may aim it at a single entity.</summary>
    public Raiser OnEntityBy => onEntityBy;

    /// <summary>An event from this world's pool, or a new one.</summary>
    public abstract NetworkEvent Create();

    /// <summary>Gives an event back to the pool.</summary>
    public abstract void Return(NetworkEvent evnt);

    /// <summary>Hands the event to the target, if that listens to events of this type.</summary>
    public abstract void Dispatch(NetworkEvent evnt, object target);

    public override string ToString() => $"{base.ToString()} {raisedBy} {onEntityBy}";
}

public abstract class EventType<T>(int id, string name, Raiser raisedBy, Raiser onEntityBy, Property[] properties)
    : EventType(id, name, raisedBy, onEntityBy, properties) where T : NetworkEvent, new()
{
    sealed class Pool
    {
        public readonly Stack<T> Free = new();
    }

    protected abstract void Dispatch(T evnt, object target);

    public override void Dispatch(NetworkEvent evnt, object target) => Dispatch((T)evnt, target);
    public override NetworkEvent Create() => World.Current.Slot<Pool>().Free.TryPop(out var free) ? free : new T();
    public override void Return(NetworkEvent evnt) => World.Current.Slot<Pool>().Free.Push((T)evnt);
}

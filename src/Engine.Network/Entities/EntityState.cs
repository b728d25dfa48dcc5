namespace Engine.Network;

/// <summary>The state of an entity as its components see it.</summary>
public interface IEntityState
{
    /// <summary>Has a call made whenever the property of that name changes, on its owner too.</summary>
    void AddCallback(string property, Action call);

    void RemoveCallback(string property, Action call);

    /// <summary>Sets a property by its name.</summary>
    void SetDynamic(string property, object value);
}

/// <summary>
/// The values of an entity's properties. Only the entity's owner changes them; they arrive everywhere else.
/// </summary>
public abstract class EntityState : IEntityState
{
    readonly Slot[] slots;
    readonly List<Action>?[] callbacks;

    protected EntityState(StateType type)
    {
        Type = type;
        slots = new Slot[type.Properties.Length];
        callbacks = new List<Action>?[slots.Length];
        for (var i = 0; i < slots.Length; i++)
            if (type.Properties[i] is PoseProperty) slots[i].Reference = Motion = new NetworkTransform(i);
    }

    public StateType Type { get; }

    internal Span<Slot> Slots => slots;
    internal NetworkTransform? Motion { get; }
    internal NetworkEntity? Entity { get; set; }

    protected int Whole(int index) => slots[index].Whole;
    protected float Real(int index) => slots[index].Real;
    protected bool Flag(int index) => slots[index].Whole != 0;
    protected string? Text(int index) => (string?)slots[index].Reference;
    protected NetworkTransform Pose(int index) => (NetworkTransform)slots[index].Reference!;

    protected void Set(int index, int value)
    {
        value = ((WholeProperty)Type.Properties[index]).Clamp(value);
        if (slots[index].Whole != value && MayWrite(index)) Store(index, new Slot { Whole = value });
    }

    protected void Set(int index, float value)
    {
        value = ((RealProperty)Type.Properties[index]).Clamp(value);
        if (slots[index].Real != value && MayWrite(index)) Store(index, new Slot { Real = value });
    }

    protected void Set(int index, bool value)
    {
        if (Flag(index) != value && MayWrite(index)) Store(index, new Slot { Whole = value ? 1 : 0 });
    }

    protected void Set(int index, string? value)
    {
        if (ReferenceEquals(slots[index].Reference, value) || !MayWrite(index)) return;
        Store(index, new Slot { Reference = value });
    }

    bool MayWrite(int index)
    {
        if (Entity is not { IsAttached: true, IsOwner: false }) return true;
        Log.Warning($"{Entity.Name}: only the owner writes {Type.Properties[index].Name}.");
        return false;
    }

    void Store(int index, Slot value)
    {
        slots[index] = value;
        Entity?.Changed(index);
        RaiseChanged(index);
    }

    public void SetDynamic(string property, object value)
    {
        var index = Type.IndexOf(property);
        switch (value)
        {
            case int whole: Set(index, whole); break;
            case float real: Set(index, real); break;
            case bool flag: Set(index, flag); break;
            case string text: Set(index, text); break;
            default: throw new ArgumentException($"{Type.Name}.{property} can't be a {value.GetType().Name}.");
        }
    }

    public void AddCallback(string property, Action call) => (callbacks[Type.IndexOf(property)] ??= []).Add(call);

    public void RemoveCallback(string property, Action call) => callbacks[Type.IndexOf(property)]?.Remove(call);

    /// <summary>
    /// Tells of each marked property, in the order of declaration, once all values of an update are in place.
    /// </summary>
    internal void RaiseChanges(ushort marked)
    {
        for (var i = 0; i < slots.Length; i++)
            if ((marked & 1 << i) != 0) RaiseChanged(i);
    }

    void RaiseChanged(int index)
    {
        if (callbacks[index] is not { } calls) return;
        for (var i = 0; i < calls.Count; i++)
        {
            try
            {
                calls[i]();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    /// <summary>The properties that differ from those of a new state.</summary>
    internal ushort Filled
    {
        get
        {
            ushort filled = 0;
            for (var i = 0; i < slots.Length; i++)
                if (!Type.Properties[i].Same(slots[i], default)) filled |= (ushort)(1 << i);
            return filled;
        }
    }
}

namespace Engine.Network;

/// <summary>A small record that rides inside a connection request, its answer, or an event.</summary>
public abstract class ProtocolToken
{
    /// <summary>Names all fields once, in their order: this both writes and reads them.</summary>
    protected abstract void Fields(Packet packet);

    public void Write(Packet packet) => Fields(packet);
    public void Read(Packet packet) => Fields(packet);
}

/// <summary>A class of tokens as the schema lists it.</summary>
public abstract class TokenType(Type type)
{
    public Type Type => type;
    public abstract ProtocolToken Create();
}

public sealed class TokenType<T>() : TokenType(typeof(T)) where T : ProtocolToken, new()
{
    public override ProtocolToken Create() => new T();
}

/// <summary>Where the player wants a card's units or its effect, one place for each.</summary>
public sealed class PlayedCardInfo : Byteable<PlayedCardInfo>
{
    public List<SerializableVector3> SpawnPositions = [];

    protected override void Fields(Packet packet) =>
        SpawnPositions = packet.List(SpawnPositions, static (packet, place) => packet.Vector(place));
}

/// <summary>A vector as records hold it.</summary>
public record struct SerializableVector3(float x, float y, float z)
{
    public static implicit operator Vector3(SerializableVector3 value) => new(value.x, value.y, value.z);
    public static implicit operator SerializableVector3(Vector3 value) => new(value.X, value.Y, value.Z);

    public override readonly string ToString() => $"[{x}, {y}, {z}]";
}

public static class SerializableVector3Extensions
{
    public static List<Vector3> ToVector3List(this IList<SerializableVector3> list) =>
        [.. list.Select(v => (Vector3)v)];

    public static List<SerializableVector3> ToSerializableVector3List(this IList<Vector3> list) =>
        [.. list.Select(v => (SerializableVector3)v)];
}

using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// The name of an asset, with which it is loaded. A world holds one reference for each asset, so they compare by
/// identity; in JSON a reference is its key.
/// </summary>
[JsonConverter(typeof(Converter))]
public sealed class AssetReference
{
    readonly Content content;

    internal AssetReference(Content content, string key) => (this.content, Key) = (content, key);

    /// <summary>
    /// The path of the asset's file below the assets folder, without its ending: "pictures/cards/Knight".
    /// </summary>
    public string Key { get; }

    /// <summary>An id that is the same in every program and at every time.</summary>
    public Guid Guid => new(SHA256.HashData(Encoding.UTF8.GetBytes(Key)).AsSpan(0, 16));

    /// <summary>Whether there is such an asset.</summary>
    public bool IsValid => content.Has(Key);

    public ContentHandle<T> Load<T>() where T : Asset => content.Load<T>(this);

    /// <summary>The asset, if it is in memory.</summary>
    public T? Find<T>() where T : Asset => content.Find<T>(Key);

    public override string ToString() => Key;

    /// <summary>Settings assets are read by the world that uses them.</summary>
    sealed class Converter : JsonConverter<AssetReference>
    {
        public override AssetReference Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            World.Current.Content.Reference(reader.GetString()!);

        public override void Write(Utf8JsonWriter writer, AssetReference value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.Key);
    }
}

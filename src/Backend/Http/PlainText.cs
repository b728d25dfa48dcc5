using System.Text.Json;
using System.Text.Json.Serialization;

namespace Backend.Http;

/// <summary>Texts that callers send have no zero characters: not every database could keep them.</summary>
sealed class PlainText : JsonConverter<string>
{
    public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var text = reader.GetString();
        return text?.Contains('\0') == true ? throw new JsonException("There is a zero character.") : text;
    }

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
}

using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace StatisticsSystem;

public enum StatisticsValueType { Int, Float, String }

/// <summary>When a statistic goes back to zero.</summary>
public enum StatisticsType { Level, AllTime, Session, Daily, Weekly, MainMenu }

/// <summary>One statistic. Two are equal when they mean the same, whatever their values.</summary>
public sealed class StatisticsPair : ICloneable
{
    public string? Key;

    /// <summary>An int, a float or a string.</summary>
    [JsonConverter(typeof(ValueFormat))] public object? Value = 0;

    public StatisticsValueType sValueType;
    public StatisticsType sType;

    public StatisticsPair() { }

    public StatisticsPair(string key, object? value, StatisticsValueType valueType, StatisticsType stType) =>
        (Key, Value, sValueType, sType) = (key, value, valueType, stType);

    public object Clone() => MemberwiseClone();

    public void Reset() => Value = sValueType switch
    {
        StatisticsValueType.Int => 0,
        StatisticsValueType.Float => 0f,
        _ => "",
    };

    public override bool Equals(object? other) => other is StatisticsPair pair
        && (pair.Key, pair.sValueType, pair.sType) == (Key, sValueType, sType);

    public override int GetHashCode() =>
        unchecked(((((Key?.GetHashCode() ?? 0) * 397) ^ (int)sValueType) * 397) ^ (int)sType);

    /// <summary>
    /// Keeps the kind of a value: 3 is an int, "3" a string, { "Float": "3" } a float. As a text, a float can be anything.
    /// </summary>
    public sealed class ValueFormat : JsonConverter<object>
    {
        public override object? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType switch
            {
                JsonTokenType.Number => reader.GetInt32(),
                JsonTokenType.String => reader.GetString(),
                _ => float.Parse(JsonElement.ParseValue(ref reader).GetProperty("Float").GetString()!, CultureInfo.InvariantCulture),
            };

        public override void Write(Utf8JsonWriter writer, object value, JsonSerializerOptions options)
        {
            switch (value)
            {
                case int whole: writer.WriteNumberValue(whole); break;
                case float real:
                    writer.WriteStartObject();
                    writer.WriteString("Float", real.ToString("R", CultureInfo.InvariantCulture));
                    writer.WriteEndObject();
                    break;
                default: writer.WriteStringValue((string)value); break;
            }
        }
    }
}

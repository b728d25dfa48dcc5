using System.Text.Json;

namespace GameData;

/// <summary>
/// How records travel between game and backend: members under their declared names, nulls written, enumerations as
/// numbers. Readers don't mind the case of names and skip members that they don't know.
/// </summary>
public static class WireFormat
{
    public static JsonSerializerOptions Options { get; } = Make();

    public static void Set(JsonSerializerOptions options)
    {
        options.PropertyNamingPolicy = null;
        options.IncludeFields = true;
        options.PropertyNameCaseInsensitive = true;
    }

    static JsonSerializerOptions Make()
    {
        var options = new JsonSerializerOptions();
        Set(options);
        options.MakeReadOnly(populateMissingResolver: true);
        return options;
    }
}

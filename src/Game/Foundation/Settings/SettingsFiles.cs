using System.Text.Json;
using System.Text.Json.Serialization;

namespace Utilities;

/// <summary>
/// Fills settings assets with their values: assets/data/settings holds a JSON file for each, named like its class. A
/// name in it that the class does not have is an error, not a setting that silently does nothing.
/// </summary>
public static class SettingsFiles
{
    static readonly JsonSerializerOptions format = new()
    {
        IncludeFields = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>Makes the one asset of a settings type known to a world. Without a file it keeps its class's values.</summary>
    public static void DefineSettings<T>(this World world) where T : ScriptableSingleton<T>, new() =>
        world.Assets.Define($"{ScriptableSingleton<T>.Folder}/{typeof(T).Name}", () => Read<T>(world));

    static T Read<T>(World world) where T : ScriptableSingleton<T>, new() =>
        world.Assets.Text($"data/settings/{typeof(T).Name}.json") is { } text
            ? JsonSerializer.Deserialize<T>(text, format)! : new();
}

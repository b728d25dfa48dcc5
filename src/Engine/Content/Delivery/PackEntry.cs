using System.Text.Json;

namespace Engine;

/// <summary>A file within a pack. They lie one behind the other, in this order.</summary>
public sealed record PackPart(string Path, long Size);

/// <summary>
/// A pack as a catalogue file lists it. Its hash is the name under which it is fetched; one without ships with the program.
/// </summary>
public sealed record PackEntry(string Name, string[] Labels, string? Hash, PackPart[] Parts)
{
    public long Size { get; } = Parts.Sum(part => part.Size);

    public static PackEntry[] Read(string catalogue) =>
        JsonSerializer.Deserialize<PackEntry[]>(catalogue, JsonSerializerOptions.Web) ?? throw new InvalidDataException("The catalogue is empty.");

    public static string Write(IEnumerable<PackEntry> entries) =>
        JsonSerializer.Serialize(entries, new JsonSerializerOptions(JsonSerializerOptions.Web) { WriteIndented = true });

    /// <summary>As the content system knows it: a picture and the table beside it are one file.</summary>
    public Pack ToPack()
    {
        var tables = Parts.Where(part => part.Path.EndsWith(".json", StringComparison.Ordinal)).ToDictionary(part => part.Path);
        return new(Name, Labels, [.. Parts.Where(part => !tables.ContainsKey(part.Path)).Select(part =>
            tables.TryGetValue(System.IO.Path.ChangeExtension(part.Path, ".json"), out var table)
                ? new ContentFile(part.Path, part.Size + table.Size, table.Path) : new ContentFile(part.Path, part.Size))], () => Hash ?? "");
    }
}

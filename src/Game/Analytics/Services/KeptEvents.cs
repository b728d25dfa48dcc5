using System.Text.Json;
using GameData.Analytics;

namespace Game.Analytics;

/// <summary>The file of events that could not be sent. A process without a folder keeps none.</summary>
sealed class KeptEvents(string? folder)
{
    readonly string? file = folder is null ? null : Path.Combine(folder, "events.json");

    public bool Exists => File.Exists(file);

    public List<AnalyticsEvent> Read()
    {
        try
        {
            return Exists ? JsonSerializer.Deserialize<List<AnalyticsEvent>>(File.ReadAllBytes(file!), WireFormat.Options)! : [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return []; // they were only good for statistics
        }
    }

    /// <summary>All of them, or, when this fails, those of before.</summary>
    public void Write(IReadOnlyCollection<AnalyticsEvent> events)
    {
        if (file is null) return;
        try
        {
            if (events.Count == 0)
            {
                File.Delete(file);
                return;
            }
            File.WriteAllBytes($"{file}.new", JsonSerializer.SerializeToUtf8Bytes(events, WireFormat.Options));
            File.Move($"{file}.new", file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Events can't be kept: {error.Message}");
        }
    }
}

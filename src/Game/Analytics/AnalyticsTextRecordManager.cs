/// <summary>An event that was reported while the game was being edited.</summary>
public sealed class EventTimePair
{
    public DateTime Time;
    public string EventString = "";
}

/// <summary>
/// Keeps what the game would report, for makers: place one in a scene, with recording on, and write the records to a
/// file.
/// </summary>
public sealed class AnalyticsTextRecordManager : PersistentAutoSingleton<AnalyticsTextRecordManager>
{
    public bool enableRecord;
    readonly List<EventTimePair> events = [];

    public IReadOnlyList<EventTimePair> Events => events;

    public void AddEvent(DateTime time, string eventString) =>
        AddEvent(new EventTimePair { Time = time, EventString = eventString });

    public void AddEvent(EventTimePair pair)
    {
        if (enableRecord && !events.Contains(pair)) events.Add(pair);
    }

    /// <summary>Adds the records to a text file and forgets them. When that fails, they stay.</summary>
    public void WriteEventsToTextFile(string fileName)
    {
        if (!enableRecord) return;
        var path = Path.Combine(World.Options.ProfileFolder ?? "", $"{fileName}.txt");
        World.Logger.Info($"[AnalyticsTextRecordManager] : Text File Path : {path}");
        File.AppendAllLines(path, events.Select(one => $"Date : {one.Time} | Message : {one.EventString}"));
        events.Clear();
    }
}

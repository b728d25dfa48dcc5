using GameData.Analytics;

namespace Game.Analytics;

/// <summary>Events on their way to the backend. To add one costs no wait, whatever becomes of the others.</summary>
public sealed class AnalyticsQueue
{
    const int Limit = 4096;

    public static AnalyticsQueue Current => World.Current.Slot<AnalyticsQueue>();

    readonly Queue<AnalyticsEvent> waiting = new();

    /// <summary>What has not been sent, the oldest first.</summary>
    public AnalyticsEvent[] Waiting
    {
        get
        {
            lock (waiting) return [.. waiting];
        }
    }

    /// <summary>When too many wait, the oldest give way.</summary>
    public void Add(AnalyticsEvent evnt)
    {
        evnt.At = DateTime.UtcNow;
        lock (waiting)
        {
            if (waiting.Count == Limit) waiting.Dequeue();
            waiting.Enqueue(evnt);
        }
    }
}

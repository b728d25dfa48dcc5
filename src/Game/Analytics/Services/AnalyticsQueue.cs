using GameData.Analytics;

namespace Game.Analytics;

/// <summary>Events on their way to the backend. To add one costs no wait, whatever becomes of the others.</summary>
public sealed class AnalyticsQueue
{
    /// <summary>When so many wait, the oldest of them give way.</summary>
    const int Limit = 5000, GivingWay = 500;

    public static AnalyticsQueue Current => World.Current.Slot<AnalyticsQueue>();

    readonly Lock gate = new();
    readonly List<AnalyticsEvent> waiting = [];
    readonly Dictionary<string, string> projects = [];
    readonly string run = Guid.NewGuid().ToString("N");
    int count;

    /// <summary>What has not been sent, the oldest first.</summary>
    public AnalyticsEvent[] Waiting
    {
        get
        {
            lock (gate) return [.. waiting];
        }
    }

    public void Add(AnalyticsEvent evnt)
    {
        evnt.At = DateTime.UtcNow;
        lock (gate)
        {
            evnt.Id = $"{run}-{++count}";
            if (waiting.Count == Limit) waiting.RemoveRange(0, GivingWay);
            waiting.Add(evnt);
        }
    }

    /// <summary>A service has started, for this project. Its events may leave.</summary>
    public void Open(string service, string project)
    {
        lock (gate) projects[service] = project;
    }

    /// <summary>What waits is this player's: nobody else takes it along.</summary>
    public void Sign(string player)
    {
        if (player.Length == 0) return;
        lock (gate)
            foreach (var evnt in waiting) evnt.Player ??= player;
    }

    /// <summary>The oldest events of a player, of the services that have started.</summary>
    public List<AnalyticsEvent> Take(int most, string player)
    {
        var taken = new List<AnalyticsEvent>();
        lock (gate)
            waiting.RemoveAll(evnt =>
            {
                if (taken.Count == most || (evnt.Player ?? player) != player || !projects.TryGetValue(evnt.Service, out var project)) return false;
                evnt.Project ??= project;
                if (player.Length > 0) evnt.Player = player;
                taken.Add(evnt);
                return true;
            });
        return taken;
    }

    /// <summary>They could not be sent.</summary>
    public void Return(List<AnalyticsEvent> events)
    {
        lock (gate) waiting.InsertRange(0, events[^Math.Min(events.Count, Limit - waiting.Count)..]);
    }
}

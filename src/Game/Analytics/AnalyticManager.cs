using System.Globalization;
using Game.Analytics;

/// <summary>
/// Where the game tells what its players do. Every event of Events.analytics has an operation here, in the group of its
/// family; whoever calls it gets nothing back, and what goes wrong with a service never disturbs the game. While the
/// game is being edited, events are only recorded.
/// </summary>
public sealed partial class AnalyticManager : ScriptableSingleton<AnalyticManager>
{
    const string ProductPrefix = "[Orvane] ";

    public AnalyticManager() => Log.Info("AnalyticManager Awake");

    /// <summary>What an event carries beside its name.</summary>
    readonly struct Detail(string key, string text, float? number = null)
    {
        public Detail(string key, int number) : this(key, number.ToString(CultureInfo.InvariantCulture)) { }
        public Detail(string key, float number) : this(key, number.ToString(CultureInfo.InvariantCulture), number) { }

        public bool IsNone => key is null;
        public float? Number => number;
        public Dictionary<string, object>? Properties => IsNone ? null : new() { [key] = text };

        /// <summary>Names that end with what the event carries; numbers travel beside the name.</summary>
        public string EndOf(string name) => IsNone || number is not null ? name : name + text;

        public string Record(string name) => key switch
        {
            null => name,
            "time" => $"{name}, event_time_value = {text}",
            "card" => $"{name} event_card_value = {text}",
            _ => $"{name} event_index_value = {text}",
        };
    }

    /// <summary>Tells the services one after the other. Where one fails, those behind it don't hear of the event.</summary>
    static void Report(string operation, string name, string? token, string receivers, Detail detail = default)
    {
        if (IsOnlyRecorded(detail, name)) return;
        try
        {
            var services = AnalyticsServices.Current;
            foreach (var receiver in receivers)
                switch (receiver)
                {
                    case 'A': services.Attribution.Track(new() { Name = token!, Properties = detail.Properties }); break;
                    case 'P': services.Product.Log(ProductPrefix + name); break;
                    case 'G': services.Game.Custom(detail.EndOf(name), detail.Number); break;
                    case 'S': services.Social.Log(name); break;
                }
        }
        catch (Exception error)
        {
            HandleAnalyticsException(error, operation);
        }
    }

    static bool IsOnlyRecorded(Detail detail, string name)
    {
        if (!CommandLine.Current.IsEditor) return false;
        Record(detail.Record(name));
        return true;
    }

    static void Record(string text) => AnalyticsTextRecordManager.Instance?.AddEvent(DateTime.Now, text);

    public static void HandleAnalyticsException(Exception ex, string methodName) =>
        Log.Error($"AnalyticsManager Error: {methodName} - {ex.Message}");

    public static partial class Matchmaking
    {
        /// <summary>Reports how far a region is, in milliseconds.</summary>
        public static void HandlePlayFabActiveRegionNameAndPing(string ActiveRegionName, int ActiveRegionPing) =>
            Tell(nameof(HandlePlayFabActiveRegionNameAndPing), EventNames.Matchmaking.PlayFabActiveRegionNameAndPing, to =>
            {
                to.Product.Log(ProductPrefix + EventNames.Matchmaking.PlayFabActiveRegionNameAndPing, new()
                {
                    ["mm_active_regn_name"] = ActiveRegionName, ["mm_active_regn_ping"] = ActiveRegionPing,
                });
                to.Game.Custom(EventNames.Matchmaking.PlayFabActiveRegionNameAndPing);
            });
    }

    /// <summary>The game was put away during a search. Only those who look at what players do are told.</summary>
    public static void HandleSearchLeft()
    {
        const string name = "Application-Quited-While-Matchmaking";
        Tell(nameof(HandleSearchLeft), name, static to => to.Product.Log(ProductPrefix + name));
    }

    /// <summary>Gathers from all players what goes wrong between them.</summary>
    public static void HandleNetworkError(string message) =>
        Tell(nameof(HandleNetworkError), message, to => to.Game.Error(message));

    public static class LevelUpTrackingEvent
    {
        public static void HandleUserLevelUp(string fromLvl, string toLvl) =>
            TellOfLevel(nameof(HandleUserLevelUp), $"user_lvl_up_{fromLvl}->{toLvl}");

        public static void HandleUnitLevelUp(string unitName, string fromLvl, string toLvl) =>
            TellOfLevel(nameof(HandleUnitLevelUp), $"{unitName}_lvl_up_{fromLvl}->{toLvl}");

        static void TellOfLevel(string operation, string name) =>
            Tell(operation, operation, to => to.Product.Log(ProductPrefix + name));
    }

    /// <summary>For events that tell each service something else.</summary>
    static void Tell(string operation, string record, Action<AnalyticsServices> send)
    {
        if (IsOnlyRecorded(default, record)) return;
        try
        {
            send(AnalyticsServices.Current);
        }
        catch (Exception error)
        {
            HandleAnalyticsException(error, operation);
        }
    }
}

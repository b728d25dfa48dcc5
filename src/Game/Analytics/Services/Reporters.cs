using GameData.Analytics;

namespace Game.Analytics;

/// <summary>Reports to a service by way of our own backend, which keeps all events in one place.</summary>
public abstract class Reporter(string service)
{
    readonly AnalyticsQueue queue = AnalyticsQueue.Current;

    /// <summary>For makers: makes every report fail, to see that the game doesn't mind.</summary>
    public bool Fails { get; set; }

    protected bool IsStarted { get; private set; }

    protected void Start(string project)
    {
        queue.Open(service, project);
        AnalyticsSender.Current.Start();
        IsStarted = true;
    }

    protected void Report(AnalyticsEvent evnt)
    {
        if (Fails) throw new InvalidOperationException($"The {service} service fails.");
        evnt.Service = service;
        queue.Add(evnt);
    }
}

public sealed class AttributionReporter() : Reporter("attribution"), IAttributionService
{
    /// <summary>Every batch tells its device.</summary>
    public void Start(string appToken, bool isProduction, string deviceId) =>
        Start($"{appToken} {(isProduction ? "production" : "sandbox")}");

    public void Track(AnalyticsEvent evnt) => Report(evnt);
}

public sealed class ProductReporter() : Reporter("product"), IProductAnalytics
{
    /// <summary>The backend knows whose events they are.</summary>
    public void Start(string key, string userId) => Start(key);

    public void Log(string name, Dictionary<string, object>? properties) =>
        Report(new() { Name = name, Properties = properties });
}

public sealed class GameReporter() : Reporter("game"), IGameAnalytics
{
    public void Start() => Start("");

    public void Custom(string name, float? value, Dictionary<string, object>? fields) =>
        Report(new() { Name = name, Value = value, Properties = fields });

    public void Completed(string progression, int score) =>
        Report(new() { Name = $"progression_complete_{progression}", Value = score });

    public void Purchase(string currency, int minorUnits, string itemType, string itemId, string cart) => Report(new()
    {
        Name = "purchase", Value = minorUnits, Currency = currency,
        Properties = new() { ["type"] = itemType, ["item"] = itemId, ["cart"] = cart },
    });

    public void Error(string message) => Report(new() { Name = "error", Properties = new() { ["message"] = message } });
}

public sealed class SocialReporter() : Reporter("social"), ISocialEvents
{
    public bool IsInitialized => IsStarted;

    public void Initialize(Action completed)
    {
        Start("");
        completed();
    }

    public void Activate() => Log("activate");

    public void Log(string name, Dictionary<string, object>? parameters = null) =>
        Report(new() { Name = name, Properties = parameters });
}

/// <summary>For builds that tell nothing.</summary>
public sealed class SilentProductAnalytics : IProductAnalytics
{
    public void Start(string key, string userId) { }
    public void Log(string name, Dictionary<string, object>? properties) { }
}

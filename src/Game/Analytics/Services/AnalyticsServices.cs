using GameData.Analytics;

namespace Game.Analytics;

/// <summary>Counts where players come from and what they are worth. Knows events by their tokens.</summary>
public interface IAttributionService
{
    void Start(string appToken, bool isProduction, string deviceId);
    void Track(AnalyticsEvent evnt);
}

/// <summary>Shows the makers what players do.</summary>
public interface IProductAnalytics
{
    void Start(string key, string userId);
    void Log(string name, Dictionary<string, object>? properties = null);
}

/// <summary>Knows what games have: levels, purchases, errors.</summary>
public interface IGameAnalytics
{
    void Start();
    void Custom(string name, float? value = null, Dictionary<string, object>? fields = null);

    /// <summary>The player has completed something, with a score.</summary>
    void Completed(string progression, int score);

    void Purchase(string currency, int minorUnits, string itemType, string itemId, string cart);
    void Error(string message);
}

/// <summary>The social network, which learns what its members do in the game.</summary>
public interface ISocialEvents
{
    public const string LevelAchieved = "level_achieved", Level = "level";

    bool IsInitialized { get; }

    /// <summary>Calls back in any case; whether it has succeeded tells <see cref="IsInitialized"/>.</summary>
    void Initialize(Action completed);

    /// <summary>The player has opened the game.</summary>
    void Activate();

    void Log(string name, Dictionary<string, object>? parameters = null);
}

/// <summary>Whom the game tells about its players. Another service takes its place here.</summary>
public sealed class AnalyticsServices
{
    public static AnalyticsServices Current => World.Current.Slot<AnalyticsServices>();

    public IAttributionService Attribution { get; set; } = new AttributionReporter();
    public IProductAnalytics Product { get; set; } = new ProductReporter();
    public IGameAnalytics Game { get; set; } = new GameReporter();
    public ISocialEvents Social { get; set; } = new SocialReporter();
}

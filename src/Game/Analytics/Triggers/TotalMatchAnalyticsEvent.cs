using GameCore.ProfileSystem;
using GameCore.Tutorial;
using static AnalyticManager;

/// <summary>Stands in the battle, and reports a player's first matches and then the round ones.</summary>
public sealed class TotalMatchAnalyticsEvent : Scenelet
{
    int _totalMatch;

    /// <summary>Lessons don't count, and who comes back into a match was counted when it began.</summary>
    protected override void OnStart()
    {
        if (Architecture.IsStandaloneServer) Destroy();
        else if (HttpUtils.HasToken() && !TutorialManager.IsTutorialActive
            && MatchmakingManager.CurrentMatchmakingMode != MatchmakingMode.Reconnection) StartRoutine(Count());
    }

    /// <summary>The backend counts this match a little later.</summary>
    IEnumerator<Wait> Count()
    {
        yield return Wait.Seconds(1);
        var reading = ProfileManager.Instance.Refresh();
        yield return reading;
        if (!reading.Result) yield break;
        _totalMatch = (int)(ProfileManager.Instance.UserGameStateDto?.TotalMatchStart ?? 0) + 1;
        EventOf(_totalMatch)?.Invoke();
    }

    public static Action? EventOf(int match) => match switch
    {
        1 => MatchEvent.HandleMatchPlay001,
        2 => MatchEvent.HandleMatchPlay002,
        3 => MatchEvent.HandleMatchPlay003,
        5 => MatchEvent.HandleMatchPlay005,
        7 => MatchEvent.HandleMatchPlay007,
        10 => MatchEvent.HandleMatchPlay010,
        13 => MatchEvent.HandleMatchPlay013,
        20 => MatchEvent.HandleMatchPlay020,
        30 => MatchEvent.HandleMatchPlay030,
        40 => MatchEvent.HandleMatchPlay040,
        50 => MatchEvent.HandleMatchPlay050,
        60 => MatchEvent.HandleMatchPlay060,
        70 => MatchEvent.HandleMatchPlay070,
        80 => MatchEvent.HandleMatchPlay080,
        90 => MatchEvent.HandleMatchPlay090,
        100 => MatchEvent.HandleMatchPlay100,
        _ => null,
    };
}

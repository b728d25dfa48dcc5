using static AnalyticManager;

/// <summary>Reports that a screen is shown, and that it has gone: placed beside the screen's other objects.</summary>
public abstract class ScreenTrigger(Action? shown, Action? left) : Scenelet
{
    protected override void OnStart() => shown?.Invoke();
    protected override void OnDestroyed() => left?.Invoke();
}

/// <summary>That the splash is shown is told by the service which starts then.</summary>
public sealed class SplashScreenAnalyticsEvent() : ScreenTrigger(null, ScreenEvent.HandleSplashScreenExitEvent);

public sealed class GameUpdateAnalyticsEvent() : ScreenTrigger(ScreenEvent.HandleGameUpdateScreenEnterEvent, null);

public sealed class GameSceneAnalyticsEvent()
    : ScreenTrigger(ScreenEvent.HandleGameScreenEnterEvent, ScreenEvent.HandleGameScreenExitEvent);

/// <summary>The scene in which players wait for their match, and how long they do.</summary>
public sealed class MatchMakingAnalyticsEvent()
    : ScreenTrigger(ScreenEvent.HandleMatchMakingEnterEvent, ScreenEvent.HandleMatchMakingExitEvent)
{
    double startedAt;

    protected override void OnStart()
    {
        base.OnStart();
        startedAt = World.Time.RealNow;
        Matchmaking.HandleLoadMatchmakingWaitingScene();
        if (MatchmakingManager.Instance is { } search)
            LoadTimeEvent.HandleMatchmakingWaitingCanvas((float)search.SecondsSearched);
    }

    protected override void OnDestroyed()
    {
        LoadTimeEvent.HandleMatchmakingToGameScreen((float)(World.Time.RealNow - startedAt));
        base.OnDestroyed();
    }
}

/// <summary>The screen that lies over a search.</summary>
public sealed class SearchAnalyticsEvent() : ScreenTrigger(
    ScreenEvent.HandleMatchMakingWaitingCanvasEnterEvent, ScreenEvent.HandleMatchMakingWaitingCanvasExitEvent);

public sealed class SingInAnalyticsEvent()
    : ScreenTrigger(ScreenEvent.HandleSignInEnterEvent, ScreenEvent.HandleSignInExitEvent);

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

public sealed class MatchMakingAnalyticsEvent()
    : ScreenTrigger(ScreenEvent.HandleMatchMakingEnterEvent, ScreenEvent.HandleMatchMakingExitEvent);

public sealed class SingInAnalyticsEvent()
    : ScreenTrigger(ScreenEvent.HandleSignInEnterEvent, ScreenEvent.HandleSignInExitEvent);

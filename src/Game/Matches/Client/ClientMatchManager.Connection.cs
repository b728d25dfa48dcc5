using GameCore.Tutorial;

namespace GameCore.Multiplayer;

/// <summary>How a player leaves a match: at its end, or when there is nobody left to play with.</summary>
public sealed partial class ClientMatchManager
{
    const double SecondsBetweenChecks = 5, LongestAbsence = 5, SecondsToComeBack = 1.5;

    Routine? connectionCheck;
    double leftAt = double.PositiveInfinity;
    bool _isEnemyDisconnected;

    /// <summary>A match without its server goes nowhere.</summary>
    IEnumerator<Wait> CheckConnection()
    {
        do yield return Wait.RealSeconds(SecondsBetweenChecks);
        while (Architecture.IsSingleplayer || Network.Current.IsConnected);
        ResetConnectionAndGoToMainmenu();
    }

    public static void ResetConnectionAndGoToMainmenu()
    {
        World.Current.Time.Scale = 1;
        ClientPlayerManager.ClearPlayerInfos();
        Network.Current.ShutdownNow();
        MatchmakingManager.ReturnToMainscene();
    }

    /// <summary>The window was put away, or is back. Who stays away too long has left the match.</summary>
    protected override void OnPause(bool paused)
    {
        if (TutorialManager.IsTutorialActive) return;
        World.Time.Scale = paused ? 0 : 1;
        if (paused) leftAt = World.Time.RealNow;
        else if (World.Time.RealNow >= leftAt + LongestAbsence)
            World.Scheduler.After(SecondsToComeBack, ResetConnectionAndGoToMainmenu, realTime: true);
    }

    void CheckOpponent()
    {
        if (ClientPlayerManager.EnemyPlayerInfo is not { } enemy || enemy.IsConnected == !_isEnemyDisconnected) return;
        _isEnemyDisconnected = !enemy.IsConnected;
        leftMatch.Active = _isEnemyDisconnected;
        ShowNote(_isEnemyDisconnected ? "OpponentLeftTheMatch" : "OpponentJoined");
    }
}

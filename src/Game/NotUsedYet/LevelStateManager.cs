using GameStateSystem;
using Models;
using StatisticsSystem;

namespace LevelSystem;

/// <summary>
/// Scenes that are played as levels: whoever reaches a level's score wins it, whoever falls too low loses. What the score
/// is, the statistic "levelScore" says.
/// </summary>
public sealed class LevelStateManager : AutoStateSingleton<LevelStateManager>
{
    public const string Score = "levelScore";
    const int Lowest = -2;

    bool _levelCompleted;

    public LevelStateManager() => activeGameStates = [GameState.LevelState];

    /// <summary>None in a scene that is no level.</summary>
    public LevelInfo? LevelInfo { get; private set; }

    protected override void OnEnteredState(GameState startingState)
    {
        LevelInfo = LevelListManager.Instance.GetLevelInfo(World.Scenes.Active.Name);
        StatisticsManager.Instance.ResetLevelStatistics();
    }

    public override void OnStateChanged(GameState state) { }
    protected override void OnExitedState(GameState state) { }

    public void CheckWinLevel()
    {
        if (StatisticsManager.Instance.GetInteger(Score) >= LevelInfo?.scoreNeeded) End(GameState.LevelWinState);
    }

    public void CheckLoseLevel()
    {
        if (StatisticsManager.Instance.GetInteger(Score) < Lowest) End(GameState.LevelLoseState);
    }

    void End(GameState result)
    {
        if (_levelCompleted) return;
        _levelCompleted = true;
        GameStateManager.Instance?.ChangeGameState(result);
    }
}

/// <summary>Changes the score when its button is pressed.</summary>
public sealed class LevelScoreButton : Scenelet
{
    public int scoreChange = 1;
    public string statisticsKey = LevelStateManager.Score;

    public void ChangeScore()
    {
        StatisticsManager.Instance.ChangeDeltaInteger(statisticsKey, scoreChange);
        if (!LevelStateManager.InstanceExists) return;
        var level = LevelStateManager.Instance;
        level.CheckWinLevel();
        level.CheckLoseLevel();
    }
}

namespace GameCore.UI;

/// <summary>
/// What players see between the last blow and the result. Its steps only start their animations; the pauses in between
/// hold it.
/// </summary>
public sealed class GameEndingSequence : ScriptableSingleton<GameEndingSequence>
{
    public List<GameEndingStep> EndingSteps =
    [
        new BringUpTheMatchOverText(),
        new WaitDelayProcess(0.8f), // the base is still falling
        new BringUpTheCoins(),
        new BringUpThePods(),
        new WaitForThePods(),
        new WaitDelayProcess(0.7f),
    ];

    public IEnumerator<Wait> ProcessGameEndingSequence(bool isDraw, bool winnerPlayerIsMe)
    {
        var isCaptureArea = GameModeManager.CurrentGameMode == GameMode.CaptureArea;
        foreach (var step in EndingSteps)
        {
            if (step is BringUpTheCoins && (isDraw || !winnerPlayerIsMe)) continue;
            if (isCaptureArea && step is WaitDelayProcess or BringUpThePods or WaitForThePods) continue; // its result shows the towers
            yield return step.ProcessStep();
        }
    }
}

public abstract record GameEndingStep
{
    public abstract Wait ProcessStep();
}

public sealed record WaitDelayProcess(float WaitTimeSeconds) : GameEndingStep
{
    public override Wait ProcessStep() => Wait.RealSeconds(WaitTimeSeconds);
}

public sealed record BringUpThePods : GameEndingStep
{
    public override Wait ProcessStep()
    {
        if (ClientMatchManager.Instance is { } match
            && ClientPlayerManager.MyPlayerInfo is { TeamState: { } own }
            && ClientPlayerManager.EnemyPlayerInfo is { TeamState: { } enemy })
            match.endGamePlayerStatus.SetPlayerStatus(enemy.AliveObjectiveCount, own.AliveObjectiveCount,
                match.IsWinner, match.IsDraw, own.IsBaseAlive, enemy.IsBaseAlive);
        return Wait.Frame;
    }
}

/// <summary>However slow the machine is, each crown lands before the eyes of who has won it.</summary>
public sealed record WaitForThePods : GameEndingStep
{
    public override Wait ProcessStep() => Wait.While(static () => ClientMatchManager.Instance is { endGamePlayerStatus.IsShowing: true });
}

/// <summary>Tells why the battle stops where nobody can see it, and makes room for the crowns.</summary>
public sealed record BringUpTheMatchOverText : GameEndingStep
{
    const float Reading = 0.9f;

    static bool IsTimeUp => ClientMatchManager.StatusOfRound == RoundStatus.MainRound
        && ClientPlayerManager.MyPlayerInfo is { TeamState.IsBaseAlive: true }
        && ClientPlayerManager.EnemyPlayerInfo is { TeamState.IsBaseAlive: true } enemy && (enemy.IsConnected || enemy.IsBot);

    public override Wait ProcessStep()
    {
        if (!IsTimeUp || ClientMatchManager.Instance is not { matchOverText.Self: var words }) return Wait.Frame;
        (words.Active, words.LocalScale) = (true, default);
        words.ScaleTo(1, 0.4f, Ease.OutBack).RealTime().Then(Reading).ScaleTo(0, 0.2f, Ease.InBack).RealTime();
        return Wait.RealSeconds(0.4f + Reading);
    }
}

/// <summary>Coins rain about the enemy's base for the winner.</summary>
public sealed record BringUpTheCoins : GameEndingStep
{
    public override Wait ProcessStep()
    {
        var place = ClientUnitManager.Instance.GetEnemyBaseTowerTransform().OrNone()?.Position
            ?? (ClientPlayerManager.IsPlayer2
                ? SceneSetupManager.CurrentInstance.EnemyBasePos : SceneSetupManager.CurrentInstance.AllyBasePos);
        CoinDropper.Drop(place);
        return Wait.Frame;
    }
}

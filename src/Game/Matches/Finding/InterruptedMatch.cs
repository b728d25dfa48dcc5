namespace GameCore.Multiplayer;

/// <summary>Stands in the menu: takes the player back to a match that he has dropped out of.</summary>
public sealed class InterruptedMatch : Scenelet
{
    protected override void OnStart() => StartRoutine(Return());

    /// <summary>The player's name must be known: the server has kept the place for it.</summary>
    static IEnumerator<Wait> Return()
    {
        yield return Wait.Until(static () => RuntimeData.Instance is { Name.Length: > 0 });
        MatchmakingManager.ReturnToInterruptedMatch();
    }
}

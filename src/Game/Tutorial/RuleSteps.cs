namespace GameCore.Tutorial;

// Steps that change for a while what the player may do, and how hard it is.

/// <summary>Keeps cards of the hand, counted from the left, from being played, or gives them back.</summary>
public sealed record LockCards(bool Lock, IReadOnlyList<int> CardIndexes) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        TutorialManager.LockCards(CardIndexes, Lock);
        yield break;
    }
}

/// <summary>No card can be played until it says otherwise.</summary>
public sealed record RestrictCardPlay(bool Restrict) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        UnitSpawner.Instance?.ToggleGeneralRestriction(Restrict);
        yield break;
    }
}

/// <summary>Makes the trainer's towers stronger or weaker, as shares of what they were.</summary>
public sealed record AdjustTowerStats(float HealthMultiplier = 1, float DamageMultiplier = 1) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        foreach (var tower in ObjectiveTargetManager.Instance.AllUnits)
        {
            if (!tower.IsObjective || !IsTrainers(tower) || tower.Get<ServerStatController>() is not { } stats) continue;
            TutorialManager.Weaken(tower, HealthMultiplier / stats.HpMultiplier);
            (stats.HpMultiplier, stats.AttackDamageMultiplier) = (HealthMultiplier, DamageMultiplier);
        }
        yield break;
    }
}

/// <summary>Weakens the enemies who stand on the field: they keep their share of health, of a smaller whole.</summary>
public sealed record ReduceEnemyUnitHealth(float ReduceMultiplier = 0.5f) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        foreach (var unit in ObjectiveTargetManager.Instance.AllUnitsWithoutObjectives)
            if (IsTrainers(unit)) TutorialManager.Weaken(unit, ReduceMultiplier);
        yield break;
    }
}

/// <summary>Waits until a card has come to the field, this one or any, but not for ever.</summary>
public sealed record WaitPlayerCardSpawn(string? CardToWait = null, float Patience = 15) : TutorialStep
{
    public override IEnumerable<string> Cards => CardToWait is null ? [] : [CardToWait];

    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        var (hasCome, end) = (false, RealNow + Patience);
        void See(Card card, BasicUnitBehaviour? unit, int team) => hasCome |= CardToWait is null || card.Name == CardToWait;
        ServerUnitManager.OnServerCardSpawn += See;
        yield return Wait.Until(() => hasCome || RealNow > end);
        ServerUnitManager.OnServerCardSpawn -= See;
    }
}

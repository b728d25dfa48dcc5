using System.Text.Json.Serialization;
using GameCore.Bots;

namespace GameCore.Tutorial;

/// <summary>
/// A step of a lesson. None waits for ever: who plays on passes it, and so does who does nothing.
/// </summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "Step")]
[JsonDerivedType(typeof(AdjustTowerStats), nameof(AdjustTowerStats))]
[JsonDerivedType(typeof(AskNotificationPermission), nameof(AskNotificationPermission))]
[JsonDerivedType(typeof(LockCards), nameof(LockCards))]
[JsonDerivedType(typeof(PauseGame), nameof(PauseGame))]
[JsonDerivedType(typeof(ReduceEnemyUnitHealth), nameof(ReduceEnemyUnitHealth))]
[JsonDerivedType(typeof(RestrictCardPlay), nameof(RestrictCardPlay))]
[JsonDerivedType(typeof(SetPlayerActiveCards), nameof(SetPlayerActiveCards))]
[JsonDerivedType(typeof(SetPlayerEnergy), nameof(SetPlayerEnergy))]
[JsonDerivedType(typeof(ShowDialog), nameof(ShowDialog))]
[JsonDerivedType(typeof(ShowPlayableCardSpot), nameof(ShowPlayableCardSpot))]
[JsonDerivedType(typeof(SpawnBotUnit), nameof(SpawnBotUnit))]
[JsonDerivedType(typeof(WaitDelay), nameof(WaitDelay))]
[JsonDerivedType(typeof(WaitForEnemyUnitsDeath), nameof(WaitForEnemyUnitsDeath))]
[JsonDerivedType(typeof(WaitPlayerCardSpawn), nameof(WaitPlayerCardSpawn))]
public abstract record TutorialStep
{
    public abstract IEnumerator<Wait> ProcessStep(TutorialManager lesson);

    /// <summary>The cards and texts that it speaks of.</summary>
    [JsonIgnore] public virtual IEnumerable<string> Cards => [];
    [JsonIgnore] public virtual IEnumerable<string> Words => [];

    protected static bool IsTrainers(BasicUnitBehaviour unit) => unit.State.Team == ServerPlayerManager.PracticeDummyConnectionId;

    protected static double RealNow => World.Current.Time.RealNow;
    protected static Card? Find(string? name) => name is null ? null : AllCardsList.Instance?.GetCardByName(name);
}

/// <summary>Deals the hand.</summary>
public sealed record SetPlayerActiveCards(IReadOnlyList<string> CardsToSet) : TutorialStep
{
    public override IEnumerable<string> Cards => CardsToSet;

    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        CardController.Instance?.SetActiveCardSlots([.. CardsToSet.Select(Find).OfType<Card>()]);
        yield break;
    }
}

/// <summary>Tops the energy up.</summary>
public sealed record SetPlayerEnergy(int EnergyLevel) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        if (ServerEnergyController.GetControllerByTeamID(Architecture.SinglePlayerID) is { } energy
            && energy.CurrentEnergy < EnergyLevel) energy.SetEnergy(EnergyLevel);
        yield break;
    }
}

/// <summary>
/// The narrator says something, a sentence after the other. The battle goes on, or stands still until all is said: then a tap
/// is enough.
/// </summary>
public sealed record ShowDialog(
    IReadOnlyList<string> Dialog, float WaitSeconds = 3.5f, DialogPosition Position = DialogPosition.Top, bool Pauses = false) : TutorialStep
{
    public override IEnumerable<string> Words => Dialog;

    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        if (Pauses)
        {
            UnitSpawner.Instance?.LetGo();
            PauseGame.Set(true);
        }
        for (var words = lesson.NarratorController.SetMessages(Dialog, Position, WaitSeconds, Pauses); words.MoveNext();) yield return words.Current;
        if (Pauses) PauseGame.Set(false);
    }
}

/// <summary>The bot plays a card, for nothing, as its answer to what the player has played since. Who plays nothing is left alone.</summary>
public sealed record SpawnBotUnit(string UnitToSpawn, Vector3 SpawnPosition) : TutorialStep
{
    public override IEnumerable<string> Cards => [UnitToSpawn];

    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        if (lesson.MayAttack() && Find(UnitToSpawn) is { } card) BotBrain.Instance?.ManualPlayCard(card, SpawnPosition);
        yield break;
    }
}

/// <summary>The moment at which a game could ask whether it may remind its player.</summary>
public sealed record AskNotificationPermission : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        AskPermissions.InitPermissionsWrenvox();
        AnalyticManager.TutorialEvent.HandleFirstStepIngameSendNotificationPermission();
        yield break;
    }
}

public sealed record WaitDelay(float WaitTimeSeconds) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson) => lesson.Watch(WaitTimeSeconds);
}

/// <summary>Waits until the field is free of enemies, but not for ever.</summary>
public sealed record WaitForEnemyUnitsDeath(float Patience = 15) : TutorialStep
{
    public override IEnumerator<Wait> ProcessStep(TutorialManager lesson)
    {
        var end = RealNow + Patience;
        yield return Wait.RealSeconds(1); // they appear a little after their card
        yield return Wait.Until(() => RealNow > end || !ClientUnitManager.Instance.AllEnemies(Architecture.SinglePlayerID)
            .Any(static unit => !unit.IsObjective));
    }
}

using Engine.Behaviour;
using GameCore.Tutorial;

namespace GameCore.Bots;

public sealed class BotWaitGameToStart : BotAction
{
    protected override Outcome OnExecute() =>
        SceneSetupManager.CurrentInstance.StartGameSetupCompleted ? Outcome.Success : Outcome.Running;
}

/// <summary>Plays a card once the bot has thought about it; the better it is, the less it has to think.</summary>
public abstract class BotPlayAction : BotAction
{
    protected const float TutorialDelay = 1.2f;

    double? _botThinkingStartStamp;

    protected float _botThinkingTime = 1;

    /// <summary>It begins to think when it could play.</summary>
    protected bool CheckThinking()
    {
        var now = World.Current.Time.FixedNow;
        return now > (_botThinkingStartStamp ??= now) + _botThinkingTime;
    }

    protected override void OnEnd() => _botThinkingStartStamp = null;

    protected Outcome Play(Card card, Vector3 place) => Bot.PlayCard(card, place) ? Outcome.Success : Outcome.Failure;
}

/// <summary>Answers an attack with the card that has been decided on.</summary>
public sealed class BotPlayCardAgainstUnitAction : BotPlayAction
{
    public Input<CardDecision> decidedCard = new();
    public Input<float> energy = new(), skill = new();

    protected override void OnEnter()
    {
        _botThinkingTime = skill.TryRead(out var value) ? 4 - (2 * value + World.Current.Random.Range(-0.5f, 0.5f)) : 1;
        if (TutorialManager.IsTutorialActive) _botThinkingTime += TutorialDelay;
    }

    protected override Outcome OnExecute() =>
        decidedCard.TryRead(out var decision) && decision.DecidedCard is { } card && energy.Or(0) >= card.manaCost
        && (CheckThinking() || decision.IsUrgent) ? Play(card, decision.DecidedPosition) : Outcome.Running;
}

/// <summary>Attacks a tower, as long as no enemy has to be answered.</summary>
public sealed class BotPlayCardAgainstTowerAction : BotPlayAction
{
    public Input<float> energy = new(), skillModifier = new();
    public Input<IReadOnlyList<Card>> botHand = new();
    public Input<CardDecision> decidedCard = new();
    public Input<RoundCardMatrix> matrix = new();
    public Input<BotTowerTargetingCalculator.TowerPosition> towerPosition = new();

    /// <summary>How much farther back slow units begin, so that quicker ones can join them.</summary>
    public float RunUp;

    /// <summary>Nobody puts every card on the same spot.</summary>
    public float Aim = 1;

    Card? _chosenCard;

    protected override void OnEnter()
    {
        if (TutorialManager.IsTutorialActive) _botThinkingTime = 1 + TutorialDelay;
        _chosenCard = botHand.Or([]) is { Count: > 0 } hand && towerPosition.TryRead(out var target)
            ? PickCardAgainstTower(hand, target.Tower) : null;
    }

    Card PickCardAgainstTower(IReadOnlyList<Card> hand, BasicUnitBehaviour tower) =>
        Bot.IsScouting ? hand.MinBy(static card => card.manaCost)! : matrix.TryRead(out var counters) && skillModifier.TryRead(out var skill)
            ? CardChoice.Pick(hand, counters, RoundCardMatrix.TowerName(tower), skill, Bot)
            : World.Current.Random.Pick(hand);

    protected override Outcome OnExecute()
    {
        if (decidedCard.TryRead(out var decision) && decision.DecidedCard is not null) return Outcome.Failure;
        if (_chosenCard is not { } card || !towerPosition.TryRead(out var target)) return Outcome.Failure;
        if (energy.Or(0) < card.manaCost || !CheckThinking()) return Outcome.Running;
        if (!Abilities.Of(card).IsUnit) return Play(card, Bot.MoveIntoPlayArea(target.Tower.Self.Position, card));
        var start = new Vector3(World.Current.Random.Range(-Aim, Aim), 0, Abilities.Of(card).IsSlow ? RunUp * Bot.Side : 0);
        return Play(card, Bot.MoveIntoPlayArea(target.Position + start, card));
    }
}

/// <summary>Builds a tower on captured ground.</summary>
public sealed class BotBuildConstructableTowerAction : BotAction
{
    public Input<float> energy = new();

    /// <summary>Seconds from one building to the next.</summary>
    public float waitTime = 10;

    double buildsAt;
    float thinkingTime = 2;

    protected override void OnCreated() => buildsAt = World.Current.Time.FixedNow + waitTime;

    protected override Outcome OnExecute()
    {
        var now = World.Current.Time.FixedNow;
        if (now < buildsAt || GameModeManager.CurrentGameMode != GameMode.CaptureArea) return Outcome.Failure;
        var free = CaptureAreaSceneSetupManager.Instance.ConstructionBases.FindAll(ground =>
            ground.CanBuild(Bot.Team) && now > ground.CapturedAt + thinkingTime);
        if (free.Count == 0 || SceneSetupManager.TowersList is not { ConstructableTowerList: { Count: > 0 } towers })
            return Outcome.Failure;
        var tower = World.Current.Random.Pick(towers).TowerCard;
        // While it saves for a tower, it goes on with everything else.
        if (energy.Or(0) < tower.manaCost || !Bot.BotEnergyController.UseEnergy(tower.manaCost)) return Outcome.Failure;
        (buildsAt, thinkingTime) = (now + waitTime, World.Current.Random.Range(1.5f, 3));
        Bot.Explain($"builds {tower}");
        _ = World.Current.Random.Pick(free).SpawnConstructionUnit(tower);
        return Outcome.Success;
    }
}

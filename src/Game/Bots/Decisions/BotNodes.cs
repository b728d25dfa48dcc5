using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>All kinds of nodes that the strategies of bots are made of.</summary>
public static class BotNodes
{
    public static readonly IReadOnlyDictionary<string, Type> Kinds = new[]
    {
        // What the bot sees and holds
        typeof(BotLaneChecker), typeof(BotLaneHub), typeof(BotOpenLanes), typeof(BotHandCalculator), typeof(BotSensibleHand),
        typeof(BotEnergyCalculator), typeof(BotGameStatusCalculator), typeof(BotRoundMatrixCalculator),
        // How the match stands
        typeof(BotSkillModifierCalculator), typeof(BotFieldUsagePercentCalculator), typeof(BotTeamMatchStatusCalculator),
        // What it wants
        typeof(BotMatrixDecisionCalculator), typeof(BotRandomCardDecisionCalculator), typeof(BotCanPlayCard),
        typeof(BotTowerTargetingCalculator), typeof(BotAttackTiming),
        // What it does
        typeof(BotWaitGameToStart), typeof(BotCastAction), typeof(BotPlayCardAgainstUnitAction), typeof(BotPlayCardAgainstTowerAction),
        typeof(BotBuildConstructableTowerAction), typeof(BotTestSkillModifierAction),
    }.Concat(CommonNodes.Kinds).ToDictionary(static kind => kind.Name, StringComparer.Ordinal);
}

/// <summary>Finds something out for a bot.</summary>
public abstract class BotCalculator : Calculator
{
    protected BotBrain Bot => (BotBrain)Graph.Owner;
}

/// <summary>Something that a bot does.</summary>
public abstract class BotAction : BehaviourAction
{
    protected BotBrain Bot => (BotBrain)Graph.Owner;
}

using Units.Brains.ActionScripts;
using Units.Brains.StateScripts;

namespace Units.Brains;

/// <summary>All kinds of states and actions by the names that unit files call them.</summary>
public static class BrainKinds
{
    public static readonly IReadOnlyDictionary<string, Type> States = ByName("StateObject",
        typeof(AttackTargetStateObject), typeof(StageAttackTargetStateObject),
        typeof(AttackTargetNoActionLoopStateObject),
        typeof(WaitingToAttackStateObject), typeof(UnitInLimitedRangeStateObject), typeof(ChaseClosestUnitStateObject),
        typeof(ChaseClosestSoldierStateObject), typeof(ChaseClosestBuildingStateObject), typeof(MoveStateStateObject),
        typeof(DefaultStateObject), typeof(EmptyStateObject), typeof(TemplateStateObject));

    public static readonly IReadOnlyDictionary<string, Type> Actions = ByName("ActionObject",
        typeof(DealInstantDamageActionObject), typeof(DealInstantDamageNoEventActionObject),
        typeof(DealInstantAreaDamageActionObject), typeof(DealAreaDamageAroundSelfActionObject),
        typeof(DealAreaDamageActionObjectActionObject), typeof(DealInstantChargeDamageNoEventActionObject),
        typeof(DealStageDamageActionObject), typeof(ExplodeSelfActionObject), typeof(ExplodeSelfSpawnBombActionObject),
        typeof(CurvedProjectileActionObject), typeof(FireCannonActionObject), typeof(SlashActionObject),
        typeof(SummonUnitActionObject), typeof(SummonUnitOnDeathActionObject), typeof(SummonChainActionObject),
        typeof(SummonCubesActionObject), typeof(GainEnergyActionObject), typeof(WalkToTargetActionObject),
        typeof(StopMovingActionObject), typeof(DoubleSpeedActionObject), typeof(RotateTowardsTargetActionObject),
        typeof(KongSlamActionObject), typeof(WaitActionObject), typeof(TemplateActionObject));

    /// <summary>Written to be tried, and not meant for a match.</summary>
    public static bool IsSample(string kind) => kind is "Template" or "SummonCubes";

    static Dictionary<string, Type> ByName(string ending, params Type[] kinds) =>
        kinds.ToDictionary(kind => kind.Name[..^ending.Length], StringComparer.Ordinal);
}

using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>Which building of the enemy to attack, and where to put the cards that do.</summary>
public sealed class BotTowerTargetingCalculator : BotCalculator
{
    public enum TowerSelectionStrategyType { PickRandomTowers, PickMostDamagedTower, PickOneSide, CaptureArea, PickWeakerSide }

    public readonly record struct TowerPosition(BasicUnitBehaviour Tower, Vector3 Position);

    const float Lane = 5.5f;
    static readonly Between distance = new(1, 1.7f);

    public TowerSelectionStrategyType towerSelectionStrategy;

    /// <summary>How much an own unit on the way counts against health of the tower.</summary>
    public float CompanyWeight = 1;

    /// <summary>How far from the middle, on the own half, an attack begins at least.</summary>
    public float Caution = -18;
    public readonly Output<TowerPosition> targetedTower = new();

    int _initialSide;

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        var objectives = Bot.EnemyObjectives;
        var tower = objectives is null ? null : towerSelectionStrategy switch
        {
            TowerSelectionStrategyType.PickRandomTowers => Both(objectives) ? World.Current.Random.Chance(0.5f)
                ? objectives.leftTower : objectives.rightTower : null,
            TowerSelectionStrategyType.PickMostDamagedTower when Both(objectives) => MostDamaged(objectives),
            TowerSelectionStrategyType.PickOneSide => OneSide(objectives),
            TowerSelectionStrategyType.CaptureArea => Closest(objectives),
            _ when objectives.capturableTowers.Count > 0 => Closest(objectives),
            TowerSelectionStrategyType.PickWeakerSide when Both(objectives) => Weaker(objectives),
            _ => null,
        };
        if ((tower ?? objectives?.mainBase).OrNone() is not { } target) targetedTower.Clear();
        else targetedTower.Set(new(target, HoldBack(Bot.MoveIntoPlayArea(Bot.Beyond(target.Self.Position + Gap(objectives!), distance)))));
    }

    Vector3 HoldBack(Vector3 place) => place with { Z = Bot.Side * Math.Max(place.Z * Bot.Side, Caution) };

    /// <summary>Where a single tower has fallen, the way to the base leads past its place.</summary>
    static Vector3 Gap(TeamObjectives enemy) =>
        (TeamObjectives.IsAlive(enemy.leftTower), TeamObjectives.IsAlive(enemy.rightTower)) switch
        {
            (false, true) => new(-Lane, 0, 0),
            (true, false) => new(Lane, 0, 0),
            _ => default,
        };

    BasicUnitBehaviour? Closest(TeamObjectives enemy) =>
        ObjectiveTargetManager.Instance.GetClosestUnit(enemy.capturableTowers, Bot.BotBaseOrigin);

    static bool Both(TeamObjectives enemy) => TeamObjectives.IsAlive(enemy.leftTower) && TeamObjectives.IsAlive(enemy.rightTower);

    /// <summary>While none has suffered, either is as good.</summary>
    static BasicUnitBehaviour? MostDamaged(TeamObjectives enemy) =>
        enemy.leftTower!.CurrentHp <= enemy.rightTower!.CurrentHp ? enemy.leftTower : enemy.rightTower;

    /// <summary>The side that it has begun with, until that tower is gone.</summary>
    BasicUnitBehaviour? OneSide(TeamObjectives enemy)
    {
        if (_initialSide == 0) _initialSide = World.Current.Random.Chance(0.5f) ? -1 : 1;
        var tower = _initialSide < 0 ? enemy.leftTower : enemy.rightTower;
        return TeamObjectives.IsAlive(tower) ? tower : null;
    }

    /// <summary>Where the tower has less left, or own units are already on their way.</summary>
    BasicUnitBehaviour? Weaker(TeamObjectives enemy)
    {
        var lead = enemy.rightTower!.CurrentHp - enemy.leftTower!.CurrentHp;
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
            if (units[i] is { IsObjective: false } unit && unit.State.Team == Bot.Team)
                lead -= CompanyWeight * Abilities.StrengthOf(unit) * MathF.Sign(unit.Self.Position.X);
        return lead == 0 ? OneSide(enemy) : lead > 0 ? enemy.leftTower : enemy.rightTower;
    }
}

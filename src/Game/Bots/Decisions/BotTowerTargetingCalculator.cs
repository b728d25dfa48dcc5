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

    /// <summary>How much an own unit on the way counts against what the towers have lost.</summary>
    public float CompanyWeight = 1, HealthWeight = 0.5f;

    /// <summary>How far from the middle, on the own half, an attack begins at least.</summary>
    public float Caution = -18;
    public readonly Output<TowerPosition> targetedTower = new();

    /// <summary>
    /// How much a mere mood may count, and how many seconds it lasts: who always comes by the same
    /// lane keeps nobody busy.
    /// </summary>
    public float Whim = 900, WhimSeconds = 15;

    int _initialSide;
    float whim;
    double whimEnds;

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
            TowerSelectionStrategyType.PickWeakerSide when Mood() > Whim / 3 => Remaining(objectives), // else the base
            _ => null,
        };
        if ((tower ?? objectives?.mainBase).OrNone() is not { } target) targetedTower.Clear();
        else targetedTower.Set(new(target, HoldBack(Bot.MoveIntoPlayArea(Bot.Beyond(target.Self.Position + Gap(objectives!, target), distance)))));
    }

    Vector3 HoldBack(Vector3 place) => place with { Z = Bot.Side * Math.Max(place.Z * Bot.Side, Caution) };

    /// <summary>Where a single tower has fallen, the way to the base leads past its place.</summary>
    static Vector3 Gap(TeamObjectives enemy, BasicUnitBehaviour target) => target != enemy.mainBase ? default :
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

    static BasicUnitBehaviour? Remaining(TeamObjectives enemy) =>
        TeamObjectives.IsAlive(enemy.leftTower) ? enemy.leftTower : TeamObjectives.IsAlive(enemy.rightTower) ? enemy.rightTower : null;

    /// <summary>Where the tower has less left, own units are already on their way, and nobody defends.</summary>
    BasicUnitBehaviour? Weaker(TeamObjectives enemy)
    {
        var lead = HealthWeight * (enemy.rightTower!.CurrentHp - enemy.leftTower!.CurrentHp) + Mood();
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
        {
            var unit = units[i];
            var isOwn = unit.State.Team == Bot.Team;
            if (unit.IsObjective || (!isOwn && unit.Self.Position.Z * Bot.Side > 0)) continue; // who attacks doesn't defend
            lead += CompanyWeight * Abilities.StrengthOf(unit) * MathF.Sign(unit.Self.Position.X) * (isOwn ? -1 : 1);
        }
        return lead == 0 ? OneSide(enemy) : lead > 0 ? enemy.leftTower : enemy.rightTower;
    }

    float Mood()
    {
        var now = World.Current.Time.FixedNow;
        if (now < whimEnds) return whim;
        whimEnds = now + WhimSeconds;
        return whim = World.Current.Random.Range(-Whim, Whim);
    }
}

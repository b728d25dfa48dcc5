using Engine.Navigation;
using GameCore.Multiplayer;
using Units;
using VelnorHttpService;

namespace Workbench.Battle;

/// <summary>The laws, and what they are about.</summary>
public sealed partial class Watch
{
    /// <param name="Breach">What is wrong while it is so.</param>
    /// <param name="Patience">Seconds for which it may be so.</param>
    sealed record Law<T>(string Breach, double Patience, Func<T, bool> IsBroken);

    static readonly Law<Life>[] ofUnits =
    [
        new("is dead and still there", 0, life => life.Unit.IsDead),
        new("lives without health", 0, life => life.Unit.CurrentHp <= 0),
        new("has more health than it can have", 0, life => life.Unit.CurrentHp > life.Unit.MaxHp + 0.01f),
        new("is off the field", 1, life => !(MathF.Abs(life.Place.X) < 9.5f && MathF.Abs(life.Place.Z) < 19 && life.Place.Y is > -1 and < 8)),
        new("stands in the water", 0.6, life => life.IsOnFoot && IsWater(life.Place)),
        new("stands in a building", 1.5, life => life.IsOnFoot && life.IsInBuilding),
        new("sleeps", 6, life => life.Unit is { StateBrainActive: false, autoToggleStateBrain: true, startStateBrainInActive: false, Brain: not null }),
        new("can't move", 6, life => life.Legs is { Speed: 0 }),
        new("gets nowhere", 5, life => life is { Legs: not null, HasMoved: false, HasFought: false, IsBarred: false }),
        new("goes for its own side", 0, life => life.Target is { } target && target.State.Team == life.Unit.State.Team),
        new("does its target in reach no harm", 10, life => !life.HasFought && life.Target is { } target && life.Reaches(target)),
        new("does not see the closest enemy in reach", 3, life => life.Target is null && life.IsClosestEnemyInReach),
    ];

    static readonly Law<Side>[] ofSides =
    [
        new("has another score than its towers say", 0, side => side.State.AliveObjectiveCount != side.Score),
        new("has energy out of bounds", 0, side => side.Energy < 0 || side.Energy > SceneSetupManager.MaxEnergy),
    ];

    static bool IsClash => GameModeManager.CurrentGameMode == GameMode.Clash;

    static bool IsWater(Vector3 place) => IsClash && MathF.Abs(place.Z) < 1.5f && MathF.Abs(MathF.Abs(place.X) - 5.5f) > 1.35f;

    abstract class Subject
    {
        public readonly double[] BrokenSince = [.. Enumerable.Repeat(double.NaN, 16)];
    }

    sealed class Life(BasicUnitBehaviour unit) : Subject
    {
        const float Step = 1.5f;

        public readonly BasicUnitBehaviour Unit = unit;

        /// <summary>Only those that it walks or flies with.</summary>
        public readonly NavigationAgent? Legs = unit.Get<NavigationAgent>() is { Speed: > 0 } legs ? legs : null;
        Vector3 stood = unit.Self.Position;
        float hpOfTarget;

        public Vector3 Place { get; private set; }
        public BasicUnitBehaviour? Target { get; private set; }

        /// <summary>Since the last look.</summary>
        public bool HasMoved { get; private set; }
        public bool HasFought { get; private set; }
        public bool IsOnFoot => Legs is { IsOnOffMeshLink: false } && Unit.UnitType == UnitTypes.GroundSoldier;

        public void Look()
        {
            Place = Unit.Self.Position;
            HasMoved = Vector3.Distance(Place, stood) > Step;
            if (HasMoved) stood = Place;
            HasFought = Target is not null && (Target.IsDead || Target.CurrentHp < hpOfTarget);
            Target = Unit.Get<TargetController>()?.Target;
            hpOfTarget = Target?.CurrentHp ?? 0;
        }

        static UnitList All => ObjectiveTargetManager.Instance.AllUnits;

        public bool Reaches(BasicUnitBehaviour other) => ServerUnitManager.Instance.IsInRange(Unit, other, Unit.AttackRange - 0.1f);

        /// <summary>Units look at the closest one only, by its middle. Behind a small one a large one may be in reach already.</summary>
        public bool IsClosestEnemyInReach => Unit is { AttackRange: > 0, StateBrainActive: true }
            && All.Where(other => other.State.Team != Unit.State.Team && (other.UnitType == UnitTypes.Building || IsPrey(other)))
                .MinBy(other => ServerUnitManager.GroundDistance(Unit.Self, other.Self)) is { } closest && IsPrey(closest) && Reaches(closest);

        /// <summary>Some never fight those who stand in their way, and have to push past.</summary>
        public bool IsBarred => All.Any(other => other.State.Team != Unit.State.Team && other.UnitType != UnitTypes.Building
            && ServerUnitManager.Instance.IsInRange(Unit, other, 0.3f));

        bool IsPrey(BasicUnitBehaviour other) => other.UnitType switch
        {
            UnitTypes.Building => false, // some shoot at soldiers only
            UnitTypes.FlyingSoldier => Unit.CanAttackFlying,
            UnitTypes.HiddenGround => Unit.CanAttackHiddenGround,
            _ => true,
        };

        public bool IsInBuilding => All.Any(other => other.UnitType == UnitTypes.Building && IsAt(Place, other));

        /// <summary>Some modes make buildings smaller than their footprint, and one may squeeze past an edge.</summary>
        static bool IsAt(Vector3 place, BasicUnitBehaviour building)
        {
            var (way, half) = (Vector3.Abs(place - building.Self.Position), building.UnitGridSize * building.Self.LocalScale.X / 2);
            return way.X < half.X - 0.3f && way.Z < half.Y - 0.3f;
        }

        public override string ToString() =>
            $"{Skirmish.Side(Unit.State.Team)} {Unit.Name.Replace("(Clone)", "")} at {Place.X:0.0} {Place.Z:0.0}";
    }

    /// <summary>What a player has.</summary>
    sealed class Side(TeamObjectives own, Duel duel) : Subject
    {
        public TeamStateInfo State => ServerPlayerManager.Instance!.GetPlayerInfoByConnectionId(own.teamId)!.TeamState!;
        public float Energy => duel.EnergyOf(own.teamId);

        /// <summary>Base and towers, as long as the match ran. Without the base nothing stands.</summary>
        public int Standing { get; private set; }

        /// <summary>Only the base counts where towers come and go.</summary>
        public int Score => IsClash ? Standing : Standing > 0 ? 3 : 2;
        public int Crowns => (IsClash ? 3 : 5) - Score;

        public void Look() => Standing = TeamObjectives.IsAlive(own.mainBase)
            ? ObjectiveTargetManager.Instance.AllUnits.Count(unit => unit.IsObjective && unit.State.Team == own.teamId) : 0;

        public override string ToString() => Skirmish.Side(own.teamId);
    }
}

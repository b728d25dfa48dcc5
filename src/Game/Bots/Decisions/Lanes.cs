using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>A part of the field, and who is there.</summary>
public sealed class LaneStatus(LaneStatus.LanePosition position)
{
    public enum LanePosition { OwnField, LeftCorridor, RightCorridor, EnemyField }

    /// <summary>What is known of a unit: the card that it came with, or that bears its name.</summary>
    public readonly record struct LaneUnit(Card CardInLane, BasicUnitBehaviour Unit);

    // As the second player counts: from the middle, the own half is that of larger z.
    static readonly (Vector2 Center, Vector2 Size)[] areas =
        [(new(0, 9.5f), new(18, 11)), (new(-5.5f, 0), new(3, 8)), (new(5.5f, 0), new(3, 8)), (new(0, -9.5f), new(18, 11))];

    public LanePosition Position => position;
    public List<LaneUnit> UnitsInLane { get; } = [];

    /// <summary>Strictly within, on the ground.</summary>
    public bool Holds(Vector2 place)
    {
        var (center, size) = areas[(int)position];
        var apart = Vector2.Abs(place - center) * 2;
        return apart.X < size.X && apart.Y < size.Y;
    }

    public override string ToString() => string.Concat(UnitsInLane.Select(static unit => $" {unit.CardInLane.Name}"));
}

/// <summary>Looks who is in a part of the field: the enemy's units, or everybody's. Towers and bases are not.</summary>
public sealed class BotLaneChecker : BotCalculator
{
    public LaneStatus.LanePosition InputLanePosition = LaneStatus.LanePosition.LeftCorridor;
    public bool OutputAllUnits;
    public readonly Output<LaneStatus> OutputLaneStatus = new();

    LaneStatus lane = null!;

    protected override void OnCreated() => lane = new(InputLanePosition);

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        lane.UnitsInLane.Clear();
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
        {
            var unit = units[i];
            if (unit.IsObjective || unit.IsDead || (!OutputAllUnits && unit.State.Team == Bot.Team)) continue;
            if (lane.Holds(((unit.Self.Position - SceneSetupManager.GameOrigin) * Bot.Side).ToVector2())
                && Abilities.CardOf(unit) is { } card) lane.UnitsInLane.Add(new(card, unit));
        }
        OutputLaneStatus.Set(lane);
    }
}

/// <summary>Puts four parts of the field together.</summary>
public sealed class BotLaneHub : BotCalculator
{
    public Input<LaneStatus> lane1 = new(), lane2 = new(), lane3 = new(), lane4 = new();
    public readonly Output<LaneStatus[]> lanes = new();

    readonly LaneStatus[] all = new LaneStatus[4];

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        if (!lane1.TryRead(out var first) || !lane2.TryRead(out var second) || !lane3.TryRead(out var third)
            || !lane4.TryRead(out var fourth)) return;
        (all[0], all[1], all[2], all[3]) = (first, second, third, fourth);
        lanes.Set(all);
    }
}

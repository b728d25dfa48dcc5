using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>
/// Leaves out the enemies whom the own units will deal with: whoever answers everything has no energy left to attack.
/// A side of the field counts as a whole.
/// </summary>
public sealed class BotOpenLanes : BotCalculator
{
    public Input<LaneStatus[]> lanes = new();
    public Input<float> skill = new();

    /// <summary>How much stronger than the own units an attack has to be, and how weak it may be to be left to the towers.</summary>
    public float Worry = 1, Trifle = 150;

    /// <summary>How far from the middle towards the enemy's base an attack begins.</summary>
    public float Foresight = 5;

    /// <summary>How far off the bot's guess may be when it knows nothing of the game.</summary>
    public float Misjudgement = 0.6f;
    public readonly Output<LaneStatus[]> open = new();

    readonly LaneStatus[] result = [.. Enum.GetValues<LaneStatus.LanePosition>().Select(position => new LaneStatus(position))];
    double guessesAt;
    float guess = 1;

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        if (!lanes.TryRead(out var all)) return;
        Guess();
        var (left, right) = (IsOpen(-1), IsOpen(1));
        for (var i = 0; i < result.Length; i++)
        {
            var units = result[i].UnitsInLane;
            units.Clear();
            foreach (var lane in all)
                if (lane.Position == result[i].Position)
                    foreach (var unit in lane.UnitsInLane)
                        if (Depth(unit.Unit) < Foresight && (SideOf(unit.Unit) < 0 ? left : right)) units.Add(unit);
        }
        open.Set(result);
    }

    /// <summary>People judge a fight once and stay with it for a while.</summary>
    void Guess()
    {
        var now = World.Current.Time.FixedNow;
        if (now < guessesAt) return;
        guessesAt = now + 4;
        guess = 1 + World.Current.Random.Range(-1f, 1f) * Misjudgement * (1 - skill.Or(0.5f));
    }

    /// <summary>From the middle towards the enemy's base.</summary>
    float Depth(BasicUnitBehaviour unit) => -unit.Self.Position.Z * Bot.Side;

    float SideOf(BasicUnitBehaviour unit) => unit.Self.Position.X * Bot.Side;

    bool IsOpen(int side)
    {
        var (threat, support) = (0f, 0f);
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
        {
            var unit = units[i];
            if (unit.IsObjective || unit.IsDead || SideOf(unit) < 0 != side < 0 || Depth(unit) > Foresight) continue;
            if (unit.State.Team == Bot.Team) support += Abilities.StrengthOf(unit);
            else threat += Abilities.StrengthOf(unit);
        }
        if (Bot.IsExplaining) Bot.Threats = (side < 0 ? "" : Bot.Threats + ", ")
            + $"{(side < 0 ? "left" : "right")} {threat * guess:0} against {support:0}";
        return threat * guess > Trifle + support * Worry;
    }
}

/// <summary>The cards of the hand to defend or to attack with; spells only where there is nothing else.</summary>
public sealed class BotSensibleHand : BotCalculator
{
    public Input<IReadOnlyList<Card>> hand = new();

    /// <summary>Where it is given, cards that are too dear are left out.</summary>
    public Input<float> energy = new();

    /// <summary>Whether the cards are to attack with; else they are to defend.</summary>
    public bool Attacks;

    public readonly Output<IReadOnlyList<Card>> sensible = new();

    readonly List<Card> cards = [];

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        cards.Clear();
        var (all, most) = (hand.Or([]), energy.Or(float.MaxValue));
        for (var i = 0; i < all.Count; i++)
            if (MakesSense(Abilities.Of(all[i])) && all[i].manaCost <= most) cards.Add(all[i]);
        for (var i = 0; i < all.Count && cards.Count == 0; i++)
            if (Attacks && !Abilities.Of(all[i]).Helps) cards.Add(all[i]);
        sensible.Set(cards);
    }

    bool MakesSense(Abilities can) => can.IsUnit && (Attacks ? can.Moves : can.Fights);
}

/// <summary>
/// Whether it is time to attack: with much energy, so that others can follow the first; with less where own units are on
/// their way already. Nobody waits for the same moment each time.
/// </summary>
public sealed class BotAttackTiming : BotCalculator
{
    public Input<float> energy = new();
    public Input<BotTowerTargetingCalculator.TowerPosition> towerPosition = new();
    public Between Alone = (5.5f, 9);
    public float Following = 5;

    /// <summary>With so much somebody is sent to take ground.</summary>
    public float Scouting = 3;

    /// <summary>How strong a group has to be to follow it, and how far from the middle it counts.</summary>
    public float Company = 250, Depth = 8;
    public readonly Output<bool> isTime = new();

    float? patience;
    bool isAttacking;

    protected override bool IsDirty() => true;

    protected override void Calculate()
    {
        var was = isAttacking;
        isAttacking = towerPosition.TryRead(out var target) && energy.Or(0) >= Enough(target.Position.X);
        if (was && !isAttacking) patience = null; // the card is on its way
        isTime.Set(isAttacking);
    }

    float Enough(float side) => Bot.IsScouting ? Scouting
        : CompanyTowards(side) > Company ? Following : patience ??= Alone.Pick(World.Current.Random);

    float CompanyTowards(float side)
    {
        var strength = 0f;
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
            if (units[i] is { IsObjective: false } unit && unit.State.Team == Bot.Team
                && unit.Self.Position.X * side > 0 && unit.Self.Position.Z * Bot.Side < Depth) strength += Abilities.StrengthOf(unit);
        return strength;
    }
}

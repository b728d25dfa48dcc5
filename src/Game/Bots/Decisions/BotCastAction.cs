using Engine.Behaviour;

namespace GameCore.Bots;

/// <summary>
/// Casts a spell where it hurts the enemy more than its energy would do otherwise, and strengthens own units that have
/// come together to attack.
/// </summary>
public sealed class BotCastAction : BotPlayAction
{
    const float FallenTower = 5000; // a tower that falls is worth more than what was left of it

    public Input<IReadOnlyList<Card>> hand = new();
    public Input<float> energy = new(), skill = new();

    /// <summary>What a point of energy has to take from the enemy.</summary>
    public float HarmForEnergy = 230;

    /// <summary>How many own units are worth a boost, and from how much energy on a single one is.</summary>
    public int Group = 3, Plenty = 8;

    /// <summary>How far off a spell may go that a beginner casts.</summary>
    public float Miss = 2.5f;

    Card? card;
    Vector3 place;

    protected override void OnEnter() => _botThinkingTime = 1.5f - skill.Or(0.5f);

    protected override Outcome OnExecute()
    {
        if (!Find()) return Outcome.Failure;
        if (!CheckThinking()) return Outcome.Running;
        var miss = World.Current.Random.InsideCircle() * Miss * (1 - skill.Or(0.5f));
        return Play(card!, Bot.MoveIntoPlayArea(place + new Vector3(miss.X, 0, miss.Y), card));
    }

    /// <summary>Looks for the cast that is worth most, if one is worth its energy.</summary>
    bool Find()
    {
        var (cards, available, most) = (hand.Or([]), energy.Or(0), 1f);
        card = null;
        for (var i = 0; i < cards.Count; i++)
        {
            if (cards[i].manaCost > available) continue;
            var can = Abilities.Of(cards[i]);
            if (can.Helps) Consider(cards[i]);
            else if (can.Strikes) Consider(cards[i], can, ref most);
        }
        return card is not null;
    }

    void Consider(Card spell, Abilities can, ref float most)
    {
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
        {
            if (units[i].State.Team == Bot.Team || units[i].UnitType == UnitTypes.HiddenGround) continue;
            var at = Bot.MoveIntoPlayArea(units[i].Self.Position with { Y = 0 }, spell);
            var harm = Harm(can, at) / (spell.manaCost * HarmForEnergy);
            if (harm <= most) continue;
            (card, place, most) = (spell, at, harm);
            if (Bot.IsExplaining) Bot.Reason = $"it hurts {harm:0.0} times what it has to";
        }
    }

    float Harm(Abilities can, Vector3 place)
    {
        var harm = 0f;
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
        {
            var unit = units[i];
            var way = Vector3.Abs(unit.Self.Position - place);
            if (unit.State.Team == Bot.Team || unit.IsDead || MathF.Max(way.X, way.Z) > can.Reach) continue;
            var damage = unit.IsObjective ? can.TowerDamage : can.Damage;
            harm += unit.IsObjective && damage >= unit.CurrentHp ? FallenTower : Math.Min(damage, unit.CurrentHp);
        }
        return harm;
    }

    void Consider(Card boost)
    {
        var (sum, count) = (Vector3.Zero, 0);
        var units = ObjectiveTargetManager.Instance.AllUnits;
        for (var i = 0; i < units.Count; i++)
            if (units[i] is { IsObjective: false } unit && unit.State.Team == Bot.Team && unit.Self.Position.Z * Bot.Side < -2)
                (sum, count) = (sum + unit.Self.Position, count + 1);
        if (count < (energy.Or(0) >= Plenty ? 1 : Group) || card is not null) return;
        (card, place) = (boost, (sum / count) with { Y = 0 });
        if (Bot.IsExplaining) Bot.Reason = $"{count} are attacking";
    }
}

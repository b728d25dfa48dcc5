using Units.Brains;
using Units.Brains.ActionScripts;
using Units.Brains.StateScripts;

namespace Units;

/// <summary>What a unit looks out for while it walks on, or stands there.</summary>
public enum Prey { None, Units, Soldiers, Buildings }

/// <summary>
/// What nearly all units do when they don't attack: wait for the next blow, go for whom they see, else march on. A file
/// says only whom a unit seeks and how far it sees.
/// </summary>
static class Habits
{
    /// <summary>A walker follows its prey a little farther than it sees.</summary>
    const float Eagerness = 1;

    public static UnitRecord WithHabits(this UnitRecord unit)
    {
        if (unit.Seeks == Prey.None || unit.Brain is not { } brain) return unit;
        var states = brain.States.ToList();
        if (unit.Legs is not null && AttackRange(states) is { } range)
            states.Add(new(new WaitingToAttackStateObject { attackMaxRange = range }, 3,
                [Do<StopMovingActionObject>(), Do<WaitActionObject>(0.1f, AnimationState.Stopped)]));
        states.Add(new(Chase(unit), 2, [Go(unit, 0.4f, AnimationState.Chasing)]));
        states.Add(new(new DefaultStateObject(), 0, [Go(unit, 0.5f, AnimationState.Moving)]));
        return unit with { Brain = brain with { States = states } };
    }

    static float? AttackRange(List<StateRecord> states) =>
        states.Select(state => state.Object).OfType<AttackTargetStateObject>().LastOrDefault()?.attackMaxRange;

    static StateObject Chase(UnitRecord unit)
    {
        var (enter, exit) = (unit.Sight, unit.Sight + (unit.Walks ? Eagerness : 0));
        return unit.Seeks switch
        {
            Prey.Soldiers => new ChaseClosestSoldierStateObject { chaseEnterRange = enter, chaseExitRange = exit },
            Prey.Buildings => new ChaseClosestBuildingStateObject
            {
                chaseEnterRange = enter, chaseExitRange = exit,
                isCharging = unit.Legs is { Charge: > 0 }, chargeSpeed = unit.Legs?.Charge ?? 0,
            },
            _ => new ChaseClosestUnitStateObject { chaseEnterRange = enter, chaseExitRange = exit },
        };
    }

    static ActionRecord Go(UnitRecord unit, float seconds, AnimationState shown) => unit.Walks
        ? Do<WalkToTargetActionObject>(seconds, shown)
        : Do<WaitActionObject>(0.1f, AnimationState.Stopped);

    static ActionRecord Do<T>(float seconds = 0, AnimationState? shown = null) where T : ActionObject, new() =>
        new(new T(), seconds, Brains.Action.EventTypes.None, shown) { Settings = "{}" };
}

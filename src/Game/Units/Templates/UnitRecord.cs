using System.Text.Json.Serialization;
using Units.Brains;

namespace Units;

/// <summary>
/// What a unit is, as its file below "assets/data/units" says: its body, its parts and its brain. How strong it is
/// stands in the table of cards.
/// </summary>
public sealed record UnitRecord
{
    [JsonIgnore] public string Name { get; init; } = "";
    public string Model { get; init; } = "";
    public UnitTypes Type { get; init; }

    /// <summary>Only the towers and bases that a match begins with have one.</summary>
    public ObjectiveType? Objective { get; init; }

    /// <summary>Width and depth of the ground that it takes.</summary>
    public Vector2 Footprint { get; init; } = Vector2.One;
    public float Height { get; init; } = 1.5f;

    /// <summary>The kinds of damage that it does, and that hurt it.</summary>
    public List<DamageType> Deals { get; init; } = [DamageType.Melee];
    public List<DamageType> Suffers { get; init; } =
        [DamageType.Melee, DamageType.Ranged, DamageType.Building, DamageType.Spell];
    public bool HitsFlyers { get; init; }
    public bool HitsHidden { get; init; }
    public float DeployTime { get; init; } = 1;

    /// <summary>Nobody aims at it, at least until its own controller shows it to them.</summary>
    public bool Unseen { get; init; }

    /// <summary>Its brain waits until somebody wakes it.</summary>
    public bool Sleeps { get; init; }

    /// <summary>Seconds in which it falls apart by itself; 0 for never.</summary>
    public int BurnsFor { get; init; }

    /// <summary>Seconds that it lies there when it is dead.</summary>
    public float DeathDelay { get; init; } = 0.6f;

    /// <summary>How hard its end shakes the camera.</summary>
    public float Shake { get; init; }

    /// <summary>How it moves; buildings don't.</summary>
    public Legs? Legs { get; init; }

    /// <summary>Where its shots leave it.</summary>
    public Vector3 Muzzle { get; init; } = new(0, 1, 0.5f);
    public List<UnitPart> Parts { get; init; } = [];

    /// <summary>Whom it goes for, and how far it sees, from edge to edge.</summary>
    public Prey Seeks { get; init; }
    public float Sight { get; init; }

    /// <summary>What it does beside its <see cref="Habits"/>.</summary>
    public BrainRecord? Brain { get; init; }

    [JsonIgnore] public bool IsBuilding => Type == UnitTypes.Building;
    [JsonIgnore] public bool Walks => Legs is { Speed: > 0 };

    /// <summary>The keys of the templates that it makes copies of.</summary>
    [JsonIgnore]
    public IEnumerable<string> Needs =>
        (Brain?.All.SelectMany(state => state.Do).SelectMany(action => action.Object.Needs) ?? [])
            .Concat(Parts.SelectMany(part => part.Needs)).Distinct();
}

public sealed record Legs
{
    /// <summary>Units a second; 0 for what lies on the ground.</summary>
    public float Speed { get; init; }

    /// <summary>The speed at which it storms at a building that it has seen.</summary>
    public float Charge { get; init; }

    /// <summary>The room that it takes from other walkers; 0 for what they step over.</summary>
    public float Radius { get; init; } = 0.45f;

    /// <summary>From 0, which nobody pushes aside, to 99, which everybody does.</summary>
    public int GivesWay { get; init; } = 50;

    /// <summary>It leaps over the river instead of taking a bridge.</summary>
    public bool Leaps { get; init; }
}

/// <summary>The states that a unit can be in, and what it does in each.</summary>
public sealed record BrainRecord
{
    /// <summary>
    /// The state that it begins in, and comes back to after a stun: the default one, unless another is named.
    /// </summary>
    public StateRecord? Start { get; init; }
    public required List<StateRecord> States { get; init; }

    /// <summary>Goes on beside all others.</summary>
    public StateRecord? Parallel { get; init; }

    [JsonIgnore]
    public IEnumerable<StateRecord> All =>
        States.Concat(new[] { Start, Parallel }.OfType<StateRecord>());

    public StateBrain Build()
    {
        var states = States.ConvertAll(state => state.Build());
        return new()
        {
            States = states,
            startState = Start?.Build()
                ?? states.Find(state => state.StateObject is Brains.StateScripts.DefaultStateObject) ?? states[^1],
            parallelState = Parallel?.Build(),
        };
    }
}

public sealed record StateRecord(StateObject Object, int Priority, List<ActionRecord> Do)
{
    /// <summary>What the file says of its kind.</summary>
    public string Settings { get; init; } = "";

    public State Build() => new(Object)
    {
        Priority = Priority,
        ActionPacks = Do.Count == 0 ? [] : [new(Object.Name, Do.ConvertAll(action => action.Build()))],
    };
}

public sealed record ActionRecord(ActionObject Object, float Duration, Brains.Action.EventTypes Tell,
    AnimationState? Show)
{
    public string Settings { get; init; } = "";

    public Brains.Action Build() => new(Object)
    {
        Duration = Duration, sendEvent = Tell, changeState = Show is not null, animationState = Show ?? default,
    };
}

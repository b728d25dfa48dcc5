using Units.Brains.StateScripts;

namespace Game.Presentation;

/// <summary>
/// Makes the animator controller of a unit: the clips of its family, reached by the switches and triggers that its
/// moves are written with. Each unit's is made once.
/// </summary>
public sealed class UnitAnimators
{
    /// <summary>Called by clips when a newcomer hits the ground, and when one that fell has.</summary>
    public const string Impact = "Impact", Wreck = "Wreck";

    const string Recoil = "Recoil", WindUp = "WindUp";
    const float WalkingPace = 1.9f; // units a second at which the clips for walking were made
    const float LongestAim = 0.4f; // who aims longer holds his weapon drawn

    static readonly string[] idle = ["Idle", "isIdle", "idle"], walk = ["Moving", "Move", "isTinkling"];
    static readonly string[] death = ["Death"], spawn = ["Spawn", "spawn", "BigfistSpawn", "restart"];

    readonly Dictionary<string, AnimatorController> made = new(StringComparer.Ordinal);

    public AnimatorController For(UnitRecord record, UnitLook look, Rig rig, UnitMoves moves)
    {
        if (!made.TryGetValue(record.Name, out var controller))
            made[record.Name] = controller = Make(record, RigClips.Of(rig), moves, look.SizeOf(record));
        return controller;
    }

    static AnimatorController Make(UnitRecord record, RigClips clips, UnitMoves moves, float size)
    {
        var unit = record.Name;
        var pace = Math.Clamp((record.Legs?.Speed ?? WalkingPace) / WalkingPace / size, 0.7f, 1.8f);
        var aim = record.Brain?.All.SelectMany(state => state.Do)
            .FirstOrDefault(action => action.Tell == Units.Brains.Action.EventTypes.LookAtTarget)?.Duration ?? 0;
        var (isIdle, isMoving) = (Known(idle), Known(walk));
        string[] rests = [.. Off(isIdle), .. Off(isMoving)];
        // Heroes are told to stop after each blow of their own; that is no rest.
        var staysOnGuard = record.Brain?.All.Any(static state => state.Object is AttackTargetStateObject
            && state.Do is [.., { Show: AnimationState.Stopped }]) == true;
        var after = staysOnGuard ? "Ready" : "Rest";
        var states = new List<AnimatorState>
        {
            new("Arrive", clips.Spawn) { Next = "Rest", NextFade = 0.1f },
            new("Rest", clips.Idle), new("Walk", clips.Walk) { Speed = pace }, new("Ready", clips.Ready),
            new("Attack", Own("Attack") ?? clips.Attack) { Next = rests.Length > 0 ? "Ready" : "Rest", NextFade = 0.15f },
            new("Fall", clips.Death),
            Own(WindUp) is { } drawn ? new(drawn) { Next = "Ready", NextFade = 0.15f } : new(WindUp, clips.WindUp)
            {
                Speed = RigClips.Drawn / Math.Clamp(aim, 0.1f, LongestAim), Next = "Ready", NextFade = 0.15f,
            },
        };
        foreach (var name in moves.States)
            states.Add(Own(name) is { } clip ? new(clip) { Next = after, NextFade = 0.15f }
                : death.Contains(name) ? new(name, clips.Death)
                : spawn.Contains(name) ? new(name, clips.Spawn) { Next = "Rest" }
                : new(name, clips.Attack) { Next = "Ready" });

        var own = moves.Triggers.Where(name => name != WindUp && Own(name) is not null).ToHashSet();
        states.AddRange(own.Select(name => new AnimatorState(Own(name)!) { Next = after, NextFade = 0.15f }));

        var ways = new List<AnimatorTransition> { new(null, "Fall", "Death") };
        var alive = states.Select(state => state.Name).Where(name => name != "Fall" && !death.Contains(name)).ToList();
        foreach (var from in alive)
        {
            foreach (var trigger in moves.Triggers.Where(name => !death.Contains(name)).Append(Recoil))
                ways.Add(new(from, own.Contains(trigger) || trigger == WindUp ? trigger : spawn.Contains(trigger) ? "Arrive" : "Attack", trigger)
                {
                    Fade = 0.08f,
                });
            if (from == "Arrive") continue; // it lands before it walks
            if (isMoving is not null && from != "Walk") ways.Add(new(from, "Walk", isMoving) { Fade = 0.3f });
            if (isIdle is not null && (from == "Walk" || from == "Ready" && !staysOnGuard)) ways.Add(new(from, "Rest", isIdle!) { Fade = 0.15f });
            if (rests.Length > 0 && from is "Walk" or "Rest") ways.Add(new(from, "Ready", rests) { Fade = 0.3f });
        }
        states.Add(new("Cheer", clips.Cheer)); // nothing leads out of it
        return new()
        {
            Bools = moves.Bools, Triggers = [.. moves.Triggers.Append(Recoil).Append("Death").Distinct()],
            Floats = ["cycleOffset"], States = states, Transitions = ways,
        };

        AnimationClip? Own(string name) => OwnClips.Find(unit, name, clips.Rig);
        string? Known(string[] names) => moves.Bools.FirstOrDefault(names.Contains);
        static string[] Off(string? name) => name is null ? [] : [$"!{name}"];
    }
}

/*
 * Builds the movements of vehicles, flyers and buildings as clips over the named parts of a rig,
 * where "" moves the whole model. A track is either a row of (time, value) keys or a swing given
 * as from, to, seconds per cycle and number of cycles. In a loop, seconds times cycles must come
 * to the same length on each track, or the parts would not be back at their start together. Attack
 * clips open at or near values that WindUp ends on, so the two have to be changed as a pair. Each
 * read of a clip property builds a new clip.
 */
using static Game.Presentation.Move;

namespace Game.Presentation;

/// <summary>Tanks and cars: heavy, on springs, thrown back by their own guns.</summary>
public sealed record VehicleClips(Rig Rig) : RigClips(Rig)
{
    /// <summary>
    /// The drop and the Impact event share the time Lands, so they move together if it changes. The
    /// hull is flattest at 0.35, just after the ground stops it, and the turret sinks at 0.36 and
    /// bounces to 0.2 at 0.5, as a loose weight would.
    /// </summary>
    public override AnimationClip Spawn => new RigClip(Rig, "Spawn")
    {
        { Lands, UnitAnimators.Impact },
        { "", Rise, (0, 2.6f), (0.1f, 2.6f), (Lands, 0, Ease.InQuad), (0.8f, 0) },
        { "", Squash, (0, 1.1f), (Lands, 1.12f), (0.35f, 0.64f), (0.48f, 1.12f), (0.62f, 0.96f), (0.8f, 1) },
        { "turret", Rise, (0, 0), (Lands, 0), (0.36f, -0.12f), (0.5f, 0.2f), (0.8f, 0) },
    };

    /// <summary>The engine runs.</summary>
    public override AnimationClip Idle => new RigClip(Rig, "Idle", loops: true)
    {
        { "body", Rise, 0, 0.04f, 0.15f, 8 },
        { "body", Roll, -2, 2, 0.6f, 2 },
        { "body", Nod, -1.5f, 1.5f, 0.3f, 4 },
        { "barrel_1", Turn, -4, 4, 1.2f, 1 },
    };

    /// <summary>
    /// Each track fills 0.88 seconds: 4 × 0.22, 2 × 0.44, 1 × 0.88 and 8 × 0.11. The treads swap
    /// their from and to, so one is up while the other is down.
    /// </summary>
    public override AnimationClip Walk => new RigClip(Rig, "Walk", loops: true)
    {
        { "body", Rise, 0, 0.07f, 0.22f, 4 },
        { "body", Nod, -3, 3, 0.44f, 2 },
        { "body", Roll, -2, 2, 0.88f, 1 },
        { "tread_l", Rise, 0, 0.03f, 0.11f, 8 },
        { "tread_r", Rise, 0.03f, 0, 0.11f, 8 },
    };

    /// <summary>The hull rocks on its springs, and the gun seeks.</summary>
    public override AnimationClip Ready => new RigClip(Rig, "Ready", loops: true)
    {
        { "", Ahead, -0.05f, 0.05f, 1.2f, 1 },
        { "body", Rise, 0, 0.06f, 0.3f, 4 },
        { "body", Roll, -4, 4, 0.6f, 2 },
        { "body", Nod, -2, 3, 0.3f, 4 },
        { "turret", Rise, 0, 0.05f, 0.3f, 4 },
        { "barrel_1", Turn, -9, 9, 1.2f, 1 },
        { "barrel_1", Nod, -4, 4, 0.6f, 2 },
    };

    /// <summary>
    /// Values creep on a little between Drawn and Held, so that the tank doesn't freeze while it
    /// waits to fire.
    /// </summary>
    public override AnimationClip WindUp => new RigClip(Rig, "WindUp")
    {
        { "", Ahead, (0, 0), (Drawn, 0.1f), (Held, 0.12f) },
        { "body", Nod, (0, 0), (Drawn, 6), (Held, 7) },
        { "body", Squash, (0, 1), (Drawn, 0.92f), (Held, 0.9f) },
        { "turret", Rise, (0, 0), (Drawn, 0.07f), (Held, 0.08f) },
        { "turret", Squash, (0, 1), (Drawn, 1.07f), (Held, 1.08f) },
        { "barrel_1", Ahead, (0, 0), (Drawn, -0.22f), (Held, -0.24f) },
    };

    /// <summary>
    /// Opens close to the drawn pose, for example with the body at 6 degrees and squashed to 0.92.
    /// The kick runs from the gun inwards: barrel at 0.04, whole model at 0.05, body nod at 0.07.
    /// At 0.6 each track is back at rest.
    /// </summary>
    public override AnimationClip Attack => new RigClip(Rig, "Attack")
    {
        { "", Ahead, (0, 0.1f), (0.05f, -0.34f), (0.2f, -0.28f), (0.6f, 0) },
        { "body", Nod, (0, 6), (0.07f, -13), (0.22f, 6), (0.38f, -3), (0.6f, 0) },
        { "body", Squash, (0, 0.92f), (0.06f, 1.08f), (0.16f, 0.92f), (0.32f, 1.04f), (0.6f, 1) },
        { "turret", Squash, (0, 1.07f), (0.06f, 0.84f), (0.2f, 1.06f), (0.6f, 1) },
        { "barrel_1", Ahead, (0, -0.2f), (0.04f, -0.55f), (0.4f, 0.05f), (0.6f, 0) },
    };

    /// <summary>
    /// The hop ends at 0.34, the time of the Wreck event, so a change to one needs the other. The
    /// turret flies higher and comes down later, at 0.44. The last keys keep the tilt of 14 and the
    /// squash of 0.75, because a wreck doesn't get up again.
    /// </summary>
    public override AnimationClip Death => new RigClip(Rig, "Death")
    {
        { "", Rise, (0, 0), (0.16f, 0.7f), (0.34f, 0, Ease.InQuad), (0.6f, 0) },
        { "", Roll, (0, 0), (0.16f, 20), (0.34f, 12), (0.6f, 14) },
        { "", Squash, (0, 1), (0.05f, 0.8f), (0.16f, 1.1f), (0.36f, 0.7f), (0.6f, 0.75f) },
        { "turret", Rise, (0, 0), (0.2f, 1.5f), (0.44f, 0.1f, Ease.InQuad), (0.6f, 0.1f) },
        { 0.34f, UnitAnimators.Wreck },
    };
}

/// <summary>What flies never stands still: it bobs, leans into its way, and spins down when it is hit.</summary>
public sealed record FlyerClips(Rig Rig) : RigClips(Rig)
{
    /// <summary>Insects whirr; what has a neck beats slow wings, and rises with each beat.</summary>
    bool IsLarge => Rig.Has("head") && !Rig.Has("wing_l2");

    /// <summary>
    /// Starts a clip with the wing beats in it; the properties below add the body's own movement to
    /// what it returns. The length should be a multiple of both beats, 0.4 and 0.1, as 0.4, 0.8 and
    /// 1.2 are, or the wings would end out of step with the other tracks.
    /// </summary>
    RigClip Flapping(string name, float seconds, bool loops = true)
    {
        var clip = new RigClip(Rig, name, loops);
        // A rig can count as a flyer by its rotor, ring or propeller alone; it then gets a clip
        // without wing tracks, which the caller still fills.
        if (!Rig.Has("wing_l1")) return clip;
        var (beat, up, down) = IsLarge ? (0.4f, 34, -30) : (0.1f, 22, -26);
        // Rounded, because a float quotient just below a whole number would lose a beat if it were
        // cut off. 1.2 seconds give 3 slow beats or 12 fast ones.
        var beats = (int)MathF.Round(seconds / beat);
        // Right wings take the negated angles, since a roll that lifts the left side lowers the
        // right. The second pair starts at the other end of the swing: with fast wings, wing_l1
        // goes from -26 to 22 while wing_l2 goes from 22 to -26. A large flyer has no wing_l2 by
        // definition, so these calls rely on Add accepting a part that the rig lacks.
        clip.Add("wing_l1", Roll, down, up, beat, beats);
        clip.Add("wing_r1", Roll, -down, -up, beat, beats);
        clip.Add("wing_l2", Roll, up, down, beat, beats);
        clip.Add("wing_r2", Roll, -up, -down, beat, beats);
        // The body starts high while the wings start low, so the downstroke seems to carry it.
        if (IsLarge) clip.Add("body", Rise, 0.16f, -0.1f, beat, beats);
        return clip;
    }

    public override AnimationClip Spawn
    {
        get
        {
            var clip = Flapping("Spawn", 0.8f, loops: false);
            // It dives to 0.25 below its resting height and swings back up, where a vehicle would
            // hit the ground; so there is no Impact event.
            clip.Add("", Rise, (0, 3), (0.4f, -0.25f, Ease.OutQuad), (0.6f, 0.08f), (0.8f, 0));
            clip.Add("", Squash, (0, 1.2f), (0.38f, 0.86f), (0.55f, 1.05f), (0.8f, 1));
            return clip;
        }
    }

    public override AnimationClip Idle
    {
        get
        {
            var clip = Flapping("Idle", 1.2f);
            clip.Add("", Rise, -0.1f, 0.12f, 1.2f, 1);
            clip.Add("", Roll, -4, 4, 1.2f, 1);
            return clip;
        }
    }

    public override AnimationClip Walk
    {
        get
        {
            var clip = Flapping("Walk", 0.8f);
            clip.Add("", Rise, -0.06f, 0.12f, 0.4f, 2);
            // The nod swings between 14 and 18 and doesn't pass through zero, which keeps it
            // leaning for as long as it travels.
            clip.Add("", Nod, 14, 18, 0.4f, 2);
            clip.Add("", Roll, -7, 7, 0.8f, 1);
            return clip;
        }
    }

    /// <summary>It circles about its place, nose on the foe.</summary>
    public override AnimationClip Ready
    {
        get
        {
            var clip = Flapping("Ready", 0.8f);
            clip.Add("", Rise, -0.08f, 0.1f, 0.4f, 2);
            clip.Add("", Side, -0.12f, 0.12f, 0.8f, 1);
            // Roll takes the same 0.8 seconds as the sideways drift, so it banks once for each
            // pass.
            clip.Add("", Roll, 8, -8, 0.8f, 1);
            clip.Add("", Nod, -3, -9, 0.4f, 2);
            return clip;
        }
    }

    public override AnimationClip WindUp
    {
        get
        {
            var clip = Flapping("WindUp", 0.8f, loops: false);
            clip.Add("", Ahead, (0, 0), (Drawn, -0.3f), (Held, -0.32f));
            clip.Add("", Rise, (0, 0), (Drawn, 0.16f), (Held, 0.18f));
            // Starts at -6, the middle of Ready's swing from -3 to -9, to keep the change of clip
            // from showing as a jerk.
            clip.Add("", Nod, (0, -6), (Drawn, -20), (Held, -21));
            clip.Add("", Squash, (0, 1), (Drawn, 1.08f), (Held, 1.08f));
            clip.Add("weapon", Ahead, (0, 0), (Drawn, -0.15f), (Held, -0.15f));
            return clip;
        }
    }

    /// <summary>
    /// A rig with a muzzle_1 shoots, and any other stings; both clips are named "Attack", so the
    /// choice doesn't show in the name.
    /// </summary>
    public override AnimationClip Attack => Rig.Shoots ? Shot : Sting;

    AnimationClip Shot
    {
        get
        {
            var clip = Flapping("Attack", 0.4f, loops: false);
            clip.Add("", Ahead, (0, -0.1f), (0.05f, -0.4f), (0.4f, 0));
            // Ends at -6, in the middle of Ready's nod, rather than at zero.
            clip.Add("", Nod, (0, 4), (0.05f, -22), (0.2f, 7), (0.4f, -6));
            clip.Add("", Squash, (0, 1.08f), (0.05f, 0.84f), (0.16f, 1.08f), (0.4f, 1));
            clip.Add("weapon", Ahead, (0, -0.15f), (0.04f, 0.1f), (0.4f, 0));
            return clip;
        }
    }

    /// <summary>It throws itself at the foe.</summary>
    AnimationClip Sting
    {
        get
        {
            var clip = Flapping("Attack", 0.4f, loops: false);
            // Lunge, dip, nod and squash all peak at Contact, which makes the hit read as one
            // blow. Contact has to stay before 0.16, the next key here, to keep the keys in order
            // of time.
            clip.Add("", Ahead, (0, -0.3f), (Contact, 0.5f), (0.16f, 0.4f), (0.4f, 0));
            clip.Add("", Rise, (0, 0.2f), (Contact, -0.3f), (0.4f, 0));
            clip.Add("", Nod, (0, -20), (Contact, 34), (0.4f, -3));
            clip.Add("", Squash, (0, 1.1f), (Contact, 0.8f), (0.2f, 1.08f), (0.4f, 1));
            return clip;
        }
    }

    /// <summary>
    /// Wreck comes at 0.1, when the fall begins, and not at its end as with vehicles. It spins one
    /// and a half turns, 540 degrees, while it sinks, and the wings get no beat.
    /// </summary>
    public override AnimationClip Death => new RigClip(Rig, "Death")
    {
        { "", Rise, (0, 0), (0.1f, 0.3f), (0.6f, -2.5f, Ease.InQuad) },
        { "", Turn, (0, 0), (0.6f, 540, Ease.InSine) },
        { "", Roll, (0, 0), (0.6f, 55) },
        { 0.1f, UnitAnimators.Wreck },
    };
}

/// <summary>Buildings stand; only their guns and roofs give way. Turning the turret is left to its aim.</summary>
public sealed record BuildingClips(Rig Rig) : RigClips(Rig)
{
    /// <summary>
    /// Nothing falls here: Lands only times the tallest stretch, 1.25, after which the building
    /// settles to its own height at 0.7.
    /// </summary>
    public override AnimationClip Spawn => new RigClip(Rig, "Spawn")
    {
        { "", Squash, (0, 0.6f), (0.1f, 0.6f), (Lands, 1.25f), (0.42f, 0.88f), (0.56f, 1.05f), (0.7f, 1) },
    };

    public override AnimationClip Idle => new RigClip(Rig, "Idle", loops: true)
    {
        { "turret", Rise, 0, 0.04f, 2.4f, 1 },
    };

    /// <summary>
    /// The clip returned still bears the name "Idle".
    /// </summary>
    public override AnimationClip Walk => Idle;

    /// <summary>
    /// Swings only lift the turret and move the barrels; a Turn track here would work against the
    /// aim. Each fills 1.2 seconds, as 2 × 0.6 or 1 × 1.2.
    /// </summary>
    public override AnimationClip Ready => new RigClip(Rig, "Ready", loops: true)
    {
        { "turret", Rise, 0, 0.05f, 0.6f, 2 },
        { "barrel_1", Ahead, 0, 0.05f, 0.6f, 2 }, { "barrel_2", Ahead, 0, 0.05f, 0.6f, 2 },
        { "barrel_1", Nod, -3, 3, 1.2f, 1 }, { "barrel_2", Nod, -3, 3, 1.2f, 1 },
    };

    /// <summary>
    /// All barrels draw back together to -0.2, the value from which Attack starts each of them
    /// before it fires them at 0.04, 0.14 and 0.24.
    /// </summary>
    public override AnimationClip WindUp => new RigClip(Rig, "WindUp")
    {
        { "turret", Squash, (0, 1), (Drawn, 1.08f), (Held, 1.08f) },
        { "body", Squash, (0, 1), (Drawn, 1.015f), (Held, 1.015f) },
        { "barrel_1", Ahead, (0, 0), (Drawn, -0.2f), (Held, -0.2f) }, { "barrel_2", Ahead, (0, 0), (Drawn, -0.2f), (Held, -0.2f) },
        { "barrel_3", Ahead, (0, 0), (Drawn, -0.2f), (Held, -0.2f) },
    };

    /// <summary>Several barrels fire one after the other.</summary>
    public override AnimationClip Attack => new RigClip(Rig, "Attack")
    {
        { "turret", Squash, (0, 1.08f), (0.05f, 0.82f), (0.18f, 1.08f), (0.5f, 1) },
        { "barrel_1", Ahead, (0, -0.2f), (0.04f, -0.55f), (0.36f, 0.05f), (0.5f, 0) },
        { "barrel_2", Ahead, (0, -0.2f), (0.1f, -0.15f), (0.14f, -0.55f), (0.4f, 0.05f), (0.5f, 0) },
        { "barrel_3", Ahead, (0, -0.2f), (0.2f, -0.1f), (0.24f, -0.5f), (0.45f, 0.05f), (0.5f, 0) },
        { "body", Squash, (0, 1.015f), (0.05f, 0.96f), (0.2f, 1.02f), (0.5f, 1) },
        { "missile", Rise, (0, 0), (0.02f, -1.4f), (0.5f, -1.4f), (1.2f, 0) },
    };

    /// <summary>The roof goes first, then the walls sink.</summary>
    public override AnimationClip Death => new RigClip(Rig, "Death")
    {
        { "", Roll, (0, 0), (0.08f, 4), (0.16f, -4), (0.24f, 5), (0.32f, -4), (0.6f, 3), (1.2f, 5) },
        { "", Squash, (0, 1), (0.08f, 1.06f), (0.3f, 0.92f), (1.2f, 0.8f) },
        { "", Rise, (0, 0), (0.25f, 0), (1.2f, -1.9f, Ease.InQuad) },
        { "turret", Rise, (0, 0), (0.25f, 1.1f), (0.55f, -0.3f, Ease.InQuad), (1.2f, -0.6f) },
    };
}

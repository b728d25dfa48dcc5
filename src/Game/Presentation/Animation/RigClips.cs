using static Game.Presentation.Move;

namespace Game.Presentation;

/// <summary>What a unit of a family can be seen to do.</summary>
public abstract record RigClips(Rig Rig)
{
    /// <summary>Seconds from the news of a blow to the weapon's arrival.</summary>
    public const float Contact = 0.08f;

    /// <summary>When a wind-up is complete, and how long it is held for a blow that is late.</summary>
    public const float Drawn = 0.3f;
    protected const float Held = 0.8f;

    /// <summary>When a newcomer hits the ground: by then all of it is there to be seen.</summary>
    public const float Lands = 0.28f;

    /// <summary>When the dead begin to shrink into their own puff.</summary>
    protected const float Vanishes = 0.52f;

    public static RigClips Of(Rig rig) => rig.Kind switch
    {
        RigKind.Troop => new TroopClips(rig),
        RigKind.Vehicle => new VehicleClips(rig),
        RigKind.Flyer => new FlyerClips(rig),
        _ => new BuildingClips(rig),
    };

    public abstract AnimationClip Spawn { get; }
    public abstract AnimationClip Idle { get; }
    public abstract AnimationClip Walk { get; }

    /// <summary>On guard, between two blows.</summary>
    public abstract AnimationClip Ready { get; }

    /// <summary>Draws back while the unit aims.</summary>
    public abstract AnimationClip WindUp { get; }

    /// <summary>A blow or a shot, out of the end of the wind-up and back on guard.</summary>
    public abstract AnimationClip Attack { get; }
    public abstract AnimationClip Death { get; }

    /// <summary>Hops of joy, with the weapon up, once the match is won.</summary>
    public AnimationClip Cheer => new RigClip(Rig, "Cheer", loops: true)
    {
        { "", Rise, (0, 0), (0.1f, 0), (0.27f, 0.25f, Ease.OutQuad), (0.44f, 0, Ease.InQuad), (0.6f, 0) },
        { "", Squash, (0, 1), (0.1f, 0.9f), (0.27f, 1.08f), (0.44f, 1), (0.5f, 0.88f), (0.6f, 1) },
        { "arm_r", Nod, (0, -80), (0.27f, -118), (0.6f, -80) },
        { "arm_l", Nod, (0, -30), (0.27f, -140), (0.6f, -30) },
        { "head", Nod, (0, 0), (0.27f, -14), (0.6f, 0) },
        { "turret", Rise, (0, 0), (0.2f, 0), (0.36f, 0.12f), (0.5f, 0), (0.6f, 0) },
        { "wing_l1", Roll, -26, 22, 0.1f, 6 }, { "wing_r1", Roll, 26, -22, 0.1f, 6 },
        { "wing_l2", Roll, 20, -24, 0.1f, 6 }, { "wing_r2", Roll, -20, 24, 0.1f, 6 },
    };
}

namespace Game.Presentation;

/// <summary>What a unit of a family can be seen to do.</summary>
public abstract record RigClips(Rig Rig)
{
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

    /// <summary>Drawn back, before the blow and between two.</summary>
    public abstract AnimationClip Ready { get; }

    /// <summary>A blow or a shot, out of the ready pose and back. It lands after a tenth of a second.</summary>
    public abstract AnimationClip Attack { get; }
    public abstract AnimationClip Death { get; }
}

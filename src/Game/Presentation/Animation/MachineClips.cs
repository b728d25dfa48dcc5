using static Game.Presentation.Move;

namespace Game.Presentation;

/// <summary>Tanks and cars: heavy, on springs, thrown back by their own guns.</summary>
public sealed record VehicleClips(Rig Rig) : RigClips(Rig)
{
    public override AnimationClip Spawn => new RigClip(Rig, "Spawn")
    {
        { "", Rise, (0, 2.6f), (0.22f, 0, Ease.InQuad), (0.7f, 0) },
        { "", Squash, (0, 1.1f), (0.22f, 1.1f), (0.29f, 0.7f), (0.42f, 1.1f), (0.55f, 0.97f), (0.7f, 1) },
        { "turret", Rise, (0, 0), (0.22f, 0), (0.3f, -0.12f), (0.44f, 0.14f), (0.7f, 0) },
    };

    /// <summary>The engine runs.</summary>
    public override AnimationClip Idle => new RigClip(Rig, "Idle", loops: true)
    {
        { "body", Rise, 0, 0.025f, 0.12f, 4 },
        { "body", Roll, -0.6f, 0.6f, 0.24f, 2 },
    };

    public override AnimationClip Walk => new RigClip(Rig, "Walk", loops: true)
    {
        { "body", Rise, 0, 0.07f, 0.22f, 4 },
        { "body", Nod, -3, 3, 0.44f, 2 },
        { "body", Roll, -2, 2, 0.88f, 1 },
        { "tread_l", Rise, 0, 0.03f, 0.11f, 8 },
        { "tread_r", Rise, 0.03f, 0, 0.11f, 8 },
    };

    public override AnimationClip Ready => new RigClip(Rig, "Ready", loops: true)
    {
        { "body", Rise, 0, 0.015f, 0.2f, 2 },
        { "barrel_1", Ahead, 0, 0.03f, 0.4f, 1 },
    };

    public override AnimationClip Attack => new RigClip(Rig, "Attack")
    {
        { "", Ahead, (0, 0), (0.05f, -0.3f), (0.2f, -0.26f), (0.6f, 0) },
        { "body", Nod, (0, 0), (0.07f, -11), (0.22f, 5), (0.38f, -2), (0.6f, 0) },
        { "body", Squash, (0, 1), (0.06f, 0.9f), (0.2f, 1.05f), (0.6f, 1) },
        { "barrel_1", Ahead, (0, 0), (0.04f, -0.5f), (0.4f, 0.05f), (0.6f, 0) },
    };

    public override AnimationClip Death => new RigClip(Rig, "Death")
    {
        { "", Rise, (0, 0), (0.16f, 0.7f), (0.34f, 0, Ease.InQuad), (0.6f, 0) },
        { "", Roll, (0, 0), (0.16f, 20), (0.34f, 12), (0.6f, 14) },
        { "", Squash, (0, 1), (0.05f, 0.8f), (0.16f, 1.1f), (0.36f, 0.7f), (0.6f, 0.75f) },
        { "turret", Rise, (0, 0), (0.2f, 1.5f), (0.44f, 0.1f, Ease.InQuad), (0.6f, 0.1f) },
    };
}

/// <summary>What flies never stands still: it bobs, leans into its way, and spins down when it is hit.</summary>
public sealed record FlyerClips(Rig Rig) : RigClips(Rig)
{
    const float Beat = 0.1f;

    RigClip Flapping(string name, int beats) => new(Rig, name, loops: true)
    {
        { "wing_l1", Roll, -26, 22, Beat, beats }, { "wing_r1", Roll, 26, -22, Beat, beats },
        { "wing_l2", Roll, 20, -24, Beat, beats }, { "wing_r2", Roll, -20, 24, Beat, beats },
    };

    public override AnimationClip Spawn => new RigClip(Rig, "Spawn")
    {
        { "", Rise, (0, 3), (0.4f, -0.2f, Ease.OutQuad), (0.7f, 0) },
        { "", Squash, (0, 1.2f), (0.35f, 0.9f), (0.7f, 1) },
        { "wing_l1", Roll, -26, 22, Beat, 7 }, { "wing_r1", Roll, 26, -22, Beat, 7 },
        { "wing_l2", Roll, 20, -24, Beat, 7 }, { "wing_r2", Roll, -20, 24, Beat, 7 },
    };

    public override AnimationClip Idle
    {
        get
        {
            var clip = Flapping("Idle", 12);
            clip.Add("", Rise, -0.1f, 0.12f, 1.2f, 1);
            clip.Add("", Roll, -4, 4, 1.2f, 1);
            return clip;
        }
    }

    public override AnimationClip Walk
    {
        get
        {
            var clip = Flapping("Walk", 8);
            clip.Add("", Rise, -0.06f, 0.12f, 0.4f, 2);
            clip.Add("", Nod, 14, 18, 0.4f, 2);
            clip.Add("", Roll, -7, 7, 0.8f, 1);
            return clip;
        }
    }

    public override AnimationClip Ready
    {
        get
        {
            var clip = Flapping("Ready", 8);
            clip.Add("", Rise, -0.05f, 0.07f, 0.8f, 1);
            clip.Add("", Nod, -6, -9, 0.8f, 1);
            return clip;
        }
    }

    public override AnimationClip Attack => new RigClip(Rig, "Attack")
    {
        { "", Ahead, (0, 0), (0.05f, -0.3f), (0.4f, 0) },
        { "", Nod, (0, -6), (0.05f, -20), (0.2f, 6), (0.4f, -6) },
        { "", Squash, (0, 1), (0.05f, 0.86f), (0.16f, 1.07f), (0.4f, 1) },
        { "weapon", Ahead, (0, 0), (0.04f, -0.2f), (0.4f, 0) },
        { "wing_l1", Roll, -26, 22, Beat, 4 }, { "wing_r1", Roll, 26, -22, Beat, 4 },
        { "wing_l2", Roll, 20, -24, Beat, 4 }, { "wing_r2", Roll, -20, 24, Beat, 4 },
    };

    public override AnimationClip Death => new RigClip(Rig, "Death")
    {
        { "", Rise, (0, 0), (0.1f, 0.3f), (0.6f, -2.5f, Ease.InQuad) },
        { "", Turn, (0, 0), (0.6f, 540, Ease.InSine) },
        { "", Roll, (0, 0), (0.6f, 55) },
    };
}

/// <summary>Buildings stand; only their guns and roofs give way. Turning the turret is left to its aim.</summary>
public sealed record BuildingClips(Rig Rig) : RigClips(Rig)
{
    public override AnimationClip Spawn => new RigClip(Rig, "Spawn")
    {
        { "", Squash, (0, 0.3f), (0.22f, 1.22f), (0.36f, 0.9f), (0.5f, 1.05f), (0.65f, 1) },
    };

    public override AnimationClip Idle => new RigClip(Rig, "Idle", loops: true)
    {
        { "turret", Rise, 0, 0.04f, 2.4f, 1 },
    };

    public override AnimationClip Walk => Idle;

    public override AnimationClip Ready => new RigClip(Rig, "Ready", loops: true)
    {
        { "barrel_1", Ahead, 0, 0.05f, 0.5f, 1 }, { "barrel_2", Ahead, 0, 0.05f, 0.5f, 1 },
    };

    public override AnimationClip Attack => new RigClip(Rig, "Attack")
    {
        { "turret", Squash, (0, 1), (0.05f, 0.84f), (0.18f, 1.08f), (0.5f, 1) },
        { "barrel_1", Ahead, (0, 0), (0.04f, -0.5f), (0.36f, 0.05f), (0.5f, 0) },
        { "barrel_2", Ahead, (0, 0), (0.04f, -0.5f), (0.36f, 0.05f), (0.5f, 0) },
        { "body", Squash, (0, 1), (0.05f, 0.98f), (0.2f, 1.015f), (0.5f, 1) },
        { "missile", Rise, (0, 0), (0.02f, -1.4f), (0.5f, -1.4f), (1.2f, 0) },
    };

    /// <summary>The roof goes first, then the walls sink.</summary>
    public override AnimationClip Death => new RigClip(Rig, "Death")
    {
        { "", Roll, (0, 0), (0.08f, 4), (0.16f, -4), (0.24f, 5), (0.32f, -4), (0.6f, 3), (1.2f, 5) },
        { "", Squash, (0, 1), (0.08f, 1.06f), (0.4f, 0.85f), (0.8f, 0.5f, Ease.InQuad), (0.9f, 0.58f), (1.2f, 0.5f) },
        { "turret", Rise, (0, 0), (0.25f, 1.1f), (0.55f, -0.3f, Ease.InQuad), (1.2f, -0.6f) },
    };
}

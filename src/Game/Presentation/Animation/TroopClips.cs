using static Game.Presentation.Move;

namespace Game.Presentation;

/// <summary>Small heavy people on short legs: they waddle, lean into their blows, and fall on their backs.</summary>
public sealed record TroopClips(Rig Rig) : RigClips(Rig)
{
    public override AnimationClip Spawn => new RigClip(Rig, "Spawn")
    {
        { 0.2f, "PlayFallDamageSound" },
        { "", Rise, (0, 2.4f), (0.2f, 0, Ease.InQuad), (0.6f, 0) },
        { "", Squash, (0, 1.2f), (0.2f, 1.25f), (0.26f, 0.6f), (0.38f, 1.16f), (0.48f, 0.95f), (0.6f, 1) },
        { "arm_l", Roll, (0, -70), (0.2f, -80), (0.3f, 10), (0.6f, 0) },
        { "arm_r", Roll, (0, 70), (0.2f, 80), (0.3f, -10), (0.6f, 0) },
        { "head", Nod, (0, -12), (0.2f, -12), (0.27f, 20), (0.45f, -5), (0.6f, 0) },
    };

    public override AnimationClip Idle => new RigClip(Rig, "Idle", loops: true)
    {
        { "", Squash, (0, 1), (0.45f, 1.04f), (0.9f, 1), (1.35f, 1.04f), (1.8f, 1) },
        { "head", Turn, (0, 0), (0.5f, -11), (0.8f, -11), (1.3f, 9), (1.8f, 0) },
        { "arm_l", Nod, (0, 0), (0.9f, -8), (1.8f, 0) },
        { "arm_r", Nod, (0, 0), (0.9f, -6), (1.8f, 0) },
    };

    public override AnimationClip Walk => new RigClip(Rig, "Walk", loops: true)
    {
        { "", Rise, 0, 0.16f, 0.25f, 2 },
        { "", Squash, 0.93f, 1.06f, 0.25f, 2 },
        { "", Roll, -7, 7, 0.5f, 1 },
        { "leg_l", Nod, 42, -42, 0.5f, 1 },
        { "leg_r", Nod, -42, 42, 0.5f, 1 },
        { "arm_l", Nod, -32, 32, 0.5f, 1 },
        { "arm_r", Nod, 22, -28, 0.5f, 1 },
        { "body", Turn, 9, -9, 0.5f, 1 },
        { "body", Nod, 5, 10, 0.25f, 2 },
        { "head", Nod, 5, -6, 0.25f, 2 },
        { 0.01f, "StompLeft" }, { 0.01f, "PlayFootStepsSound" },
        { 0.26f, "StompRight" }, { 0.26f, "PlayFootStepsSound" },
    };

    /// <summary>Those who strike hold the weapon high; those who shoot lean behind it.</summary>
    public override AnimationClip Ready => Rig.Shoots ? new RigClip(Rig, "Ready", loops: true)
    {
        { "", Squash, 0.98f, 1.01f, 0.8f, 1 },
        { "body", Nod, 5, 7, 0.8f, 1 },
        { "arm_l", Nod, -38, -42, 0.8f, 1 },
        { "arm_r", Nod, -30, -33, 0.8f, 1 },
        { "leg_l", Nod, (0, -18), (0.8f, -18) },
        { "leg_r", Nod, (0, 18), (0.8f, 18) },
    } : new RigClip(Rig, "Ready", loops: true)
    {
        { "", Squash, 0.96f, 1, 0.7f, 1 },
        { "body", Turn, 24, 27, 0.7f, 1 },
        { "body", Nod, -8, -10, 0.7f, 1 },
        { "head", Turn, -20, -22, 0.7f, 1 },
        { "arm_r", Nod, -122, -132, 0.7f, 1 },
        { "arm_l", Nod, -34, -40, 0.7f, 1 },
        { "leg_l", Nod, (0, -20), (0.7f, -20) },
        { "leg_r", Nod, (0, 20), (0.7f, 20) },
    };

    public override AnimationClip Attack => Rig.Shoots ? Shot : Blow;

    AnimationClip Blow => new RigClip(Rig, "Attack")
    {
        { "", Ahead, (0, 0), (0.05f, -0.12f), (0.11f, 0.38f), (0.22f, 0.34f), (0.5f, 0) },
        { "", Rise, (0, 0), (0.06f, 0.18f), (0.12f, 0), (0.5f, 0) },
        { "", Squash, (0, 0.97f), (0.06f, 1.1f), (0.12f, 0.84f), (0.24f, 1.05f), (0.5f, 0.97f) },
        { "body", Turn, (0, 24), (0.05f, 34), (0.12f, -34), (0.24f, -38), (0.5f, 24) },
        { "body", Nod, (0, -8), (0.05f, -16), (0.12f, 26), (0.24f, 22), (0.5f, -8) },
        { "head", Turn, (0, -20), (0.12f, 24), (0.24f, 26), (0.5f, -20) },
        { "arm_r", Nod, (0, -126), (0.05f, -160), (0.12f, 12), (0.2f, 34), (0.5f, -126) },
        { "arm_l", Nod, (0, -34), (0.12f, 44), (0.24f, 40), (0.5f, -34) },
        { "leg_l", Nod, (0, -20), (0.12f, -42), (0.24f, -40), (0.5f, -20) },
        { "leg_r", Nod, (0, 20), (0.12f, 40), (0.24f, 38), (0.5f, 20) },
    };

    AnimationClip Shot => new RigClip(Rig, "Attack")
    {
        { "", Ahead, (0, 0), (0.05f, -0.26f), (0.2f, -0.22f), (0.5f, 0) },
        { "", Squash, (0, 1), (0.05f, 0.84f), (0.17f, 1.06f), (0.3f, 0.98f), (0.5f, 1) },
        { "body", Nod, (0, 5), (0.05f, -20), (0.2f, -10), (0.36f, 9), (0.5f, 5) },
        { "head", Nod, (0, 0), (0.05f, 14), (0.3f, -4), (0.5f, 0) },
        { "weapon", Ahead, (0, 0), (0.04f, -0.3f), (0.3f, 0.04f), (0.5f, 0) },
        { "barrel_1", Ahead, (0, 0), (0.04f, -0.3f), (0.3f, 0.04f), (0.5f, 0) },
        { "arm_l", Nod, (0, -38), (0.05f, -70), (0.3f, -34), (0.5f, -38) },
        { "arm_r", Nod, (0, -30), (0.05f, -62), (0.3f, -26), (0.5f, -30) },
        { "leg_l", Nod, (0, -18), (0.05f, -30), (0.5f, -18) },
        { "leg_r", Nod, (0, 18), (0.05f, 32), (0.5f, 18) },
    };

    public override AnimationClip Death => new RigClip(Rig, "Death")
    {
        { "", Nod, (0, 0), (0.34f, -86, Ease.InSine), (0.43f, -74), (0.5f, -86), (0.6f, -86) },
        { "", Rise, (0, 0), (0.14f, 0.75f), (0.34f, 0.3f, Ease.InQuad), (0.43f, 0.45f), (0.5f, 0.3f), (0.6f, 0.3f) },
        { "", Ahead, (0, 0), (0.34f, -0.7f), (0.6f, -0.8f) },
        { "", Squash, (0, 1), (0.06f, 0.8f), (0.16f, 1.12f), (0.36f, 0.9f), (0.5f, 1), (0.6f, 0.7f) },
        { "arm_l", Roll, (0, 0), (0.12f, -110), (0.6f, -80) },
        { "arm_r", Roll, (0, 0), (0.12f, 110), (0.6f, 80) },
        { "leg_l", Nod, (0, 0), (0.15f, -50), (0.4f, -10), (0.6f, -25) },
        { "leg_r", Nod, (0, 0), (0.15f, -30), (0.4f, -35), (0.6f, -10) },
        { "head", Nod, (0, 0), (0.1f, 24), (0.36f, -18), (0.6f, 0) },
    };
}

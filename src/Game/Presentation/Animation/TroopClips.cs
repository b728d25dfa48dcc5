/*
 * Builds the clips of a troop as tables of part, move and keys, which RigClip turns into tracks on
 * the rig. Rows for parts that a rig lacks are dropped, so one table serves rigs with two legs or
 * four, one gun or two. Rig.Shoots chooses between a shooter's and a striker's version of guard,
 * wind-up and attack. UnitAnimators plays those three in a chain, so the last pose of one has to
 * lie near the first pose of the next. Reading a property builds its clip afresh.
 */
using static Game.Presentation.Move;

namespace Game.Presentation;

/// <summary>Small heavy people on short legs: they waddle, lean into their blows, and fall on their backs.</summary>
public sealed record TroopClips(Rig Rig) : RigClips(Rig)
{
    /// <summary>
    /// The body hangs 2.4 units up until 0.1 s, then falls with growing speed and touches down at
    /// Lands, the moment at which both calls go out; they must move together. Squash keeps the
    /// volume: at 0.34 s a height of 0.56 widens the body by 1 / sqrt(0.56), about 1.34. Tracks end
    /// at 0.7 s in the rest pose, from which UnitAnimators fades to "Rest".
    /// </summary>
    public override AnimationClip Spawn => new RigClip(Rig, "Spawn")
    {
        { Lands, "PlayFallDamageSound" }, { Lands, UnitAnimators.Impact },
        { "", Rise, (0, 2.4f), (0.1f, 2.4f), (Lands, 0, Ease.InQuad), (0.7f, 0) },
        { "", Squash, (0, 1.1f), (Lands, 1.28f), (0.34f, 0.56f), (0.46f, 1.18f), (0.57f, 0.94f), (0.7f, 1) },
        { "arm_l", Roll, (0, -70), (Lands, -85), (0.38f, 10), (0.7f, 0) },
        { "arm_r", Roll, (0, 70), (Lands, 85), (0.38f, -10), (0.7f, 0) },
        { "head", Nod, (0, -12), (Lands, -12), (0.35f, 24), (0.53f, -5), (0.7f, 0) },
    };

    /// <summary>
    /// Period times count must come to 2.1 s in each swing, as the head's keys do, or the loop
    /// jumps. The squash, 0.7 s three times, gives seven keys from 0 to 2.1 s; even ones hold 0.96,
    /// odd ones 1.05, so it ends where it began.
    /// </summary>
    public override AnimationClip Idle => new RigClip(Rig, "Idle", loops: true)
    {
        { "", Squash, 0.96f, 1.05f, 0.7f, 3 },
        { "", Roll, -2.5f, 2.5f, 2.1f, 1 },
        { "head", Turn, (0, 0), (0.4f, -16), (0.8f, -16), (1.2f, 14), (1.7f, 14), (2.1f, 0) },
        { "arm_l", Nod, 4, -12, 0.7f, 3 },
        { "arm_r", Nod, 2, -10, 0.7f, 3 },
    };

    /// <summary>
    /// One stride lasts 0.5 s and has two bounces of 0.25 s. Arms swing against the leg of their
    /// side, and a second pair of legs steps crosswise: leg_l2 goes with leg_r. The stomps come
    /// just after the body is lowest, half a stride apart. UnitAnimators sets the speed from the
    /// unit's pace and size, within 0.7 to 1.8.
    /// </summary>
    public override AnimationClip Walk => new RigClip(Rig, "Walk", loops: true)
    {
        { "", Rise, 0, 0.16f, 0.25f, 2 },
        { "", Squash, 0.93f, 1.06f, 0.25f, 2 },
        { "", Roll, -7, 7, 0.5f, 1 },
        { "leg_l", Nod, 42, -42, 0.5f, 1 },
        { "leg_r", Nod, -42, 42, 0.5f, 1 },
        { "leg_l2", Nod, -42, 42, 0.5f, 1 },
        { "leg_r2", Nod, 42, -42, 0.5f, 1 },
        { "arm_l", Nod, -32, 32, 0.5f, 1 },
        { "arm_r", Nod, 22, -28, 0.5f, 1 },
        { "body", Turn, 9, -9, 0.5f, 1 },
        { "body", Nod, 5, 10, 0.25f, 2 },
        { "head", Nod, 5, -6, 0.25f, 2 },
        { 0.01f, "StompLeft" }, { 0.01f, "PlayFootStepsSound" },
        { 0.26f, "StompRight" }, { 0.26f, "PlayFootStepsSound" },
    };

    /// <summary>
    /// Between two blows nobody stands still: who strikes dances out of reach, who shoots sways behind his gun.
    /// </summary>
    public override AnimationClip Ready => Rig.Shoots ? new RigClip(Rig, "Ready", loops: true)
    {
        { "", Side, -0.12f, 0.12f, 0.9f, 1 },
        { "", Rise, 0, 0.12f, 0.45f, 2 },
        { "", Squash, 0.9f, 1.06f, 0.45f, 2 },
        { "", Roll, 6, -6, 0.9f, 1 },
        { "body", Turn, 11, -11, 0.9f, 1 },
        { "body", Nod, 2, 10, 0.45f, 2 },
        { "head", Turn, -10, 10, 0.9f, 1 },
        { "weapon", Nod, -6, 7, 0.45f, 2 },
        { "barrel_1", Nod, -5, 6, 0.45f, 2 },
        { "arm_l", Nod, -36, -46, 0.45f, 2 },
        { "arm_r", Nod, -28, -36, 0.45f, 2 },
        { "leg_l", Nod, -24, -8, 0.9f, 1 },
        { "leg_r", Nod, 8, 24, 0.9f, 1 },
    } : new RigClip(Rig, "Ready", loops: true)
    {
        { "", Ahead, -0.42f, -0.26f, 0.36f, 2 },
        { "", Side, -0.16f, 0.16f, 0.72f, 1 },
        { "", Rise, 0, 0.18f, 0.36f, 2 },
        { "", Squash, 0.88f, 1.08f, 0.36f, 2 },
        { "", Roll, 9, -9, 0.72f, 1 },
        { "body", Turn, 32, -2, 0.72f, 1 },
        { "head", Turn, -28, 4, 0.72f, 1 },
        { "arm_r", Nod, -42, -76, 0.36f, 2 },
        { "arm_l", Nod, -30, -50, 0.36f, 2 },
        { "leg_l", Nod, -28, 14, 0.72f, 1 },
        { "leg_r", Nod, 28, -14, 0.72f, 1 },
    };

    /// <summary>
    /// The pose is complete at Drawn and then only creeps on until Held, so a late blow finds no
    /// frozen figure. UnitAnimators scales the speed to the aim: 0.2 s of aim gives 0.3 / 0.2 =
    /// 1.5, and the weapon is drawn just in time. Aims beyond 0.4 s count as 0.4 and live off the
    /// hold.
    /// </summary>
    public override AnimationClip WindUp => Rig.Shoots ? new RigClip(Rig, "WindUp")
    {
        { "", Ahead, (0, 0), (Drawn, 0.12f), (Held, 0.14f) },
        { "", Squash, (0, 1), (Drawn, 0.85f), (Held, 0.83f) },
        { "body", Nod, (0, 5), (Drawn, 15), (Held, 16) },
        { "head", Nod, (0, 0), (Drawn, 6), (Held, 6) },
        { "weapon", Ahead, (0, 0), (Drawn, -0.1f), (Held, -0.12f) },
        { "barrel_1", Ahead, (0, 0), (Drawn, -0.18f), (Held, -0.2f) },
        { "arm_l", Nod, (0, -40), (Drawn, -56), (Held, -58) },
        { "arm_r", Nod, (0, -30), (Drawn, -46), (Held, -48) },
        { "leg_l", Nod, (0, -18), (Drawn, -34), (Held, -34) },
        { "leg_r", Nod, (0, 18), (Drawn, 34), (Held, 34) },
    } : new RigClip(Rig, "WindUp")
    {
        { "", Ahead, (0, -0.25f), (Drawn, -0.5f), (Held, -0.54f) },
        { "", Squash, (0, 1), (0.1f, 0.86f), (Drawn, 1.14f), (Held, 1.16f) },
        { "body", Turn, (0, 12), (Drawn, 42), (Held, 46) },
        { "body", Nod, (0, 0), (Drawn, -18), (Held, -21) },
        { "head", Turn, (0, -10), (Drawn, -34), (Held, -36) },
        { "arm_r", Nod, (0, -50), (Drawn, -168), (Held, -176) },
        { "arm_l", Nod, (0, -36), (Drawn, -50), (Held, -54) },
        { "leg_l", Nod, (0, 0), (Drawn, -34), (Held, -34) },
        { "leg_r", Nod, (0, 0), (Drawn, 28), (Held, 28) },
    };

    /// <summary>
    /// The second gun of a shooter stays still until 0.08 s and is furthest back at 0.12 s, against
    /// 0.04 s for the first.
    /// </summary>
    public override AnimationClip Attack => Rig.Shoots ? Shot : Blow;

    /// <summary>
    /// Starts in the drawn pose: the arm's -172 lies between the wind-up's -168 and -176. It sweeps
    /// 180 degrees to 8 by Contact, while the body lunges from -0.5 to 0.42. The keys at Contact
    /// belong together, since that is when the blow is due to arrive. By 0.5 s the limbs are back
    /// where the striker's guard begins, such as -42 for arm_r.
    /// </summary>
    AnimationClip Blow => new RigClip(Rig, "Attack")
    {
        { "", Ahead, (0, -0.5f), (Contact, 0.42f), (0.2f, 0.38f), (0.5f, -0.3f) },
        { "", Rise, (0, 0.04f), (0.04f, 0.16f), (Contact, 0), (0.3f, 0), (0.4f, 0.1f), (0.5f, 0) },
        { "", Squash, (0, 1.14f), (0.04f, 1.16f), (Contact, 0.8f), (0.22f, 1.05f), (0.36f, 0.95f), (0.5f, 0.92f) },
        { "body", Turn, (0, 42), (Contact, -36), (0.24f, -42), (0.5f, 4) },
        { "body", Nod, (0, -18), (Contact, 28), (0.24f, 24), (0.5f, 0) },
        { "head", Turn, (0, -34), (Contact, 26), (0.24f, 28), (0.5f, -2) },
        { "arm_r", Nod, (0, -172), (Contact, 8), (0.2f, 36), (0.5f, -42) },
        { "arm_l", Nod, (0, -50), (Contact, 46), (0.24f, 42), (0.5f, -30) },
        { "leg_l", Nod, (0, -34), (Contact, -44), (0.24f, -40), (0.5f, -28) },
        { "leg_r", Nod, (0, 28), (Contact, 42), (0.24f, 38), (0.5f, 28) },
    };

    /// <summary>Whoever has two guns fires them in turn.</summary>
    AnimationClip Shot => new RigClip(Rig, "Attack")
    {
        { "", Ahead, (0, 0.1f), (0.05f, -0.32f), (0.2f, -0.26f), (0.5f, 0) },
        { "", Rise, (0, 0), (0.05f, 0.1f), (0.14f, 0), (0.5f, 0) },
        { "", Squash, (0, 0.86f), (0.05f, 1.12f), (0.15f, 0.88f), (0.3f, 1.04f), (0.5f, 0.95f) },
        { "body", Nod, (0, 14), (0.05f, -22), (0.2f, -12), (0.36f, 9), (0.5f, 3) },
        { "head", Nod, (0, 6), (0.05f, 14), (0.3f, -4), (0.5f, 0) },
        { "weapon", Ahead, (0, -0.1f), (0.04f, -0.4f), (0.3f, 0.04f), (0.5f, 0) },
        { "weapon_l", Ahead, (0, 0), (0.08f, 0), (0.12f, -0.35f), (0.36f, 0.04f), (0.5f, 0) },
        { "barrel_1", Ahead, (0, -0.18f), (0.04f, -0.45f), (0.3f, 0.04f), (0.5f, 0) },
        { "barrel_2", Ahead, (0, 0), (0.08f, 0), (0.12f, -0.4f), (0.36f, 0.04f), (0.5f, 0) },
        { "arm_l", Nod, (0, -56), (0.05f, -74), (0.3f, -34), (0.5f, -38) },
        { "arm_r", Nod, (0, -46), (0.05f, -66), (0.3f, -26), (0.5f, -30) },
        { "leg_l", Nod, (0, -34), (0.05f, -30), (0.5f, -18) },
        { "leg_r", Nod, (0, 34), (0.05f, 32), (0.5f, 18) },
    };

    /// <summary>
    /// Tips over backwards by 0.34 s, bounces up to -74 degrees and settles at -86. The shrinking
    /// from Vanishes on is written on body and legs, because Size on the root would set the same
    /// scale that Squash already drives there.
    /// </summary>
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
        { "body", Size, (0, 1), (Vanishes, 1), (0.6f, 0.3f) },
        { "leg_l", Size, (0, 1), (Vanishes, 1), (0.6f, 0.3f) },
        { "leg_r", Size, (0, 1), (Vanishes, 1), (0.6f, 0.3f) },
    };
}

/*
 * Looks up hand-made clips for single units, by the unit's name together with the state or
 * trigger, and answers null for any other pair. Find picks one arm of a switch and builds that
 * clip on the given rig, so nothing is kept between calls. Most arms spell out their tracks, while
 * the firing clips of Mrs_Blaster take the shared Volley and let With add one movement of the
 * whole model. Times are seconds from the start of the clip, and where a unit has both a WindUp
 * and an Attack here, the two should be edited together.
 */
using static Game.Presentation.Move;

namespace Game.Presentation;

/// <summary>
/// What only one unit does: by its name, and that of the state or trigger that shows it. Each draws back first, either in
/// the same clip or in a "WindUp" of its own, and strikes when its brain does.
/// </summary>
static class OwnClips
{
    /// <summary>
    /// The name does two jobs: with the unit it selects the clip, and it becomes the name of that
    /// clip. Both strings must match exactly, with case, spaces and underscores, so "Attack 1" and
    /// "Attacking2" are different keys, and a misspelt one gives null rather than an error. Callers
    /// have to be ready for null, which is the plain answer for a unit without a movement of its
    /// own. The rig isn't checked against the unit; the tracks simply name parts such as "rider",
    /// "string" or "bolt" that the model is expected to have.
    /// </summary>
    public static AnimationClip? Find(string unit, string name, Rig rig)
    {
        // The declared type is needed, as the arms say only new(rig, name) and take RigClip from
        // it. Only the matching arm runs. Poses must meet where a unit has two clips: Grenadiers1
        // ends its WindUp with the body nodded to -24 and arm_l at -95, and its Attack starts from
        // those numbers. LaserTank has no WindUp here, so its turret starts at 1.07, as the Attack
        // of VehicleClips does. Turns may stop at 360 or -360 without a way back, since that faces
        // the same way as 0. Lines with a time and a text are events, and their spelling matters.
        RigClip? clip = (unit, name) switch
        {
            // A staff that calls storms: a thrust, a sweep, a whirl, and a leap
            ("Ozuren", "Attack 1") => new(rig, name)
            {
                { "arm_r", Nod, (0, 0), (0.3f, -165), (0.4f, -75), (0.6f, -80), (0.95f, 0) },
                { "arm_l", Nod, (0, 0), (0.3f, 25), (0.4f, -50), (0.95f, 0) },
                { "body", Nod, (0, 0), (0.3f, -16), (0.4f, 20), (0.6f, 12), (0.95f, 0) },
                { "", Ahead, (0, 0), (0.3f, -0.15f), (0.4f, 0.2f), (0.95f, 0) },
                { "", Squash, (0, 1), (0.3f, 1.09f), (0.41f, 0.86f), (0.55f, 1.04f), (0.95f, 1) },
            },
            ("Ozuren", "Attack 2") => new(rig, name)
            {
                { "body", Turn, (0, 0), (0.3f, 55), (0.42f, -45), (0.65f, -38), (0.95f, 0) },
                { "arm_r", Nod, (0, 0), (0.25f, -95), (0.65f, -90), (0.95f, 0) },
                { "arm_l", Nod, (0, 0), (0.3f, -40), (0.42f, 30), (0.95f, 0) },
                { "", Squash, (0, 1), (0.3f, 0.94f), (0.42f, 1.08f), (0.95f, 1) },
            },
            ("Ozuren", "Attack 3") => new(rig, name)
            {
                { "", Turn, (0, 0), (0.2f, -40), (0.6f, 360) },
                { "", Rise, (0, 0), (0.2f, 0), (0.4f, 0.4f), (0.6f, 0) },
                { "arm_r", Nod, (0, 0), (0.2f, -95), (0.6f, -90), (0.95f, 0) },
                { "arm_l", Roll, (0, 0), (0.3f, -80), (0.6f, -60), (0.95f, 0) },
                { "", Squash, (0, 1), (0.2f, 0.9f), (0.4f, 1.1f), (0.62f, 0.9f), (0.95f, 1) },
            },
            ("Ozuren", "StormAttack 1") => new(rig, name)
            {
                { "", Rise, (0, 0), (0.12f, -0.05f), (0.3f, 1.1f), (0.42f, 0, Ease.InQuad), (1.1f, 0) },
                { "", Squash, (0, 1), (0.12f, 0.8f), (0.3f, 1.15f), (0.44f, 0.7f), (0.6f, 1.08f), (1.1f, 1) },
                { "arm_r", Nod, (0, 0), (0.3f, -175), (0.42f, -60), (0.8f, -60), (1.1f, 0) },
                { "arm_l", Nod, (0, 0), (0.3f, -175), (0.42f, -60), (0.8f, -60), (1.1f, 0) },
                { "leg_l", Nod, (0, 0), (0.3f, 45), (0.44f, -25), (1.1f, 0) },
                { "leg_r", Nod, (0, 0), (0.3f, 30), (0.44f, 25), (1.1f, 0) },
            },
            ("Ozuren", "Attacking2") => new(rig, name)
            {
                { "body", Turn, (0, 0), (0.2f, 35), (0.3f, -35), (0.5f, -30), (0.8f, 0) },
                { "arm_r", Nod, (0, 0), (0.2f, -150), (0.3f, 10), (0.5f, 20), (0.8f, 0) },
                { "", Ahead, (0, 0), (0.2f, -0.15f), (0.3f, 0.35f), (0.8f, 0) },
                { "", Squash, (0, 1), (0.2f, 1.08f), (0.31f, 0.86f), (0.8f, 1) },
            },

            // She never stands still while she fires
            ("Mrs_Blaster", "Firing 3") => Volley(rig, name).With(Turn, 0, -14),
            ("Mrs_Blaster", "Firing 4") => Volley(rig, name).With(Turn, 0, 360),
            ("Mrs_Blaster", "Firing 5") => Volley(rig, name).With(Rise, 0, 0.8f),

            // A hammer as tall as he is
            ("Veskar_Torhald", "VeskarTorhald_Attack1") => new(rig, name)
            {
                { 0.4f, "EnableParticle1" }, { 0.85f, "DisableParticle1" },
                { "arm_r", Nod, (0, 0), (0.42f, -130), (0.52f, -140), (0.62f, 62), (0.95f, 70), (1.3f, 0) },
                { "arm_l", Nod, (0, 0), (0.42f, -110), (0.52f, -120), (0.62f, 30), (0.95f, 30), (1.3f, 0) },
                { "body", Nod, (0, 0), (0.45f, -24), (0.62f, 34), (0.95f, 28), (1.3f, 0) },
                { "", Rise, (0, 0), (0.45f, 0.1f), (0.54f, 0.5f), (0.62f, 0), (1.3f, 0) },
                { "", Squash, (0, 1), (0.45f, 1.1f), (0.63f, 0.78f), (0.78f, 1.05f), (1.3f, 1) },
            },
            ("Veskar_Torhald", "VeskarTorhald_Attack2") => new(rig, name)
            {
                { 0.4f, "EnableParticle2" }, { 0.9f, "DisableParticle2" },
                { "", Turn, (0, 0), (0.45f, -70), (0.72f, 360) },
                { "arm_r", Nod, (0, 0), (0.4f, 70), (0.8f, 70), (1.3f, 0) },
                { "arm_l", Nod, (0, 0), (0.4f, 40), (0.8f, 40), (1.3f, 0) },
                { "body", Nod, (0, 0), (0.45f, 12), (0.8f, 14), (1.3f, 0) },
                { "", Squash, (0, 1), (0.45f, 0.9f), (0.6f, 1.06f), (1.3f, 1) },
            },

            // Two fists, once together and once one after the other
            ("BigFist", "Attacking") => new(rig, name)
            {
                { "arm_l", Nod, (0, 0), (0.4f, -175), (0.5f, -175), (0.6f, -10), (0.95f, -5), (1.4f, 0) },
                { "arm_r", Nod, (0, 0), (0.4f, -175), (0.5f, -175), (0.6f, -10), (0.95f, -5), (1.4f, 0) },
                { "body", Nod, (0, 0), (0.4f, -22), (0.6f, 32), (0.95f, 26), (1.4f, 0) },
                { "", Rise, (0, 0), (0.35f, 0), (0.5f, 0.7f), (0.6f, 0, Ease.InQuad), (1.4f, 0) },
                { "", Squash, (0, 1), (0.34f, 0.84f), (0.5f, 1.14f), (0.61f, 0.7f), (0.78f, 1.07f), (1.4f, 1) },
            },
            ("BigFist", "Attacking2") => new(rig, name)
            {
                { "body", Turn, (0, 0), (0.2f, 45), (0.35f, -40), (0.48f, -50), (0.6f, 48), (0.9f, 40), (1.4f, 0) },
                { "arm_r", Nod, (0, 0), (0.2f, 40), (0.35f, -95), (0.6f, 30), (1.4f, 0) },
                { "arm_l", Nod, (0, 0), (0.35f, 40), (0.48f, 50), (0.6f, -100), (0.9f, -90), (1.4f, 0) },
                { "", Ahead, (0, 0), (0.35f, 0.2f), (0.48f, 0), (0.6f, 0.45f), (0.9f, 0.4f), (1.4f, 0) },
                { "", Squash, (0, 1), (0.2f, 0.92f), (0.35f, 1.05f), (0.6f, 0.85f), (0.78f, 1.04f), (1.4f, 1) },
            },

            // Out of the ground, nose first
            ("Drill", "Spawning") => new(rig, name)
            {
                { 0, "OpenRenderers" },
                { "", Rise, (0, -1.6f), (0.22f, 0.9f, Ease.OutQuad), (0.42f, 0, Ease.InQuad), (0.7f, 0) },
                { "", Nod, (0, -75), (0.22f, -40), (0.42f, 8), (0.55f, -3), (0.7f, 0) },
                { "", Squash, (0, 1), (0.2f, 1.15f), (0.44f, 0.78f), (0.57f, 1.05f), (0.7f, 1) },
            },

            // Up while it aims, and down on them with all its weight
            ("BullFrog", "WindUp") => new(rig, name)
            {
                { 0.34f, "PlayJumpSound" },
                { "", Rise, (0, 0), (0.34f, 0), (0.5f, 1.3f, Ease.OutQuad), (0.62f, 1.2f), (0.8f, 0, Ease.InQuad) },
                { "", Squash, (0, 1), (0.3f, 0.66f), (0.36f, 0.7f), (0.46f, 1.3f), (0.8f, 1.1f) },
                { "body", Nod, (0, 0), (0.3f, 10), (0.46f, -24), (0.8f, -10) },
            },
            ("BullFrog", "Attack") => new(rig, name)
            {
                { 0.07f, "PlayFallDamageSound" },
                { "", Rise, (0, 1.2f), (0.07f, 0, Ease.InQuad), (0.6f, 0) },
                { "", Squash, (0, 1.2f), (0.06f, 1.2f), (0.1f, 0.55f), (0.26f, 1.14f), (0.42f, 0.94f), (0.6f, 1) },
                { "body", Nod, (0, -14), (0.08f, 10), (0.6f, 0) },
            },

            // He swings his axe all the way around
            ("AxeKnight", "WindUp") => new(rig, name)
            {
                { "", Squash, (0, 1), (0.28f, 0.84f), (0.8f, 0.82f) },
                { "", Turn, (0, 0), (0.28f, 75), (0.8f, 80) },
                { "head", Turn, (0, 0), (0.28f, -55), (0.8f, -55) },
                { "arm_r", Nod, (0, -60), (0.28f, -80), (0.8f, -80) },
                { "arm_l", Roll, (0, -10), (0.28f, -50), (0.8f, -50) },
                { "leg_l", Nod, (0, 0), (0.28f, -24), (0.8f, -24) },
                { "leg_r", Nod, (0, 0), (0.28f, 24), (0.8f, 24) },
            },
            ("AxeKnight", "Attack") => new(rig, name)
            {
                { "", Turn, (0, 75), (0.08f, -20), (0.3f, -350), (0.42f, -360), (0.6f, -360) },
                { "", Rise, (0, 0), (0.08f, 0.2f), (0.26f, 0), (0.6f, 0) },
                { "", Squash, (0, 0.84f), (0.08f, 1.12f), (0.28f, 0.86f), (0.42f, 1.04f), (0.6f, 0.95f) },
                { "arm_r", Nod, (0, -80), (0.3f, -86), (0.6f, -46) },
                { "arm_l", Roll, (0, -50), (0.08f, -95), (0.3f, -95), (0.6f, 0) },
                { "leg_l", Nod, (0, -24), (0.3f, -24), (0.6f, -26) },
                { "leg_r", Nod, (0, 24), (0.3f, 24), (0.6f, 26) },
            },

            // Over the head, and away with it
            ("Grenadiers1", "WindUp") => new(rig, name)
            {
                { "", Ahead, (0, 0), (0.28f, -0.25f), (0.8f, -0.25f) },
                { "", Squash, (0, 1), (0.1f, 0.88f), (0.28f, 1.12f), (0.8f, 1.12f) },
                { "body", Turn, (0, 0), (0.28f, 38), (0.8f, 40) },
                { "body", Nod, (0, 0), (0.28f, -24), (0.8f, -24) },
                { "arm_r", Nod, (0, 0), (0.28f, -62), (0.8f, -64) },
                { "arm_l", Nod, (0, 0), (0.28f, -95), (0.8f, -95) },
                { "leg_l", Nod, (0, 0), (0.28f, -44), (0.8f, -44) },
            },
            ("Grenadiers1", "Attack") => new(rig, name)
            {
                { "", Ahead, (0, -0.25f), (0.09f, 0.38f), (0.24f, 0.34f), (0.55f, 0) },
                { "", Squash, (0, 1.12f), (0.09f, 0.82f), (0.24f, 1.04f), (0.55f, 1) },
                { "body", Turn, (0, 38), (0.09f, -32), (0.24f, -36), (0.55f, 0) },
                { "body", Nod, (0, -24), (0.09f, 34), (0.24f, 30), (0.55f, 2) },
                { "arm_r", Nod, (0, -62), (0.09f, 105), (0.24f, 130), (0.4f, 60), (0.55f, 0) },
                { "arm_l", Nod, (0, -95), (0.09f, 40), (0.55f, -36) },
                { "leg_l", Nod, (0, -44), (0.09f, 14), (0.55f, 0) },
                { "leg_r", Nod, (0, 0), (0.09f, 40), (0.24f, 40), (0.55f, 0) },
            },

            // Head first
            ("BallDroid" or "BallDroidArmy", "Attack") => new(rig, name)
            {
                { "", Ahead, (0, -0.3f), (0.08f, 0.5f), (0.18f, 0.2f), (0.4f, -0.1f) },
                { "", Rise, (0, 0.2f), (0.05f, 0.45f), (0.12f, 0.1f), (0.24f, 0.25f), (0.34f, 0), (0.4f, 0) },
                { "", Nod, (0, -20), (0.08f, 48), (0.3f, -10), (0.4f, 0) },
                { "", Squash, (0, 1.1f), (0.05f, 1.16f), (0.09f, 0.7f), (0.2f, 1.1f), (0.4f, 1) },
            },
            ("BoarRider", "Attack") => new(rig, name)
            {
                { "", Ahead, (0, 0), (0.08f, 0.55f), (0.2f, 0.4f), (0.5f, 0) },
                { "", Rise, (0, 0), (0.05f, 0.25f), (0.1f, 0), (0.5f, 0) },
                { "", Nod, (0, 0), (0.04f, -10), (0.09f, 16), (0.24f, -6), (0.5f, 0) },
                { "head", Nod, (0, 0), (0.04f, 34), (0.1f, -38), (0.26f, -24), (0.5f, 0) },
                { "rider", Nod, (0, 0), (0.04f, -24), (0.1f, 30), (0.26f, 18), (0.5f, 0) },
                { "arm_r", Nod, (0, 0), (0.03f, -130), (0.09f, 20), (0.26f, 30), (0.5f, 0) },
                { "", Squash, (0, 1), (0.04f, 1.08f), (0.09f, 0.84f), (0.24f, 1.05f), (0.5f, 1) },
            },

            // Both saws at once, without a pause
            ("CrazyDroid", "Attack") => new(rig, name)
            {
                { "", Ahead, (0, -0.3f), (0.08f, 0.42f), (0.2f, 0.3f), (0.36f, -0.2f) },
                { "", Turn, (0, 26), (0.08f, -22), (0.2f, 18), (0.36f, 0) },
                { "", Squash, (0, 1.08f), (0.08f, 0.84f), (0.2f, 1.05f), (0.36f, 1) },
                { "arm_l", Nod, (0, -120), (0.08f, -66), (0.2f, -100), (0.36f, -50) },
                { "arm_r", Nod, (0, -140), (0.08f, -70), (0.2f, -110), (0.36f, -50) },
                { "body", Nod, (0, -14), (0.08f, 26), (0.36f, 0) },
            },

            // Both drills from above
            ("MiningMech", "WindUp") => new(rig, name)
            {
                { "", Ahead, (0, 0), (0.4f, -0.35f), (0.8f, -0.38f) },
                { "", Squash, (0, 1), (0.14f, 0.88f), (0.42f, 1.14f), (0.8f, 1.15f) },
                { "body", Nod, (0, 0), (0.42f, -26), (0.8f, -28) },
                { "arm_l", Nod, (0, 0), (0.42f, -150), (0.8f, -155) },
                { "arm_r", Nod, (0, 0), (0.42f, -150), (0.8f, -155) },
            },
            ("MiningMech", "Attack") => new(rig, name)
            {
                { "", Ahead, (0, -0.35f), (0.08f, 0.45f), (0.3f, 0.4f), (0.7f, 0) },
                { "", Squash, (0, 1.14f), (0.08f, 0.74f), (0.24f, 1.08f), (0.4f, 0.97f), (0.7f, 1) },
                { "body", Nod, (0, -26), (0.08f, 36), (0.3f, 30), (0.7f, 0) },
                { "arm_l", Nod, (0, -150), (0.08f, -30), (0.3f, -20), (0.7f, -10) },
                { "arm_r", Nod, (0, -150), (0.08f, -30), (0.3f, -20), (0.7f, -10) },
            },

            // Light has no recoil; its crystal swells, and the tank stands firm
            ("LaserTank", "Attack") => new(rig, name)
            {
                { "", Squash, (0, 0.96f), (0.05f, 1.04f), (0.3f, 1), (0.6f, 1) },
                { "barrel_1", Squash, (0, 1), (0.04f, 1.25f), (0.3f, 0.94f), (0.6f, 1) },
                { "turret", Squash, (0, 1.07f), (0.06f, 0.9f), (0.3f, 1.04f), (0.6f, 1) },
            },

            // The string snaps, and is drawn again with a new bolt on it
            ("XBow", "WindUp") => new(rig, name) { { "weapon", Nod, (0, 0), (0.1f, -4), (0.4f, 0) } },
            ("XBow", "Attack") => new(rig, name)
            {
                { "string", Length, (0, 1), (0.02f, 0.1f), (0.05f, -0.2f), (0.08f, 0.15f), (0.12f, 0.1f), (0.3f, 1) },
                { "bolt", Size, (0, 0), (0.11f, 0), (0.16f, 1), (0.3f, 1) },
                { "bolt", Ahead, (0, 0.5f), (0.12f, 0.5f), (0.3f, 0) },
                { "weapon", Ahead, (0, 0), (0.04f, -0.3f), (0.2f, 0.03f), (0.3f, 0) },
                { "weapon", Nod, (0, 0), (0.04f, -9), (0.2f, 1), (0.3f, 0) },
            },
            _ => null,
        };
        // The null of the last arm is passed on before the conversion, which therefore only meets
        // a clip that was really built. A new arm needs no change here, as long as it yields a
        // RigClip.
        return clip is null ? null : (AnimationClip)clip;
    }

    /// <summary>Up with the gun, three kicks, and down again.</summary>
    static RigClip Volley(Rig rig, string name) => new(rig, name)
    {
        { "weapon", Ahead, (0, 0), (0.28f, 0.08f), (0.32f, -0.3f), (0.4f, 0), (0.44f, -0.3f), (0.52f, 0), (0.56f, -0.3f), (0.8f, 0) },
        { "body", Nod, (0, 0), (0.25f, 10), (0.32f, -14), (0.4f, 4), (0.44f, -14), (0.52f, 4), (0.56f, -16), (0.8f, 0) },
        { "arm_l", Nod, (0, 0), (0.2f, -50), (0.6f, -50), (0.8f, 0) },
        { "arm_r", Nod, (0, 0), (0.2f, -44), (0.6f, -44), (0.8f, 0) },
        { "", Squash, (0, 1), (0.2f, 0.93f), (0.33f, 1.04f), (0.57f, 0.93f), (0.8f, 1) },
    };

    /// <summary>Moves all of it to a value at the first shot and home again, or round to where it began.</summary>
    static RigClip With(this RigClip clip, Move move, float from, float to)
    {
        // A full turn ends looking as it began, so it stays at 360 until 0.8; going back to 0
        // would visibly unwind it. It is done at 0.3, just before Volley's first kick at 0.32. Any
        // other value is reached at 0.35, just after that kick, and given up again by 0.6: Firing
        // 5 rises from 0 to 0.8 and sinks back to 0. The test looks at the number alone, not at
        // the move, and needs exactly 360, so a turn to -360 would be wound back. Both rows last
        // until 0.8, as Volley's tracks do.
        if (to == 360) clip.Add("", move, (0, from), (0.05f, from), (0.3f, to), (0.8f, to));
        else clip.Add("", move, (0, from), (0.15f, from), (0.35f, to), (0.6f, from), (0.8f, from));
        // This is the clip that was passed in, changed in place, and not a copy. That does no harm
        // to the other firing clips because Volley makes a new one for each call; a clip held
        // elsewhere would gain the extra track there too. Volley itself only squashes the whole
        // model, so the added Turn or Rise doesn't meet a track of the same kind.
        return clip;
    }
}

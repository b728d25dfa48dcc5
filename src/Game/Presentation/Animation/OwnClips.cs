using static Game.Presentation.Move;

namespace Game.Presentation;

/// <summary>
/// What only one unit does: by its name, and that of the state or trigger that shows it. Each draws back first, and
/// strikes when its brain does.
/// </summary>
static class OwnClips
{
    public static AnimationClip? Find(string unit, string name, Rig rig)
    {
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

            // A leap, and all about it shakes
            ("BullFrog", "Attack") => new(rig, name)
            {
                { 0, "PlayJumpSound" }, { 0.16f, "PlayFallDamageSound" },
                { "", Rise, (0, 0), (0.06f, 0.8f, Ease.OutQuad), (0.16f, 0, Ease.InQuad), (0.6f, 0) },
                { "", Squash, (0, 0.8f), (0.06f, 1.25f), (0.17f, 0.62f), (0.32f, 1.1f), (0.45f, 0.96f), (0.6f, 1) },
                { "body", Nod, (0, 0), (0.06f, -16), (0.16f, 8), (0.6f, 0) },
            },
            _ => null,
        };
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
        if (to == 360) clip.Add("", move, (0, from), (0.05f, from), (0.3f, to), (0.8f, to));
        else clip.Add("", move, (0, from), (0.15f, from), (0.35f, to), (0.6f, from), (0.8f, from));
        return clip;
    }
}

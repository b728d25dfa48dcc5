namespace WeaponSystem;

/// <summary>How the parts of the weapons move. Places are those of the models.</summary>
static class Handling
{
    static readonly AnimatorTransition fire = new(null, "Fire", "fire"), reload = new(null, "Reload", "reload");

    static AnimatorController Parts(AnimationClip fires, AnimationClip reloads) => new()
    {
        Triggers = ["fire", "reload"], Floats = ["reloadSpeed"],
        States = [new("Rest"), new(fires) { Next = "Rest" }, new(reloads) { SpeedBy = "reloadSpeed", Next = "Rest" }],
        Transitions = [fire, reload],
    };

    /// <summary>The body jumps back with each shot; the cover lifts and the drum is changed.</summary>
    public static readonly AnimatorController Gun = Parts(
        new("Fire") { { "body", Aspect.Position, Axis.Z, (0, -0.13f), (0.09f, 0) } },
        new("Reload")
        {
            { "body/cover", Aspect.Rotation, Axis.X, (0, 0), (0.25f, -70, Ease.OutBack), (1.9f, -70), (2.1f, 0, Ease.InQuad) },
            { "body/magazine", Aspect.Position, Axis.Y, (0.3f, -0.12f), (0.7f, -1.9f, Ease.InQuad), (1.1f, -1.9f), (1.6f, -0.12f, Ease.OutBack) },
            { "body", Aspect.Rotation, Axis.Z, (0, 0), (0.3f, 16), (1.8f, 16), (2.2f, 0) },
        });

    /// <summary>The bolt turns up, slides back and returns; a reload tilts the rifle to reach it.</summary>
    public static readonly AnimatorController Rifle = Parts(
        new("Fire")
        {
            { "body/breech/bolt", Aspect.Rotation, Axis.Z, (0.4f, 0), (0.55f, 60), (1.2f, 60), (1.4f, 0) },
            { "body/breech/bolt", Aspect.Position, Axis.Z, (0.55f, -0.1f), (0.75f, -0.4f), (0.95f, -0.4f), (1.2f, -0.1f) },
        },
        new("Reload")
        {
            { "body", Aspect.Rotation, Axis.Z, (0, 0), (0.35f, 28), (2.6f, 28), (3, 0) },
            { "body", Aspect.Rotation, Axis.X, (0, 0), (0.35f, -10), (2.6f, -10), (3, 0) },
            { "body/breech/bolt", Aspect.Position, Axis.Z, (0.4f, -0.1f), (0.6f, -0.4f), (2.3f, -0.4f), (2.5f, -0.1f) },
        });

    /// <summary>From the hip to the eye and back, while the sights are in use.</summary>
    public static AnimatorController Aiming(Vector3 hip, Vector3 eye) => new()
    {
        Bools = ["isZoomed"],
        States = [new(Way("Hip", eye, hip)), new(Way("Eye", hip, eye))],
        Transitions = [new("Hip", "Eye", "isZoomed"), new("Eye", "Hip", "!isZoomed")],
    };

    static AnimationClip Way(string name, Vector3 from, Vector3 to)
    {
        var clip = new AnimationClip(name);
        foreach (var (axis, number) in ((Axis, int)[])[(Axis.X, 0), (Axis.Y, 1), (Axis.Z, 2)])
            clip.Add(Aspect.Position, axis, (0, from[number]), (0.16f, to[number], Ease.OutCubic));
        return clip;
    }
}

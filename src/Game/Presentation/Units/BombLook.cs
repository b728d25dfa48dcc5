namespace Game.Presentation;

/// <summary>How a bomb behaves that somebody has left: it turns over once, lands, and throbs faster and faster.</summary>
public static class BombLook
{
    static readonly AnimatorController moves = new()
    {
        Triggers = ["Flip"], States = [new("Rest"), new(Flip())], Transitions = [new(null, "Flip", "Flip")],
    };

    static AnimationClip Flip() => new("Flip")
    {
        { Aspect.Position, Axis.Y, (0, 0.2f), (0.22f, 1.5f), (0.45f, 0), (0.55f, 0.2f), (0.65f, 0) },
        { Aspect.Rotation, Axis.X, (0, 0), (0.45f, 360) },
        { Aspect.Scale, (0.65f, 1), (0.85f, 1.2f), (1.05f, 1), (1.2f, 1.25f), (1.35f, 1), (1.45f, 1.3f), (1.55f, 1), (1.63f, 1.35f),
            (1.71f, 1), (2, 1.7f) },
    };

    public static Animator Animate(SceneObject body) => body.Add(new Animator(moves));
}

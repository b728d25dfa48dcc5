namespace GameCore.UI;

/// <summary>How a chest behaves while it is opened. Its lid turns about the hinge, the lock springs off.</summary>
static class ChestMoves
{
    public const string Waiting = "Waiting", Opening = "Opening", Opened = "Opened", Giving = "Giving";

    /// <summary>Calls that the clips make: a hop ends, the lid flies up.</summary>
    public const string Lands = "Lands", Bursts = "Bursts";

    const string Lid = "body/lid", Lock = "body/lock", Hoard = "body/Hoard";
    const float Up = -102;

    public static readonly AnimatorController Controller = new()
    {
        States =
        [
            new(Wants()), new(Opens()) { Next = Opened }, new(Rests()), new(Gives()) { Next = Opened },
        ],
    };

    /// <summary>It hops: something in there wants to get out, and lifts the lid a little each time.</summary>
    static AnimationClip Wants() => new(Waiting, loops: true)
    {
        { Aspect.Position, Axis.Y, (0, 0), (0.56f, 0), (0.72f, 0.34f, Ease.OutQuad), (0.88f, 0, Ease.InQuad), (1.2f, 0) },
        { Aspect.Scale, Axis.Y, (0, 1), (0.4f, 1), (0.54f, 0.9f), (0.66f, 1.07f), (0.86f, 1.02f), (0.93f, 0.9f), (1.04f, 1.03f), (1.2f, 1) },
        { Aspect.Scale, Axis.X | Axis.Z, (0, 1), (0.4f, 1), (0.54f, 1.05f), (0.66f, 0.97f), (0.86f, 1), (0.93f, 1.06f), (1.04f, 0.99f), (1.2f, 1) },
        { Aspect.Rotation, Axis.Z, (0, 0), (0.56f, 0), (0.66f, 5), (0.8f, -5), (0.88f, 0) },
        { Lid, Aspect.Rotation, Axis.X, (0, 0), (0.62f, 0), (0.74f, -13), (0.9f, 0), (0.96f, -4), (1.02f, 0) },
        { Lock, Aspect.Rotation, Axis.Z, (0, 0), (0.6f, 0), (0.7f, 9), (0.8f, -7), (0.9f, 4), (1, 0) },
        { Hoard, Aspect.Scale, (0, 0.001f) },
        { 0.88f, Lands },
    };

    /// <summary>It ducks and trembles while the lock gives way, jumps, and the lid flies up.</summary>
    static AnimationClip Opens() => new(Opening)
    {
        { Aspect.Position, Axis.Y, (0, 0), (0.4f, 0), (0.56f, 0.5f, Ease.OutQuad), (0.74f, 0, Ease.InQuad) },
        { Aspect.Scale, Axis.Y, (0, 1), (0.1f, 0.84f), (0.38f, 0.74f), (0.52f, 1.14f), (0.74f, 1), (0.81f, 0.88f), (0.92f, 1.03f), (1.02f, 1) },
        { Aspect.Scale, Axis.X | Axis.Z, (0, 1), (0.1f, 1.06f), (0.38f, 1.12f), (0.52f, 0.93f), (0.74f, 1), (0.81f, 1.07f), (0.92f, 0.99f), (1.02f, 1) },
        { Aspect.Rotation, Axis.Z, (0, 0), (0.08f, 3), (0.14f, -3), (0.2f, 4), (0.26f, -4), (0.32f, 5), (0.38f, -4), (0.44f, 0) },
        { Lid, Aspect.Rotation, Axis.X, (0, 0), (0.1f, -4), (0.2f, 0), (0.3f, -8), (0.38f, -2), (0.42f, -6), (0.58f, Up - 22, Ease.OutCubic), (0.7f, Up + 8),
            (0.82f, Up - 3), (0.92f, Up) },
        { Lock, Aspect.Position, Axis.Z, (0, 0.72f), (0.41f, 0.72f), (0.78f, 3.4f, Ease.OutQuad) },
        { Lock, Aspect.Position, Axis.Y, (0, 1), (0.41f, 1), (0.55f, 1.7f, Ease.OutQuad), (0.78f, -0.6f, Ease.InQuad) },
        { Lock, Aspect.Rotation, Axis.X, (0, 0), (0.41f, 0), (0.78f, 620) },
        { Lock, Aspect.Scale, (0, 1), (0.68f, 1), (0.78f, 0.001f) },
        { Hoard, Aspect.Scale, (0, 0.001f), (0.42f, 0.3f), (0.6f, 1.16f, Ease.OutQuad), (0.74f, 0.96f), (0.84f, 1) },
        { 0.44f, Bursts },
    };

    static AnimationClip Rests() => new(Opened, loops: true)
    {
        { Lid, Aspect.Rotation, Axis.X, (0, Up), (1.1f, Up - 2), (2.2f, Up) },
        { Lock, Aspect.Scale, (0, 0.001f) },
        { Aspect.Scale, Axis.Y, (0, 1), (1.1f, 1.012f), (2.2f, 1) },
    };

    /// <summary>It spits the next thing out.</summary>
    static AnimationClip Gives() => new(Giving)
    {
        { Aspect.Scale, Axis.Y, (0, 1), (0.07f, 0.84f), (0.17f, 1.1f), (0.29f, 0.97f), (0.4f, 1) },
        { Aspect.Scale, Axis.X | Axis.Z, (0, 1), (0.07f, 1.08f), (0.17f, 0.95f), (0.29f, 1.02f), (0.4f, 1) },
        { Aspect.Rotation, Axis.Z, (0, 0), (0.1f, 4), (0.2f, -3), (0.32f, 1), (0.4f, 0) },
        { Lid, Aspect.Rotation, Axis.X, (0, Up), (0.08f, Up + 12), (0.2f, Up - 12), (0.32f, Up + 3), (0.4f, Up) },
        { Lock, Aspect.Scale, (0, 0.001f) },
        { Hoard, Aspect.Scale, (0, 1), (0.08f, 0.94f), (0.18f, 1.08f), (0.4f, 1) },
    };
}

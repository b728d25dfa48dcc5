using Engine.Interface;

namespace GameCore.UI;

/// <summary>
/// How a card comes out of the chest: face down, it turns and lands. The rarer it is, the longer it keeps one waiting.
/// </summary>
static class CardMoves
{
    public const string Away = "Away", Idle = "Idle";

    /// <summary>Calls that the clips make: it leaves the chest, shows its face, has come to rest.</summary>
    public const string Leaves = "OnStartCardOpening", Faces = "Faces", Rests = "OnStartIdle";

    const string Card = "Flight/Card", Halo = "Halo";
    const float Depth = -345; // the chest's mouth, by the size of a card

    static readonly string[] byRarity = ["Common", "Common", "Rare", "Epic", "Legendary", "Legendary"];

    public static string For(int rarity) => byRarity[rarity];

    public static readonly AnimatorController Controller = new()
    {
        Bools = ["Idle"],
        States =
        [
            new(new AnimationClip(Away) { { Card, Aspect.Scale, (0, 0.001f) }, { Halo, InterfaceAspects.Alpha, (0, 0) } }),
            new(Common()) { Next = Idle }, new(Rare()) { Next = Idle }, new(Epic()) { Next = Idle },
            new(Legendary()) { Next = Idle }, new(Floats()),
        ],
        Transitions = [new(null, Idle, "Idle")],
    };

    static AnimationClip Common() => new("Common")
    {
        { Card, Aspect.Position, Axis.Y, (0, Depth), (0.26f, 34, Ease.OutCubic), (0.44f, 0, Ease.InOutSine) },
        { Card, Aspect.Scale, (0, 0.1f), (0.26f, 0.92f, Ease.OutQuad), (0.36f, 1.08f), (0.48f, 0.98f), (0.56f, 1) },
        { Card, Aspect.Rotation, Axis.Y, (0, 180), (0.08f, 180), (0.32f, 360, Ease.OutQuad) },
        { Halo, InterfaceAspects.Alpha, (0, 0), (0.26f, 0), (0.34f, 1), (0.56f, 0.6f) },
        { 0, Leaves }, { 0.26f, Faces }, { 0.5f, Rests },
    };

    static AnimationClip Rare() => new("Rare")
    {
        { Card, Aspect.Position, Axis.Y, (0, Depth), (0.36f, 42, Ease.OutCubic), (0.62f, 0, Ease.InOutSine) },
        { Card, Aspect.Scale, (0, 0.1f), (0.36f, 0.8f, Ease.OutQuad), (0.52f, 1.12f), (0.64f, 0.97f), (0.74f, 1) },
        { Card, Aspect.Rotation, Axis.Y, (0, 180), (0.12f, 180), (0.5f, 720, Ease.OutQuad) },
        { Halo, InterfaceAspects.Alpha, (0, 0), (0.3f, 0.3f), (0.44f, 1), (0.74f, 0.7f) },
        { 0, Leaves }, { 0.42f, Faces }, { 0.68f, Rests },
    };

    /// <summary>It rises in the dark and trembles for a moment.</summary>
    static AnimationClip Epic() => new("Epic")
    {
        { Card, Aspect.Position, Axis.Y, (0, Depth), (0.2f, Depth), (0.66f, 18, Ease.OutCubic), (1, 8), (1.32f, 0) },
        { Card, Aspect.Scale, (0, 0.1f), (0.2f, 0.1f), (0.66f, 0.72f, Ease.OutQuad), (1, 0.64f), (1.2f, 1.16f, Ease.OutQuad), (1.34f, 0.97f), (1.44f, 1) },
        { Card, Aspect.Rotation, Axis.Y, (0, 180), (1, 180), (1.2f, 360, Ease.OutQuad) },
        { Card, Aspect.Rotation, Axis.Z, [.. Trembling(0.66f, 1, 4)] },
        { Halo, InterfaceAspects.Alpha, (0, 0), (0.5f, 0), (1, 0.75f), (1.1f, 1), (1.44f, 0.8f) },
        { 0, Leaves }, { 1.12f, Faces }, { 1.38f, Rests },
    };

    /// <summary>Drums; light breaks out from behind it; it draws itself together, and everything is still. Then it turns.</summary>
    static AnimationClip Legendary() => new("Legendary")
    {
        { Card, Aspect.Position, Axis.Y, (0, Depth), (0.3f, Depth), (1, 24, Ease.OutCubic), (1.9f, 8), (2.5f, 0) },
        { Card, Aspect.Scale, (0, 0.1f), (0.3f, 0.1f), (1, 0.7f, Ease.OutQuad), (1.7f, 0.76f), (1.92f, 0.56f, Ease.InQuad), (2.12f, 0.55f),
            (2.32f, 1.24f, Ease.OutQuad), (2.48f, 0.96f), (2.62f, 1) },
        { Card, Aspect.Rotation, Axis.Y, (0, 180), (2.12f, 180), (2.34f, 720, Ease.OutQuad) },
        { Card, Aspect.Rotation, Axis.Z, [.. Trembling(0.9f, 1.86f, 7)] },
        { Halo, InterfaceAspects.Alpha, (0, 0), (0.7f, 0), (1.8f, 0.85f), (1.94f, 0.25f), (2.12f, 0.2f), (2.24f, 1), (2.62f, 0.9f) },
        { 0, Leaves }, { 2.25f, Faces }, { 2.56f, Rests },
    };

    /// <summary>It floats, so that it stays alive while one looks at it.</summary>
    static AnimationClip Floats() => new(Idle, loops: true)
    {
        { Card, Aspect.Position, Axis.Y, (0, 0), (1.5f, 6), (3, 0) },
        { Card, Aspect.Rotation, Axis.Y, (0, 0), (0.75f, 7), (2.25f, -7), (3, 0) },
        { Card, Aspect.Rotation, Axis.Z, (0, Tilt), (1.5f, Tilt - 1), (3, Tilt) },
        { Halo, InterfaceAspects.Alpha, (0, 0.8f), (1.5f, 0.6f), (3, 0.8f) },
        { 0, Faces }, { 0, Rests },
    };

    /// <summary>How a card at rest leans.</summary>
    public const float Tilt = 5;

    /// <summary>Swings that grow until the end, and then stop at once.</summary>
    static IEnumerable<Key> Trembling(float start, float end, float degrees)
    {
        const float swing = 0.045f;
        yield return (0, 0);
        for (var (time, side) = (start, 1); time < end; time += swing, side = -side)
            yield return (time, side * degrees * (0.2f + 0.8f * (time - start) / (end - start)));
        yield return (end, 0);
        yield return (end + 0.3f, Tilt);
    }
}

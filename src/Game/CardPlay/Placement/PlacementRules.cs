namespace GameCore.Multiplayer;

/// <summary>
/// Where a player may play a card, and how its units stand about that place. Client, server and bots ask the same
/// rules.
/// </summary>
public static class PlacementRules
{
    public const float SideSpawnAreaLength = 8, LengthSpawnArea = 18, TowerDeathAreaExpand = 7;

    const float NeutralStrip = 3, CaptureAreaBack = 17;

    // How far each side may go forward, by its frontline.
    static readonly float[] blueFrontline = [-8, 0, 8, 9, 15.5f], redFrontline = [8, 0, -8, -9, -15.5f];

    /// <summary>Moves a point into the area of a side that defends a base and two towers.</summary>
    public static Vector3 MoveIntoClashArea(Vector3 point, Card? card, bool isFirstPlayer, TeamStateInfo? enemy)
    {
        if (card is { canBePlayedOnEnemySide: true }) return MoveOntoField(point);
        var forward = isFirstPlayer ? 1 : -1;
        var beyond = point.Z * forward + NeutralStrip;
        var extension = Extension(ref point.X, beyond, enemy);
        var depth = Math.Clamp(point.Z * forward, -LengthSpawnArea, -NeutralStrip + extension);
        return new(Math.Clamp(point.X, -SideSpawnAreaLength, SideSpawnAreaLength), point.Y, depth * forward);
    }

    /// <summary>
    /// Where a tower has fallen, one may go further. A finger that is well beyond the line means that side.
    /// </summary>
    static float Extension(ref float x, float beyond, TeamStateInfo? enemy)
    {
        var (right, left) = (enemy is { PositiveXSideTowerAlive: <= 0 }, enemy is { NegativeXSideTowerAlive: <= 0 });
        if (right && left) return TowerDeathAreaExpand;
        if (!right && !left) return 0;
        var inside = right ? x : -x;
        if (inside >= 0) return TowerDeathAreaExpand;
        if (beyond <= -inside) return 0;
        x = 0;
        return TowerDeathAreaExpand;
    }

    /// <summary>Moves a point into the area of a side that has come forward by some steps.</summary>
    public static Vector3 MoveIntoCaptureArea(Vector3 point, Card? card, bool isFirstPlayer, int frontlineStep)
    {
        if (card is { canBePlayedOnEnemySide: true }) return MoveOntoField(point);
        var front = FrontlineOf(isFirstPlayer, frontlineStep);
        var back = isFirstPlayer ? -CaptureAreaBack : CaptureAreaBack;
        return point with { Z = Math.Clamp(point.Z, Math.Min(front, back), Math.Max(front, back)) };
    }

    /// <summary>How far forward a side may play after so many steps.</summary>
    public static float FrontlineOf(bool isFirstPlayer, int step)
    {
        var limits = isFirstPlayer ? blueFrontline : redFrontline;
        return limits[Math.Clamp(step, 0, limits.Length - 1)];
    }

    static Vector3 MoveOntoField(Vector3 point) =>
        point with { Z = Math.Clamp(point.Z, -LengthSpawnArea, LengthSpawnArea) };

    // ---- How units stand ----

    /// <summary>At least one offset for each unit; a ring may have more.</summary>
    public static void CalculateUnitPatternOffsets(Card card, bool mirrorZ, out List<Vector3> offsets)
    {
        offsets = [];
        var spacing = card.unitSpacingDistance;
        if (card.spawnPattern == Card.SpawnPattern.SideToSide)
            for (var i = 0; i < card.unitCount; i++) offsets.Add(new(spacing * ((card.unitCount - 1) / 2 - i), 0, 0));
        else
            for (var ring = 0; offsets.Count < card.unitCount; ring++)
                GenerateCircleAreaPoints(4 + 3 * ring, spacing * (1 + 1.2f * ring), ring, card.spawnRotationOffset,
                    mirrorZ, offsets);
    }

    public static void GenerateCircleAreaPoints(int num, float radius, int circleCount, float rotationOffset,
        bool mirrorZ,
        List<Vector3> offsets)
    {
        for (var i = 0; i < num; i++)
        {
            var angle = MathF.PI / num * (circleCount / 2 + rotationOffset) + MathF.Tau / num * i;
            var (sin, cos) = MathF.SinCos(angle);
            offsets.Add(new(cos * radius, 0, sin * radius * (mirrorZ ? -1 : 1)));
        }
    }
}

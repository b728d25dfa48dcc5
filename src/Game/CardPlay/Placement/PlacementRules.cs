using Engine.Navigation;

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

    const float SnapDistance = 4;
    const int Pushes = 8;

    /// <summary>Where else a building may stand that is squeezed between others: one building farther.</summary>
    static readonly Vector3[] detours =
        [default, .. Enumerable.Range(0, 8).Select(static i => Angles.Yaw(45 * i)).Select(static way => Vector3.Transform(new(0, 0, 2.5f), way))];

    /// <summary>How far from its middle a building reaches; nothing for what walks or strikes.</summary>
    public static Vector2 HalfSize(Card card) =>
        UnitFiles.Of(World.Current).Unit(card.Name) is { IsBuilding: true } building ? building.Footprint / 2 : default;

    /// <summary>
    /// Where a card can stand nearest to a place; none when there is no room. A building needs free ground below all of it,
    /// so it is pushed out of the river and of its neighbours.
    /// </summary>
    public static Vector3? FindRoom(Vector3 wish, Card card)
    {
        if (!card.usesNavMeshPlacement) return wish;
        var (areas, half) = (card.isAirUnit ? 1 << Areas.Air : Areas.Ground, HalfSize(card));
        if (!Navigation.Current.SamplePosition(wish, SnapDistance, areas, out var place)) return null;
        if (half == default) return place;
        foreach (var detour in detours)
            if (PushClear(place + detour, half, areas) is { } room) return room;
        return null;
    }

    static Vector3? PushClear(Vector3 place, Vector2 half, int areas)
    {
        for (var i = 0; i < Pushes; i++)
        {
            var push = Vector3.Zero;
            for (var x = -1; x <= 1; x++)
                for (var z = -1; z <= 1; z++)
                {
                    var corner = place + new Vector3(x * half.X, 0, z * half.Y);
                    if (!Navigation.Current.SamplePosition(corner, SnapDistance, areas, out var free)) return null;
                    if ((free - corner).LengthSquared() > push.LengthSquared()) push = free - corner;
                }
            if (push.LengthSquared() < 1e-4f) return place;
            place += push;
        }
        return null;
    }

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

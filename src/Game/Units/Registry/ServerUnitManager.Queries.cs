using Engine.Navigation;

namespace GameCore.Multiplayer;

/// <summary>Who is near whom. Ranges are measured on the ground; the closest one is found through the air.</summary>
public sealed partial class ServerUnitManager
{
    const float WidestRadius = 3;

    readonly UnitIndex index = new();

    UnitIndex Index
    {
        get
        {
            long changes = AllTeamUnits.Count;
            foreach (var team in AllTeamUnits) changes += team.Changes;
            if (!index.Begin(changes)) return index;
            foreach (var team in AllTeamUnits) team.ListIn(index);
            index.End();
            return index;
        }
    }

    readonly record struct Enemies(int Team) : UnitIndex.IFilter
    {
        public bool Takes(in UnitIndex.Item item) => item.Team != Team;
    }

    readonly record struct Unchained(int Team, List<NetworkEntity> Chained) : UnitIndex.IFilter
    {
        public bool Takes(in UnitIndex.Item item) =>
            item.Team != Team && !Chained.Contains(item.Self.Require<NetworkEntity>());
    }

    readonly record struct InRange(Vector2 Place, float Range, int Team, bool Allies) : UnitIndex.IFilter
    {
        public bool Takes(in UnitIndex.Item item) =>
            item.Team == Team == Allies && Vector2.Distance(item.Place.ToVector2(), Place) <= Range;
    }

    readonly record struct Touched(Vector2 Place, float Range, int Team) : UnitIndex.IFilter
    {
        public bool Takes(in UnitIndex.Item item) => item.Team != Team && item.Unit is { } unit
            && Vector2.Distance(item.Place.ToVector2(), Place) - unit.Radius <= Range;
    }

    readonly record struct Intersecting(Vector3 Center, Vector3 Size, int Team) : UnitIndex.IFilter
    {
        public bool Takes(in UnitIndex.Item item) =>
            item.Team != Team && item.Unit is { } unit && unit.Touches(Center, Size);
    }

    readonly record struct InRectangle(Vector3 Center, float Width, float Height, int Team, bool NoObjectives,
        bool AllTeams)
        : UnitIndex.IFilter
    {
        public bool Takes(in UnitIndex.Item item) =>
            (AllTeams || item.Team != Team) && !(NoObjectives && item.Unit is { IsObjective: true })
            && Center.X - Width / 2 < item.Place.X && item.Place.X < Center.X + Width / 2
            && Center.Z - Height / 2 < item.Place.Z && item.Place.Z < Center.Z + Height / 2;
    }

    /// <summary>Of several equally near ones, the one that came last.</summary>
    public NetworkEntity? ClosestEnemyUnit(Vector3 myPosition, int myTeamId) =>
        Index.NearestObject(myPosition, new Enemies(myTeamId), onGround: false, lastWins: true)?.Get<NetworkEntity>();

    public NetworkEntity? ClosestChainEnemyUnit(Vector3 myPosition, int myTeamId, List<NetworkEntity> chainedObjects) =>
        Index.NearestObject(myPosition, new Unchained(myTeamId, chainedObjects), onGround: false, lastWins: true)
            ?.Get<NetworkEntity>();

    public List<BasicUnitBehaviour> EnemiesInRange(Vector3 position, int myTeamId, float range) =>
        Index.Near(position, range, new InRange(position.ToVector2(), range, myTeamId, Allies: false));

    public List<BasicUnitBehaviour> AlliesInRange(Vector3 position, int myTeamId, float range) =>
        Index.Near(position, range, new InRange(position.ToVector2(), range, myTeamId, Allies: true));

    /// <summary>Those whose edge is in range: a blast at a wall hurts the tower, however far its middle is.</summary>
    public List<BasicUnitBehaviour> EnemiesTouched(Vector3 position, int myTeamId, float range) =>
        Index.Near(position, range + WidestRadius, new Touched(position.ToVector2(), range, myTeamId));

    /// <summary>Those whose ground a box touches.</summary>
    public List<BasicUnitBehaviour> IntersectingEnemies(Vector3 center, Vector3 size, int myTeamId) =>
        Index.Near(center, Math.Max(size.X, size.Z) / 2 + 10, new Intersecting(center, size, myTeamId));

    /// <summary>Those who stand within a rectangle, not on its edge.</summary>
    public List<BasicUnitBehaviour> EnemiesInRectangleArea(Vector3 center, float w, float h, int myTeamId,
        bool excludeObjectives, bool outputAllUnits) =>
        Index.Near(center, Math.Max(w, h) / 2,
            new InRectangle(center, w, h, myTeamId, excludeObjectives, outputAllUnits));

    // ---- Reach ----

    /// <summary>How far something reaches from its middle.</summary>
    public float GetTargetsRadius(SceneObject target) => target.Get<BasicUnitBehaviour>()?.Radius ?? 0.5f;

    /// <summary>Whether the gap between the edges of two units is smaller than a range.</summary>
    public bool IsInRange(SceneObject firstUnit, SceneObject secondUnit, float range) =>
        GroundDistance(firstUnit, secondUnit) - GetTargetsRadius(firstUnit) - GetTargetsRadius(secondUnit) < range;

    public bool IsInRange(BasicUnitBehaviour firstUnit, BasicUnitBehaviour secondUnit, float range) =>
        GroundDistance(firstUnit.Self, secondUnit.Self) - firstUnit.Radius - secondUnit.Radius < range;

    /// <summary>From middle to middle.</summary>
    public static float GroundDistance(SceneObject first, SceneObject second) =>
        Vector2.Distance(first.Position.ToVector2(), second.Position.ToVector2());

    /// <summary>Whether a unit would have room for a radius where it stands.</summary>
    public bool IsInCollisionRange(BasicUnitBehaviour controlUnit, float desiredRadius)
    {
        foreach (ref readonly var item in Index.All)
        {
            if (ReferenceEquals(item.Self, controlUnit.Self)) continue;
            if (item.Unit is { } unit && unit.UnitType != controlUnit.UnitType) continue;
            if (item.Self.Get<NavigationAgent>() is not { } agent) continue;
            var distance = Vector2.Distance(item.Place.ToVector2(), controlUnit.Self.Position.ToVector2());
            if (distance < (agent.Radius + desiredRadius) * 1.1f) return false;
        }
        return true;
    }
}

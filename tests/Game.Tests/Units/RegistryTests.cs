using Game.Presentation;
using GameCore.Multiplayer;
using Units;
using VelnorHttpService;
using Workbench.Battle;

namespace Game.Tests.Units;

public sealed class RegistryTests : IDisposable
{
    readonly Skirmish fight = new();

    public void Dispose() => fight.Dispose();

    static ServerUnitManager Registry => ServerUnitManager.Instance;

    /// <summary>A crowd on a grid of half units, where many distances are equal.</summary>
    List<BasicUnitBehaviour> Crowd(int count)
    {
        var units = new List<BasicUnitBehaviour>();
        for (var i = 0; i < count; i++)
        {
            var name = (i % 4) switch { 0 => "Wasp", 1 => "ToxicTurret", 2 => "Drill", _ => "Knight" };
            var unit = fight.Place(name, 2 + i % 2, 0, 0);
            unit.Self.Position = Somewhere(8, name == "Wasp" ? 3 : 0, 18);
            fight.World.Run(() => unit.Get<DrillAnimationController>()?.ActivateCardOnServer());
            units.Add(unit);
        }
        return units;
    }

    [Fact]
    public void Queries_answer_as_a_walk_over_all_units_would()
    {
        Crowd(150);
        fight.World.Run(() =>
        {
            var all = (from team in Registry.AllTeamUnits
                       from unit in team.AllUnits
                       select (Team: team.TeamId, Unit: unit.Get<BasicUnitBehaviour>()!)).ToList();
            var targets = ObjectiveTargetManager.Instance;
            for (var i = 0; i < 300; i++)
            {
                var place = Somewhere(10, i % 2 * 3, 20);
                var (team, range) = (2 + i % 2, i % 12 / 2f);
                if (i % 50 == 0) all[i / 2].Unit.Self.Position = place; // somebody has moved since
                if (i % 60 == 1)
                {
                    Registry.UnRegisterUnitWithTeam(all[0].Unit.Entity!, all[0].Team);
                    all.RemoveAt(0);
                }

                BasicUnitBehaviour? last = null;
                var least = float.PositiveInfinity;
                foreach (var (other, unit) in all)
                    if (other != team && Vector3.DistanceSquared(unit.Self.Position, place) is var d && d <= least)
                        (last, least) = (unit, d);
                Assert.Same(last!.Entity, Registry.ClosestEnemyUnit(place, team));

                Assert.Equal(all.Where(u => u.Team != team && Ground(u.Unit, place) <= range).Select(u => u.Unit),
                    Registry.EnemiesInRange(place, team, range));
                Assert.Equal(all.Where(u => u.Team == team && Ground(u.Unit, place) <= range).Select(u => u.Unit),
                    Registry.AlliesInRange(place, team, range));

                var (flying, hidden) = (i % 3 == 0, i % 5 == 0);
                var soldiers = targets.AllUnits.Where(u => u.State.Team != team && u.UnitType != UnitTypes.Building
                    && (flying || u.UnitType != UnitTypes.FlyingSoldier)
                        && (hidden || u.UnitType != UnitTypes.HiddenGround)).ToList();
                Assert.Same(targets.GetClosestUnit(soldiers, place),
                    targets.ClosestEnemySoldier(place, team, flying, hidden));
            }
        });
    }

    Vector3 Somewhere(int width, float height, int depth) => new(Halves(width), height, Halves(depth));

    float Halves(int most) => fight.World.Random.Range(-2 * most, 2 * most) / 2f;

    static float Ground(BasicUnitBehaviour unit, Vector3 place) =>
        Vector2.Distance(unit.Self.Position.ToVector2(), place.ToVector2());

    [Fact]
    public void Edges_count_as_they_are_told()
    {
        var (knight, tank) = (fight.Place("Knight", 2, 0, -5), fight.Place("CruiserTank", 3, 0, -5));
        tank.Self.Position = new(0, 0, -2);
        knight.Self.Position = new(0, 0, -5);
        fight.World.Run(() =>
        {
            // 3 apart, and the two reach 0.5 and 0.8 from their middles
            Assert.False(Registry.IsInRange(knight, tank, 1.7f));
            Assert.True(Registry.IsInRange(knight.Self, tank.Self, 1.71f));
            Assert.Single(Registry.EnemiesInRange(new(0, 9, -5), 2, 3));
            Assert.Empty(Registry.EnemiesInRectangleArea(new(0, 0, -5), 2, 6, 2, false, false));
            Assert.Equal(2,
                Registry.EnemiesInRectangleArea(new(0, 0, -5), 2, 6.1f, 2, false, outputAllUnits: true).Count);
            Assert.Single(Registry.IntersectingEnemies(new(0, 0.5f, -3.3f), new(1, 1, 1), 2)); // they just touch
            Assert.Empty(Registry.IntersectingEnemies(new(0, 0.5f, -3.4f), new(1, 1, 1), 2));
            Assert.Equal(2,
                Registry.GetTargetsRadius(new SceneObject { new BasicUnitBehaviour { unitGridSize = new(1, 4) } }));
            Assert.Equal(0.5f, Registry.GetTargetsRadius(new SceneObject()));
        });
    }

    [Fact]
    public void Towers_and_base_are_known_by_their_names()
    {
        fight.PlaceObjectives();
        fight.Place("Knight", 2, 0, -5);
        fight.World.Run(() =>
        {
            var blue = Registry.GetTeamUnits(2)!;
            Assert.Equal(["TowerBlue(Clone)", "TowerBlue(Clone)"], blue.SideTowers.Select(tower => tower.Name));
            Assert.Equal("BaseBlue(Clone)", blue.MainTower!.Name);
            Assert.Equal("Knight(Clone)", Assert.Single(blue.SpawnedUnits).Name);
            Assert.Equal(6, Registry.AllObjectives.Count);
            blue.SetNewTeam(5);
            Assert.All(blue.AllUnits, unit => Assert.Equal(5, ((IUnitState)unit.State).Team));
            Registry.UnRegisterUnitWithTeam(blue.MainTower, 2);
        });
    }

    [Fact]
    public void A_way_is_free_where_a_tower_has_fallen()
    {
        fight.PlaceObjectives();
        fight.World.Run(() =>
        {
            var targets = ObjectiveTargetManager.Instance;
            var red = targets.TeamObjectivesList[1];
            BasicUnitBehaviour? Next(float x) => targets.FindNextObjective(2, new(x, 0, 2));

            Assert.Same(red.leftTower, Next(-1));
            Assert.Same(red.rightTower, Next(1));
            red.leftTower!.TakeDamage(new(9999), false);
            Assert.Same(red.mainBase, Next(-5));
            Assert.Same(red.mainBase, Next(0)); // on the line, for those who walk towards +z
            Assert.Same(red.rightTower, Next(0.1f));
            Assert.Null(targets.ClosestEnemyUnit(new(1, 0, 2), 2, true, true, "", includeObjectives: false));
            Assert.Same(red.rightTower, targets.ClosestEnemyBuilding(new(1, 0, 2), 2));
            Assert.Equal(0, red.CompareTo(targets.TeamObjectivesList[0]));
        });
    }

    [Fact]
    public void In_capture_matches_built_towers_bar_the_way()
    {
        var (mainBase, tower) = (fight.Place("BaseBlue", 3, 0, 13), fight.Place("LaserTower", 3, 5.5f, 8));
        fight.World.Run(() =>
        {
            GameModeManager.CurrentGameMode = GameMode.CaptureArea;
            var targets = (CaptureAreaObjectiveTargetManager)ObjectiveTargetManager.Instance;
            var (red, blue) = (new TeamObjectives(3, mainBase), new TeamObjectives(2, null));
            targets.TeamObjectivesList.AddRange([blue, red]);
            BasicUnitBehaviour? Next(float x) => targets.FindNextObjective(2, new(x, 0, 5));

            Assert.Same(mainBase, Next(6));
            red.capturableTowers.Add(tower);
            Assert.Same(tower, Next(6));
            Assert.Same(tower, Next(-1)); // a tower of the other half does not open this one
            Assert.True(red.CompareTo(blue) > 0);
            tower.TakeDamage(new(9999), false);
            Assert.Same(mainBase, Next(6));

            var knight = fight.Place("Knight", 2, 0, 2);
            ObjectiveTargetManager.Instance.AllUnits.Add(knight);
            Assert.True(targets.CheckTeamUnitsPastZCoordinate(1, 2, true));
            Assert.False(targets.CheckTeamUnitsPastZCoordinate(1, 2, false));
        });
    }
}

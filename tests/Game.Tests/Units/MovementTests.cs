using Engine.Navigation;
using GameCore.Multiplayer;
using Units;
using Units.ActionSystemRelativeScripts;
using Workbench.Battle;

namespace Game.Tests.Units;

public sealed class MovementTests : IDisposable
{
    readonly Skirmish fight = new();

    World World => fight.World;

    public void Dispose() => fight.Dispose();

    /// <summary>A unit whose brain does nothing, so that only orders move it.</summary>
    (BasicUnitBehaviour Unit, AgentMovementModule Legs, NavigationAgent Agent) Walker(string name, float x, float z,
        int team = 2)
    {
        var unit = fight.Place(name, team, x, z);
        unit.autoToggleStateBrain = false;
        return (unit, unit.Get<AgentMovementModule>()!, unit.Get<NavigationAgent>()!);
    }

    [Fact]
    public void One_walks_to_the_near_edge_of_a_building()
    {
        var (unit, legs, agent) = Walker("Knight", 0, -4);
        var house = fight.Place("BaseBlue", 3, 0, -13);
        World.Run(() => legs.MoveAgent(house.Self, useCookedPath: false));
        World.Advance(6);
        // The edge itself, 2 from the middle, is within the wall: the unit stops before it, and is in reach.
        Assert.Equal(-10.6f, unit.Self.Position.Z, 0.05f);
        World.Run(() => Assert.True(ServerUnitManager.Instance.IsInRange(unit, house, 0.8f)));
        Assert.Equal(0, agent.RemainingDistance);
    }

    [Fact]
    public void A_push_without_an_order_leads_nowhere_else()
    {
        var (unit, legs, _) = Walker("Knight", 6, -8);
        World.Run(() => legs.WarpAgent(new(7, 0, -9)));
        World.Advance(2);
        Assert.Equal(new(7, 0, -9), unit.Self.Position);
        World.Run(() => legs.MoveAgent(new Vector3(7, 0, -12), useCookedPath: false));
        World.Run(() => legs.WarpAgent(new(5, 0, -9)));
        World.Advance(4);
        Assert.InRange(Vector3.Distance(unit.Self.Position, new(7, 0, -12)), 0, 0.05f);
    }

    /// <summary>Its march is ordered anew while it is in the air.</summary>
    [Theory]
    [InlineData("BoarRider")]
    [InlineData("BullFrog")]
    public void Who_leaps_over_the_river_gets_across(string name)
    {
        fight.PlaceObjectives();
        var unit = fight.Place(name, 2, 0, -6);
        World.Advance(6);
        Assert.True(unit.Self.Position.Z > 2, $"{unit.Self.Position}");
    }

    /// <summary>Own buildings, which nobody can attack: on the mouth of a bridge, on both, and from one side of the field to the other.</summary>
    [Theory]
    [InlineData("Knight", 5.5f)]
    [InlineData("CruiserTank", -5.5f, 5.5f)]
    [InlineData("Knight", 4.4f, 6.6f, -4.4f, -6.6f)]
    [InlineData("Barbarians", -7.6f, -5.4f, -3.3f, -1.1f, 1.1f, 3.3f, 5.4f, 7.6f)]
    [InlineData("BoarRider", -5.5f, -2.5f, 0f, 2.5f, 5.5f)]
    public void Nobody_is_shut_in_by_buildings(string name, params float[] buildings)
    {
        fight.PlaceObjectives();
        World.Run(() => ObjectiveTargetManager.Instance.TeamObjectivesList.ForEach(team => team.leftTower!.StateBrainActive = false));
        foreach (var x in buildings) fight.Place("Barracks", 2, x, -3).StateBrainActive = false;
        var unit = fight.Place(name, 2, 5, -7);
        unit.maxHp = unit.CurrentHp = 60000;
        for (var i = 0; i < 30 && unit.Self.Position.Z < 2; i++) World.Advance(1);
        Assert.True(unit.Self.Position.Z > 2, $"{unit.Self.Position}");
    }

    [Theory]
    [InlineData(-1.6f)]
    [InlineData(-2.4f)]
    public void Nobody_walks_through_a_building_on_the_mouth_of_a_bridge(float z)
    {
        fight.Place("Barracks", 2, 5.4f, z);
        World.Advance(2);
        var path = new NavigationPath();
        World.Run(() => Navigation.Current.CalculatePath(new(4.5f, 0, -1.9f), new(6.5f, 0, -1.9f), Areas.Ground | 1 << Areas.Path, path));
        Assert.True(path.IsComplete);
        for (var i = 1; i < path.Corners.Count; i++)
            for (var t = 0f; t <= 1; t += 0.05f)
            {
                var point = Vector3.Lerp(path.Corners[i - 1], path.Corners[i], t);
                Assert.False(MathF.Abs(point.X - 5.4f) < 0.7f && MathF.Abs(point.Z - z) < 0.7f, $"{point}");
            }
    }

    [Fact]
    public void Speed_comes_back_by_itself()
    {
        var (_, legs, agent) = Walker("Knight", 0, -8);
        World.Run(() => legs.ApplySpeedBuff(50));
        Assert.Equal(2.7f, agent.Speed, 0.001f);
        World.Run(() => legs.FreezeAgent(5));
        Assert.Equal(0, agent.Speed);
        World.Advance(1.1); // the buff's end also ends the freeze
        Assert.Equal(1.8f, agent.Speed);
        World.Run(legs.DoubleSpeed);
        Assert.Equal(3.6f, agent.Speed);
    }

    [Fact]
    public void Who_is_stuck_makes_himself_thin_until_there_is_room()
    {
        var (unit, legs, agent) = Walker("Knight", 0, -17);
        foreach (var x in (float[])[-0.9f, 0, 0.9f]) Walker("Knight", x, -16, team: 3);
        World.Run(() =>
        {
            agent.Speed = 0.001f; // held by something
            legs.MoveAgent(new SceneObject().At(new(0, 0, -10)), useCookedPath: false);
            agent.Speed = 1.8f;
            agent.Acceleration = 0.01f;
        });
        World.Advance(0.16);
        Assert.Equal(0.05f, agent.Radius);
        World.Advance(0.6);
        Assert.Equal(0.05f, agent.Radius);
        World.Run(() => unit.Self.Position = new(6, 0, -6));
        World.Advance(0.6);
        Assert.Equal(0.5f, agent.Radius);
    }

    [Fact]
    public void A_new_target_is_dropped_with_the_death_of_an_old_one()
    {
        var (holder, first, second) =
            (Walker("Knight", 0, -8).Unit.Get<TargetController>()!, Walker("Wasp", 3, -8, 3).Unit,
                Walker("Wasp", 4, -8, 3).Unit);
        World.Run(() =>
        {
            (holder.Target, holder.Target) = (first, first);
            holder.Target = second;
            first.TakeDamage(new(999), false);
            Assert.Null(holder.Target);
            holder.Target = second;
            second.KillOnServer();
            Assert.Null(holder.TargetTransform);
        });
    }

    [Theory]
    [InlineData("Knight", KnockbackLevel.Normal, 1, 2)]
    [InlineData("Knight", KnockbackLevel.Normal, 3, 3)] // nobody is pulled nearer
    [InlineData("BigFist", KnockbackLevel.Normal, 1, 1)]
    [InlineData("BigFist", KnockbackLevel.Strong, 1, 2)]
    [InlineData("CruiserTank", KnockbackLevel.Strong, 1, 1)]
    public void A_blast_throws_only_whom_it_can(string name, KnockbackLevel force, float from, float distance)
    {
        var unit = Walker(name, from, -8).Unit;
        World.Run(() => unit.Get<EntityKnockBackController>()!.StartKnockback(new(0, 0, -8), 2, force));
        World.Advance(0.1);
        Assert.Equal(distance, unit.Self.Position.X, 0.01f);
    }

    [Fact]
    public void A_shot_lands_where_its_target_stood()
    {
        var (shooter, victim) = (Walker("Wasp", 0, -8).Unit, Walker("Knight", 0, -4, 3).Unit);
        World.Run(() =>
        {
            var spawner = shooter.Get<CannonSpawner>()!;
            var shot = World.Content.Get<Template>("shots/Bullet");
            spawner.SummonCannon(50, 10, victim, shot, shooter.Entity!.Id, dealsAreaDamage: false, 0);
            spawner.SummonCannon(50, 10, null, shot, shooter.Entity.Id, dealsAreaDamage: false, 0);
            victim.Self.Position = new(6, 0, -4);
        });
        World.Advance(0.3);
        Assert.Equal(Numbers.Health("Knight"), victim.CurrentHp);
        World.Advance(0.3);
        Assert.Equal(Numbers.Health("Knight") - 50, victim.CurrentHp);
    }
}

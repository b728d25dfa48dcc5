using Engine.Navigation;

namespace Engine.Tests.Field;

public class NavigationTests : TestWorld
{
    const int Land = 1 << 4, Bridge = 1 << 5, Air = 1 << 3;

    readonly SceneObject ground;

    /// <summary>Two fields with water between them, a bridge at x = 5, and the air above.</summary>
    public NavigationTests() => ground = world.Spawn(new SceneObject("Ground")
    {
        Surface(4, new(0, 0, -6), new(20, 10)), Surface(5, new(5, 0, 0), new(2, 2)),
        Surface(4, new(0, 0, 6), new(20, 10)),
        Surface(3, new(0, 3, 0), new(20, 22)),
    });

    static SceneObject Surface(int area, Vector3 place, Vector2 size) =>
        new SceneObject { new NavigationSurface { Area = area, Size = size } }.At(place);

    Navigation.Navigation Navigation => world.Slot<Navigation.Navigation>();

    NavigationPath Path(Vector3 from, Vector3 to, int mask)
    {
        var path = new NavigationPath();
        world.Run(() => Assert.True(Navigation.CalculatePath(from, to, mask, path)));
        return path;
    }

    SceneObject Block(Vector3 place, Vector2 size) =>
        world.Spawn(new SceneObject { new NavigationObstacle { Size = size, Clearance = 0.5f } }.At(place));

    NavigationAgent Walker(float x, float z, float speed = 2, int mask = Land | Bridge)
    {
        var agent = new NavigationAgent { Speed = speed, AreaMask = mask, Radius = 0.4f };
        world.Spawn(new SceneObject { agent }.At(new(x, 0, z)));
        return agent;
    }

    [Fact]
    public void Ways_lead_straight_where_they_can_and_over_the_bridge_where_they_must()
    {
        Assert.Equal([new(-9, 0, -2), new(9, 0, -9)], Path(new(-9, 0, -2), new(9, 0, -9), Land).Corners);
        Assert.Equal([new(0, 0, -5), new(4, 0, -1), new(4, 0, 1), new(0, 0, 5)],
            Path(new(0, 0, -5), new(0, 0, 5), Land | Bridge).Corners);
        Assert.Equal([new(0, 3, -5), new(0, 3, 5)], Path(new(0, 3, -5), new(0, 3, 5), Air).Corners);
    }

    [Fact]
    public void Without_a_way_one_comes_as_near_as_one_can()
    {
        var path = Path(new(0, 0, -5), new(2, 0, 5), Land);
        Assert.False(path.IsComplete);
        Assert.Equal(new(2, 0, -1), path.Corners[^1]);
        Assert.Equal(7, Path(new(0, 0, -8), new(0, 0, -1), Land).LengthFrom(new(0, 0, -8), 1), 0.01f);
    }

    [Fact]
    public void The_nearest_point_is_found_within_reach_and_in_some_areas()
    {
        world.Run(() =>
        {
            Assert.True(Navigation.SamplePosition(new(0, 0, 0.9f), 4, Land | Bridge, out var near));
            Assert.Equal(new(0, 0, 1), near);
            Assert.True(Navigation.SamplePosition(new(0, 0, 0.9f), 4, Air, out near));
            Assert.Equal(new(0, 3, 0.9f), near);
            Assert.False(Navigation.SamplePosition(new(0, 0, 16), 4, Land, out _));
        });
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void Obstacles_are_walked_around_until_they_go(float yaw)
    {
        var block = Block(new(0.3f, 0, -6), new(3, 2));
        block.LocalAngles = new(0, yaw, 0);
        block.Get<NavigationObstacle>()!.Enabled = false;
        block.Get<NavigationObstacle>()!.Enabled = true;
        var path = Path(new(0, 0, -10), new(0, 0, -2), Land);
        Assert.InRange(path.Corners.Count, 3, 4);
        Assert.InRange(path.LengthFrom(path.Corners[0], 1), 8.3f, 10f);
        world.Run(() =>
            Assert.True(Navigation.SamplePosition(new(0, 0, -6), 4, Land, out var edge)
                && Vector3.Distance(edge, new(0, 0, -6)) > 1));
        block.Destroy();
        Assert.Equal(2, Path(new(0, 0, -10), new(0, 0, -2), Land).Corners.Count);
    }

    [Fact]
    public void Outside_the_heart_of_a_surface_nothing_bars_the_way()
    {
        const int path = 7;
        world.Spawn(new SceneObject { new NavigationSurface { Area = 4, Size = new(10, 10), Heart = (new(9.6f, 9.6f), path) } }.At(new(50, 0, 0)));
        foreach (var x in (float[])[46, 50, 54]) Block(new(x, 0, 0), new(4, 2)); // from side to side, one in the other
        Assert.False(Path(new(50, 0, -4), new(50, 0, 4), Land).IsComplete);
        var around = Path(new(50, 0, -4), new(50, 0, 4), Land | 1 << path);
        Assert.True(around.IsComplete);
        Assert.All(around.Corners.Skip(1).SkipLast(1), static corner => Assert.Equal(4.8f, MathF.Abs(corner.X - 50), 0.01f));
    }

    [Fact]
    public void Every_way_keeps_to_the_mesh_and_is_as_long_as_the_way_back()
    {
        for (var i = 0; i < 12; i++)
            Block(new(world.Random.Range(-8f, 8f), 0, world.Random.Range(-9f, 9f)), new(world.Random.Range(1f, 2.5f)));
        world.Run(() =>
        {
            var mesh = Navigation.Mesh;
            for (var i = 0; i < 300; i++)
            {
                var (from, to) = (Somewhere(), Somewhere());
                var path = Path(from, to, Land | Bridge);
                if (!path.IsComplete) continue;
                var back = Path(to, from, Land | Bridge);
                Assert.InRange(path.LengthFrom(from, 1) / Math.Max(0.1f, back.LengthFrom(to, 1)), 0.999f, 1.001f);
                for (var corner = 1; corner < path.Corners.Count; corner++)
                    for (var t = 0f; t <= 1; t += 0.1f)
                    {
                        var point = Vector3.Lerp(path.Corners[corner - 1], path.Corners[corner], t);
                        Assert.True(mesh.Sample(point, 0.05f, Land | Bridge, out _),
                            $"{point} on the way from {from} to {to} is off the mesh");
                    }
            }
        });

        Vector3 Somewhere()
        {
            Navigation.SamplePosition(new(world.Random.Range(-9f, 9f), 0, world.Random.Range(-10f, 10f)), 99,
                Land | Bridge, out var point);
            return point;
        }
    }

    /// <summary>Units ask for their way again and again. Whoever changed his mind each time would never arrive.</summary>
    [Fact]
    public void Each_step_on_ones_way_leads_nearer()
    {
        ground.Add(Surface(5, new(-5, 0, 0), new(2, 2)));
        foreach (var side in (int[])[-1, 1])
        {
            Block(new(0, 0, 8 * side), new(4));
            Block(new(-5.5f, 0, 5 * side), new(2.5f));
            Block(new(5.5f, 0, 5 * side), new(2.5f));
        }
        for (var x = -9f; x <= 9; x += 0.3f)
        {
            var path = Path(new(x, 0, -1.5f), new(0, 0, 5), Land | Bridge);
            for (var left = path.LengthFrom(path.Corners[0], 1); left > 0.5f; left -= 0.2f)
            {
                path = Path(Along(path, 0.2f), new(0, 0, 5), Land | Bridge);
                Assert.Equal(left - 0.2f, path.LengthFrom(path.Corners[0], 1), 0.01f);
            }
        }

        static Vector3 Along(NavigationPath path, float distance)
        {
            var at = path.Corners[0];
            for (var i = 1; distance > 0; i++)
            {
                var way = path.Corners[i] - at;
                at += way * Math.Min(1, distance / Math.Max(1e-6f, way.Length()));
                distance -= way.Length();
            }
            return at;
        }
    }

    [Fact]
    public void An_agent_says_truly_how_far_it_has_to_go()
    {
        var agent = Walker(0, -5);
        world.Run(() => Assert.True(agent.SetDestination(new(0, 0, 5))));
        Assert.Equal(2 + 2 * 4 * MathF.Sqrt(2), agent.RemainingDistance, 0.01f);
        world.Advance(2);
        Assert.Equal(2 + 2 * 4 * MathF.Sqrt(2) - 4, agent.RemainingDistance, 0.2f);
        agent.IsStopped = true;
        var place = agent.Self.Position;
        world.Advance(1);
        Assert.Equal(place, agent.Self.Position);
        agent.IsStopped = false;
        world.Advance(6);
        Assert.Equal(0, agent.RemainingDistance);
        Assert.InRange(Vector3.Distance(agent.Self.Position, new(0, 0, 5)), 0, 0.03f);
    }

    [Theory]
    [InlineData(0.7f)]
    [InlineData(1.35f)]
    [InlineData(2.7f)]
    public void Corners_cost_no_time(float speed)
    {
        for (var x = -4; x <= 4; x += 2)
        {
            var agent = Walker(x, -1.5f - x * x * 0.2f, speed);
            world.Run(() => agent.SetDestination(new(x, 0, 3)));
            world.Advance(agent.RemainingDistance / speed + 0.5);
            Assert.Equal(0, agent.RemainingDistance);
            agent.Self.Destroy();
        }
    }

    [Fact]
    public void An_agent_goes_on_from_wherever_it_is_put_and_around_what_has_come()
    {
        var agent = Walker(0, -9);
        world.Run(() => agent.SetDestination(new(0, 0, -2)));
        world.Advance(0.5);
        agent.Self.Position = new(8, 0, 0.5f); // thrown into the water
        Block(new(0, 0, -4), new(2, 1));
        world.Advance(6);
        Assert.InRange(Vector3.Distance(agent.Self.Position, new(0, 0, -2)), 0, 0.03f);
        world.Run(() =>
        {
            Assert.True(agent.Warp(new(5, 0, 0)));
            Assert.Equal((new(5, 0, 0), 0), (agent.Self.Position, agent.RemainingDistance));
            agent.SetDestination(new(0, 0, -2));
            agent.Enabled = false;
            agent.Enabled = true;
            Assert.Equal(0, agent.RemainingDistance); // who was out of it waits for a new order
        });
    }

    [Fact]
    public void What_moves_into_ones_way_is_walked_around()
    {
        var block = Block(new(6, 0, -6), new(3, 2));
        var agent = Walker(0, -9);
        world.Run(() => agent.SetDestination(new(0, 0, -3)));
        block.Position = new(0, 0, -6);
        world.Step();
        Assert.InRange(agent.RemainingDistance, 6.5f, 9);
    }

    [Fact]
    public void Nobody_rises_when_a_building_beside_him_falls()
    {
        var block = Block(new(0, 0, -6), new(3, 2));
        NavigationAgent[] agents = [Walker(-9, -6), Walker(9, -6), Walker(0, -10), Walker(0, -2), Walker(0, 6), Walker(5, 0)];
        block.Destroy();
        world.Step();
        Assert.All(agents, static agent => Assert.Equal(0, agent.Self.Position.Y));
    }

    [Fact]
    public void Who_may_leap_is_carried_over_the_water()
    {
        ground.Add(new SceneObject { new NavigationLink { Area = 6, To = new(-5, 0, 1) } }.At(new(-5, 0, -1)));
        var (walker, leaper) = (Walker(-5, -3), Walker(-5, -4, mask: Land | Bridge | 1 << 6));
        world.Run(() =>
        {
            walker.SetDestination(new(-5, 0, 4));
            leaper.SetDestination(new(-5, 0, 4));
        });
        Assert.True(walker.RemainingDistance > 20);
        Assert.Equal(8, leaper.RemainingDistance, 0.01f);
        for (var i = 0; i < 300 && !leaper.IsOnOffMeshLink; i++) world.Step();
        Assert.Equal(new(-5, 0, 1), leaper.LinkEnd);
        leaper.Self.Position = leaper.LinkEnd;
        leaper.CompleteOffMeshLink();
        world.Advance(2);
        Assert.InRange(Vector3.Distance(leaper.Self.Position, new(-5, 0, 4)), 0, 0.03f);
    }

    [Fact]
    public void Nobody_is_locked_into_a_crack_between_buildings()
    {
        foreach (var (x, z) in new[] { (-1.4f, 0f), (1.4f, 0), (0, -1.4f), (0, 1.4f) }) Block(new(x, 0, z - 6), new(1.2f));
        var agent = Walker(0, -6);
        world.Run(() => agent.SetDestination(new(0, 0, -2)));
        world.Advance(5);
        Assert.InRange(Vector3.Distance(agent.Self.Position, new(0, 0, -2)), 0, 0.03f);
    }

    [Fact]
    public void Where_the_edge_is_built_over_one_leaps_beside_it()
    {
        ground.Add(new SceneObject { new NavigationLink { Area = 6, To = new(-5, 0, 1) } }.At(new(-5, 0, -1)));
        Block(new(-4.7f, 0, -1.5f), new(1));
        Block(new(-4.7f, 0, 1.5f), new(1));
        var leaper = Walker(-5, -4, mask: Land | Bridge | 1 << 6);
        world.Run(() => leaper.SetDestination(new(-5, 0, 4)));
        for (var i = 0; i < 300 && !leaper.IsOnOffMeshLink; i++) world.Step();
        Assert.True(leaper.IsOnOffMeshLink);
        leaper.Self.Position = leaper.LinkEnd;
        leaper.CompleteOffMeshLink();
        world.Advance(2);
        Assert.InRange(Vector3.Distance(leaper.Self.Position, new(-5, 0, 4)), 0, 0.03f);
    }

    [Theory]
    [InlineData(0.6f, 0.4f)] // a little room is on the side of the wall, too
    [InlineData(0.1f, 0.6f)] // none is there
    [InlineData(0, 0)] // lies there to be stepped over
    public void Who_walks_along_a_wall_gets_past_others(float aside, float radius)
    {
        var others = new[] { -8, -7, -6, -5, -4 }.ToDictionary(z => new Vector3(-10 + aside, 0, z), place =>
            world.Spawn(new SceneObject { new NavigationAgent { Speed = 0, AreaMask = Land, Radius = radius } }.At(new(-10 + aside, 0, place))));
        var agent = Walker(-10, -10);
        world.Run(() => agent.SetDestination(new(-10, 0, -2)));
        world.Advance(5);
        Assert.InRange(agent.Self.Position.Z, -2.2f, -1.99f);
        if (radius == 0) Assert.All(others, static other => Assert.Equal(other.Key, other.Value.Position));
    }

    [Fact]
    public void Two_crowds_pass_each_other_without_walking_through_anybody()
    {
        var agents = new List<NavigationAgent>();
        for (var i = 0; i < 10; i++)
        {
            agents.Add(Walker(-3 + i % 5, -9 + i / 5));
            agents.Add(Walker(-2.9f + i % 5, -3 - i / 5));
        }
        world.Run(() =>
            agents.ForEach(agent =>
                agent.SetDestination(agent.Self.Position with { Z = agent.Self.Position.Z < -6 ? -2 : -10 })));
        var deepest = 0f;
        for (var i = 0; i < 400; i++)
        {
            world.Step();
            foreach (var a in agents)
                foreach (var b in agents)
                    if (a != b) deepest = Math.Max(deepest, 0.8f - Vector3.Distance(a.Self.Position, b.Self.Position));
        }
        Assert.InRange(deepest, 0, 0.45f);
        Assert.All(agents, agent => Assert.InRange(agent.RemainingDistance, 0, 1.5f));
    }

    [Fact]
    public void Points_are_found_as_a_walk_over_all_would_find_them()
    {
        var grid = new PlaneGrid();
        var points = new Vector2[500];
        foreach (ref var point in points.AsSpan()) point = world.Random.InsideCircle() * 60;
        grid.Fill(points);
        for (var i = 0; i < 100; i++)
        {
            var (place, range, found) = (points[i] * 0.9f, i / 5f, new List<int>());
            foreach (var row in grid.Near(place, range))
                foreach (var at in row)
                    if (Vector2.Distance(points[at], place) <= range) found.Add(at);
            Assert.Equal(Enumerable.Range(0, 500).Where(at => Vector2.Distance(points[at], place) <= range),
                found.Order());
        }
    }
}

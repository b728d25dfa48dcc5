using GameCore.Multiplayer;
using Units;
using VelnorHttpService;
using static Game.Tests.Matches.Arena;

namespace Game.Tests.Matches;

public sealed class CaptureAreaTests : IDisposable
{
    readonly Arena arena = new(GameMode.CaptureArea);

    World World => arena.World;
    List<ConstructionBaseController> Ground => arena.Ask(() => CaptureAreaSceneSetupManager.Instance.ConstructionBases);
    CaptureAreaMatchManager Manager => arena.Ask(() => CaptureAreaMatchManager.Instance);

    public void Dispose() => arena.Dispose();

    BasicUnitBehaviour Stand(string name, int team, float z) => arena.Ask(() =>
    {
        var unit = ServerUnitManager.Instance.SummonUnit(UnitTemplates.IdOf(name), new(3, 0, z), Quaternion.Identity,
            team, null)
            .Self.Require<BasicUnitBehaviour>();
        unit.autoToggleStateBrain = unit.StateBrainActive = false;
        unit.maxHp = unit.CurrentHp = 60000;
        return unit;
    });

    BasicUnitBehaviour Build(int at, int team)
    {
        World.Run(() =>
        {
            ServerEnergyController.IsInfiniteEnergyActive = true;
            Ground[at].CaptureConstructionBase(team);
            _ = Ground[at].SpawnConstructionUnit(arena.Card("LaserTower"));
        });
        return Ground[at].SummonedUnit!;
    }

    [Fact]
    public void Five_pieces_of_ground_lie_in_three_groups()
    {
        Assert.Equal([0, 0, 1, 2, 2], Ground.Select(ground => ground.BaseGroup.GroupIndex));
        Assert.Equal([-8f, 0, 8], Manager.ConstructionBaseGroups.Select(group => group.ZPosition!.Value));
    }

    [Theory]
    [InlineData(new[] { 1f }, new float[0], new[] { 2, 2, 0 })]
    [InlineData(new float[0], new[] { -1f }, new[] { 0, 3, 3 })]
    [InlineData(new[] { 1f }, new[] { -1f }, new[] { 2, 0, 3 })]
    [InlineData(new[] { -7f }, new[] { 7f }, new[] { 2, 0, 3 })]
    public void Who_passes_a_line_alone_takes_the_ground(float[] blue, float[] red, int[] owners)
    {
        foreach (var z in blue) Stand("Knight", Blue, z);
        foreach (var z in red) Stand("Knight", Red, z);
        Stand("ToxicTurret", Red, -10); // buildings take nothing
        World.Advance(1.1);
        Assert.Equal(owners, Manager.ConstructionBaseGroups.Select(group => group.CapturedTeam));
    }

    [Fact]
    public void Towers_bring_the_frontline_forward()
    {
        Assert.Equal(-1, Manager.CurrentTeamBlueFrontline);
        Build(2, Blue);
        World.Run(() => Ground[2].CaptureConstructionBase(Blue));
        Assert.Equal(0, Manager.CurrentTeamBlueFrontline);
        Build(3, Blue);
        World.Run(() => Ground[2].CaptureConstructionBase(Blue));
        Assert.Equal((2, -1), (Manager.CurrentTeamBlueFrontline, Manager.CurrentTeamRedFrontline));
    }

    [Fact]
    public void Only_the_owner_builds_and_only_one_tower()
    {
        World.Run(() => Ground[0].CaptureConstructionBase(Blue));
        Assert.Equal((true, false, false), (Ground[0].CanBuild(Blue), Ground[0].CanBuild(Red), Ground[1].CanBuild(0)));
        Build(0, Blue);
        Assert.False(Ground[0].CanBuild(Blue));
        World.Run(() => _ = Ground[0].SpawnConstructionUnit(arena.Card("LaserTower")));
        Assert.Equal(1, arena.Count(Blue, "LaserTower"));
        Assert.False(Ground[0].State.IsVisible);
    }

    [Fact]
    public void Ground_is_gone_for_a_while_when_its_tower_falls()
    {
        arena.Fell(Build(0, Blue));
        Assert.Equal((0, false), (Ground[0].CurrentTeam, Ground[0].State.IsActive));
        World.Run(() => Ground[0].CaptureConstructionBase(Red));
        Assert.Equal(0, Ground[0].CurrentTeam);
        World.Advance(15.1);
        Assert.True(Ground[0].State is { IsActive: true, IsVisible: true });
    }

    /// <summary>Nobody has the menu open in the moment in which he takes the ground.</summary>
    [Fact]
    public void A_bot_thinks_before_it_builds_on_what_it_has_captured()
    {
        using var battle = new CardPlay.Battle(GameMode.CaptureArea);
        var (ground, bot) = battle.Ask(static () => (CaptureAreaSceneSetupManager.Instance.ConstructionBases[^1], GameCore.Bots.BotBrain.Instance!));
        bot.Enabled = false;
        battle.Advance(11);
        battle.World.Run(() => ground.BaseGroup.CaptureGroup(Red));
        (bot.Enabled, bot.BotEnergyController.BotEnergyMultiplier) = (true, 20);
        var captured = battle.World.Time.FixedNow;
        battle.Until(() => ground.BaseGroup.GroupBases.Exists(static ground => ground.hasSummonedTower));
        Assert.InRange(battle.World.Time.FixedNow - captured, 1.5, 3.5);
    }

    [Fact]
    public void The_result_keeps_to_what_stood_at_the_end()
    {
        var tower = Build(0, Blue);
        World.Run(() => Match.EndGameThenStop(Blue));
        arena.Fell(tower);
        World.Advance(1);
        Assert.DoesNotContain("ConstructionBaseBuiltStatusUpdated", arena.Heard.All.SkipWhile(news => news != "end"));
    }

    [Fact]
    public void Nothing_is_built_in_the_last_seconds()
    {
        var tower = Build(0, Blue);
        World.Advance(150.5);
        Assert.All(Ground, ground => Assert.False(ground.State.IsActive));
        Assert.False(tower.IsDead);
        World.Advance(31);
        Assert.Equal(Blue, arena.Heard.Winner); // its tower still stands
        Assert.Equal(VelnorHttpService.Team.Blue, arena.History.Ended.Single().Winner);
    }
}

using System.Net;
using Engine.Interface;
using GameCore.Multiplayer;
using Units;
using Workbench.Battle;

namespace Game.Tests.Units;

/// <summary>What a player's own process makes of the server's units, over a real connection.</summary>
public sealed class ClientTests : TestWorld
{
    readonly Skirmish fight = new();

    sealed class Door : GlobalEventListener
    {
        protected override void OnConnectRequest(ConnectRequest request) => request.Accept(new PlayerAcceptToken());
    }

    sealed class Actor : Scenelet, IAnimationController
    {
        public readonly List<string> Did = [];

        public void CheckSetup() { }
        public void OnAttackNormal(BasicUnitBehaviour target) => Did.Add($"attacks {target.Name}");
        public void OnLookAt(BasicUnitBehaviour target) => Did.Add($"looks at {target.Name}");
        public void OnIdle() { }
        public void OnDeath() { }
        public void OnWalk() { }
        public void OnSpawn() { }
    }

    public ClientTests()
    {
        fight.World.Run(() => fight.World.Spawn(new SceneObject { new Door() }));
        world.Run(() =>
        {
            UnitTemplates.Define(world);
            _ = UnitTemplates.Load("Knight", "Wasp", "BaseBlue");
            world.Spawn(new SceneObject { new GlobalEntityEventListener() });
            ClientPlayerManager.PlayerInfos = [new() { Id = 2, IsMe = true }, new() { Id = 3 }];
            BattleNetwork.Define();
            Network.Current.StartClient();
        });
        world.Step();
        var server = fight.World.Slot<Network>();
        world.Run(() =>
            Network.Current.Connect(new(IPAddress.Loopback, server.Port), new PlayerConnectToken { PlayerName = "me" },
                server.Key.Public));
        Until(() => world.Slot<Network>().IsConnected);
    }

    void Until(Func<bool> isDone)
    {
        for (var i = 0; i < 400 && !isDone(); i++)
        {
            fight.World.Step();
            world.Step();
            Thread.Sleep(1);
        }
        Assert.True(isDone());
    }

    List<BasicUnitBehaviour> Seen(int team)
    {
        var seen = new List<BasicUnitBehaviour>();
        world.Run(() => seen = ClientUnitManager.Instance.AlliesInRange(default, team, 99));
        return seen;
    }

    [Fact]
    public void Units_appear_fight_and_fall_as_the_server_says()
    {
        var (mine, theirs) = (fight.Place("Knight", 2, 0, -5), fight.Place("Wasp", 3, 0, -4));
        fight.World.Run(() => mine.TakeDamage(new(400), false));
        Until(() => Seen(2).Count == 1 && Seen(3).Count == 1);
        var (knight, wasp) = (Seen(2)[0], Seen(3)[0]);
        Until(() => knight.State.CurrentHp == Numbers.Health("Knight") - 400);
        Assert.Equal((Numbers.Health("Knight"), 1), ((int)knight.MaxHp, knight.State.Level));
        Assert.Equal((false, true), (knight.IsEnemyUnit, wasp.IsEnemyUnit));

        var actor = wasp.Self.Add(new Actor());
        Until(() => actor.Did.Contains("attacks Knight(Clone)"));
        Assert.Equal("looks at Knight(Clone)", actor.Did[0]);
        fight.World.Run(() => theirs.TakeDamage(new(9999), false));
        Until(() => Seen(3).Count == 0);
        Assert.False(wasp.Exists());
        Assert.DoesNotContain(log, line => line.Level == LogLevel.Error);
    }

    [Fact]
    public void A_process_may_be_both_server_and_client()
    {
        using var alone = new Skirmish(hasClient: true);
        var errors = new List<string>();
        alone.World.Logger.Written += line =>
        {
            if (line.Level == LogLevel.Error) errors.Add(line.Text);
        };
        alone.PlaceObjectives();
        foreach (var name in (string[])["Knight", "BazookaTroop", "Ufo", "Jeep"])
        {
            alone.Place(name, 2, 5, -3);
            alone.Place(name, 3, 5, 3);
        }
        alone.World.Advance(25);
        Assert.Equal([], errors.Distinct());
        alone.World.Run(() => Assert.Equal(ServerUnitManager.Instance.AllTeamUnits.Sum(team => team.AllUnits.Count),
            ClientUnitManager.Instance.AllTeamUnits.Sum(team =>
                team.AllUnits.Count(unit => unit.Exists() && !unit.Get<BasicUnitBehaviour>()!.IsDead))));
        Assert.Contains(alone.Timeline, line => line.Contains("falls"));
    }

    [Fact]
    public void The_health_bar_shows_what_is_left()
    {
        var (fill, lost, number) = (new Image(), new Image(), new Text());
        var bar = new HpBar
        {
            fillImage = fill, reductionPercent = lost, hpText = number, disableOnZeroHp = true,
            friendlyColor = new(0, 0, 1), enemyColor = new(1, 0, 0),
        };
        var unit = fight.Place("Knight", 2, 0, -5);
        world.Spawn(new SceneObject("Bar") { bar, Part("Fill", fill), Part("Lost", lost), Part("Number", number) });
        (bar.fillImageTransform, bar.reductionPercentTransform) = (fill.Get<Box>(), lost.Get<Box>());
        world.Run(() =>
        {
            bar.SetupHpBar(HpBar.HealthBarType.Enemy, 1000, unit.State, false, false);
            Assert.Equal((new(1, 0, 0), "1000"), (fill.Color, number.Value));
            bar.UpdateHpBar(250, isTower: true, isBurnHp: true);
            Assert.Equal((50, 150, "250"),
                (bar.fillImageTransform!.Width, bar.reductionPercentTransform!.Width, number.Value));
            // not full, yet as wide as ever
            bar.SetupHpBar(HpBar.HealthBarType.Friendly, 1000, unit.State, false, false);
            bar.UpdateHpBar(500, isTower: false, isBurnHp: false);
            Assert.Equal((100, false), (bar.fillImageTransform.Width, number.Self.Active));
            bar.UpdateHpBar(-40, isTower: false, isBurnHp: false);
            Assert.Equal((0, "0"), (bar.fillImageTransform.Width, number.Value));
        });
        world.Advance(0.1);
        Assert.False(bar.Self.Active);
    }

    static SceneObject Part(string name, Graphic graphic) =>
        new SceneObject(name) { new Box { Size = new(200, 50) }, graphic };
}

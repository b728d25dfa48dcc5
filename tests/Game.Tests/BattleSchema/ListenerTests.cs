namespace Game.Tests;

public class ListenerTests : TestWorld
{
    sealed class Auto : AutoGlobalEventListenerSingleton<Auto>;

    sealed class Placed : GlobalEventListenerSingleton<Placed>;

    void Run(Action work) => world.Run(work);

    [Fact]
    public void An_automatic_listener_exists_once_when_it_is_asked_for()
    {
        Run(() =>
        {
            Assert.False(Auto.InstanceExists);
            var first = Auto.Instance;
            Assert.Same(first, Auto.Instance);
            Assert.True(Auto.Initialized);
            Assert.Equal($"{typeof(Auto).FullName} Instance", first.Name);
            var second = world.Spawn(new SceneObject()).Add(new Auto());
            Assert.True(second == null);
            Assert.Equal("[Auto]: Not null, destroy", Assert.Single(log).Text);
            first.Self.Destroy();
            Assert.False(Auto.Initialized);
            Assert.NotSame(first, Auto.Instance);
        });
    }

    [Fact]
    public async Task A_placed_listener_can_be_awaited_each_time_it_comes()
    {
        for (var i = 0; i < 2; i++)
        {
            Task<Placed> waiting = null!;
            Run(() => waiting = Placed.GetInstanceAsync());
            Assert.False(waiting.IsCompleted);
            var placed = world.Spawn(new SceneObject()).Add(new Placed());
            world.Step();
            Assert.Same(placed, await waiting);
            placed.Self.Destroy();
            Run(() => Assert.Null(Placed.Instance));
        }
    }

    [Fact]
    public void The_mediator_passes_on_what_the_scene_setup_needs()
    {
        var received = new List<string>();
        Run(() =>
        {
            Network.Current.StartSinglePlayer(new() { Schema = BattleSchema.Table });
            world.Spawn(new SceneObject { new ZarnEventMediator() });
            ZarnEventMediator.ZarnEventReceived += evnt => received.Add(evnt.Type.Name);
            ConstructUnitEvent.Post(1, 2, 2);
            GameReadyEvent.Post();
            GameStartEvent.Post(new GameStartInfoToken());
        });
        world.Step();
        Assert.Equal(["ConstructUnitEvent", "GameStartEvent"], received);
    }

    [Fact]
    public void The_database_finds_templates_by_their_asset()
    {
        var knight = world.Content.Reference("units/Knight");
        var database = new ZarnAddressablePrefabDatabase
        {
            ZarnAddressableAssets = [new(ZarnPrefabs.Knight, knight), new(ZarnPrefabs.BaseBlue, world.Content.Reference("Base")) { Common = true }],
        };
        Assert.Equal(ZarnPrefabs.Knight, database.GetZarnprefabIdByAsset(knight));
        Assert.Equal(-1, database.GetZarnprefabIdByAsset(world.Content.Reference("other")));
        Assert.Equal(ZarnPrefabs.BaseBlue, Assert.Single(database.GetCommonPrefabReferences()).ZarnPrefabID);
    }

    [Fact]
    public void Logs_go_where_they_belong()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        Run(() =>
        {
            _ = new CustomServerLogger(folder);
            _ = new FileLogger(folder);
            CustomServerLogger.Log("too early");
            Assert.False(File.Exists(Path.Combine(folder, "CustomLog.txt")));
            LogManager.IsOnServerMode = true;
            CustomServerLogger.Log("match begins");
            Assert.Equal($"{world.Time.LocalNow:HH:mm:ss} : match begins\n{Environment.NewLine}", File.ReadAllText(Path.Combine(folder, "CustomLog.txt")));

            Log.Warning("harmless");
            new VoduroDereve(line => Log.Info($"reported {line}")).Error("lost");
            Assert.Equal(["harmless", "reported ZARN [Client] Network: Disconnected  Msg: lost", "ZARN [Client] Network: Disconnected  Msg: lost"],
                log.Select(line => line.Text));
            var written = File.ReadAllText(Path.Combine(folder, "TesselLog.txt"));
            Assert.StartsWith("Error: ZARN [Client] Network: Disconnected  Msg: lost \nStack Trace: ", written);

            Directory.Delete(folder, recursive: true);
            Log.Error("nowhere to go");
            Assert.StartsWith("Can't write log file: ", log[^1].Text);
        });
    }
}

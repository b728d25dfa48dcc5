using System.Net;
using GameCore.AdressableManagement;

namespace Game.Tests;

/// <summary>A server and a client that speak the battle's protocol, over a real socket.</summary>
public class SchemaTests : IDisposable
{
    sealed class Doorman : GlobalEventListener
    {
        protected override void OnConnectRequest(ConnectRequest request) => request.Accept(new PlayerAcceptToken());
    }

    /// <summary>Notes every event as text, and what came of its values.</summary>
    sealed class Reader : GlobalEventListener
    {
        public List<string> Read { get; } = [];
        public GameplayProgressToken? Kept;

        public override void OnEvent(PlayCardEvent evnt) => Read.Add(evnt.ToString());
        public override void OnEvent(SpawnSpell evnt) => Read.Add(evnt.ToString());
        public override void OnEvent(ApplyBuff evnt) => Read.Add(evnt.ToString());
        public override void OnEvent(ClientEmoteEvent evnt) => Read.Add(evnt.ToString());
        public override void OnEvent(MatchmakingFailedEvent evnt) => Read.Add(evnt.ToString());
        public override void OnEvent(ConstructUnitEvent evnt) => Read.Add(evnt.ToString());
        public override void OnEvent(GameStateProgressEvent evnt) => Kept = evnt.StateToken;
    }

    sealed class Unit : EntityEventListener<IUnitState>
    {
        protected override void OnAttached() => State.Transform.Bind(Self);
    }

    sealed class Energy : EntityEventListener<IEnergyControllerState>;

    readonly World server = new(), client = new();
    readonly Reader atServer = new(), atClient = new();

    public SchemaTests()
    {
        Run(server, network =>
        {
            server.Spawn(new SceneObject { new Doorman(), atServer });
            LoadTemplates(network);
            network.StartServer();
        });
        Run(client, network =>
        {
            client.Spawn(new SceneObject { atClient });
            LoadTemplates(network);
            network.StartClient();
            var host = server.Slot<Network>();
            network.Connect(new(IPAddress.Loopback, host.Port), new PlayerConnectToken(), host.Key.Public);
        });
        Step(5);
    }

    static void LoadTemplates(Network network)
    {
        BattleNetwork.Define();
        Load<Unit>(ZarnPrefabs.Knight, UnitState_Meta.Instance);
        Load<Unit>(ZarnPrefabs.Tent, BuildingState_Meta.Instance);
        Load<Energy>(ZarnPrefabs.EnergyController, EnergyControllerState_Meta.Instance);
    }

    static void Load<T>(int id, StateType state) where T : EntityBehaviour, new() =>
        AddressableManager.ZarnPrefabDictionary[id] = new("Unit", () => new() { new NetworkEntity(state), new T() });

    static void Run(World world, Action<Network> work) => world.Run(() => work(Network.Current));

    void Step(int times)
    {
        for (; times > 0; times--)
        {
            server.Step();
            client.Step();
        }
    }

    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
        GC.SuppressFinalize(this);
    }

    [Theory]
    [InlineData(ZarnPrefabs.Knight)]
    [InlineData(ZarnPrefabs.Tent)]
    public void Unit_values_are_held_in_their_ranges_and_arrive_so(int template)
    {
        Unit unit = null!;
        Run(server, network => unit = network.Entities.Instantiate(template).Get<Unit>()!);
        Step(5);
        Run(server, _ =>
        {
            unit.State.CurrentHp = 70_000;
            unit.State.MaxHp = -5;
            unit.State.Team = 11;
            unit.State.AnimationState = (int)AnimationState.Stage3;
            unit.Self.Position = new(12.345f, 0, -39.999f);
            unit.Self.Rotation = Angles.Yaw(90.5f);
        });
        Step(20);
        var copy = client.Scenes.FindFirst<Unit>()!;
        var state = copy.State;
        Assert.Equal((65535, 0, 10, 8), (state.CurrentHp, state.MaxHp, state.Team, state.AnimationState));
        Assert.Equal(12.34f, copy.Self.Position.X, 1e-4f);
        Assert.Equal(-40f, copy.Self.Position.Z, 1e-4f);
        Assert.Equal(90.5f, Angles.Of(copy.Self.Rotation).Y, 0.02f);
        Run(server, _ => unit.Self.Position = new(41.91f, 0, 500));
        Step(20);
        Assert.Equal(41.91f, copy.Self.Position.X, 1e-4f);
        Assert.Equal(41.91f, copy.Self.Position.Z, 1e-4f); // at the edge, never on the other side
    }

    [Fact]
    public void Energy_arrives_in_hundredths_of_a_second()
    {
        Energy energy = null!;
        Run(server, network =>
        {
            energy = network.Entities.Instantiate(ZarnPrefabs.EnergyController).Get<Energy>()!;
            energy.State.CurrentTimeCounter = 3.14159f;
            energy.State.Team = 11;
        });
        Step(5);
        var copy = client.Scenes.FindFirst<Energy>()!;
        Assert.Equal(3.14f, copy.State.CurrentTimeCounter, 1e-5f);
        Assert.Equal(11, copy.State.Team);
        Run(server, _ => (energy.State.CurrentTimeCounter, energy.State.Team) = (600, 16));
        Step(5);
        Assert.Equal((500f, 15), (copy.State.CurrentTimeCounter, copy.State.Team));
    }

    [Fact]
    public void Event_values_are_held_in_their_ranges_and_read_as_text()
    {
        Run(server, _ =>
        {
            PlayCardEvent.Post("Knight", 9, null);
            SpawnSpell.Post("Zap", new(2000, 12.345f, -1), default);
            ApplyBuff.Post("Fury", -1, default);
            MatchmakingFailedEvent.Post((int)MatchmakingError.PlayerTowersCantLoad, "Çok geç");
            ConstructUnitEvent.Post(3, 7, 2);
            ClientEmoteEvent.Post(12, 40);
        });
        Step(5);
        Assert.Equal(
        [
            "[PlayCardEvent CardName=Knight TeamId=8 PlayCardToken=]",
            $"[SpawnSpell SpellName=Zap TargetPosition={new Vector3(1024, 12.34f, -1)} SpawnPosition={Vector3.Zero}]",
            $"[ApplyBuff BuffName=Fury Team=-1 Position={Vector3.Zero}]",
            "[MatchmakingFailedEvent Reason=2 ReasonMessage=Çok geç]",
            "[ConstructUnitEvent BaseId=3 ConstructableId=7 TeamID=2]",
            "[ClientEmoteEvent PlayerID=12 EmoteID=32]",
        ], atClient.Read);
    }

    [Fact]
    public void Each_role_raises_only_its_own_events()
    {
        Run(client, _ => Assert.Equal("You are not the server, you can not raise this event",
            Assert.Throws<NetworkException>(() => GameStartEvent.Create()).Message));
        Run(server, _ => Assert.Equal("You are not a client, you can not raise this event",
            Assert.Throws<NetworkException>(() => LoadSceneResponse.Create()).Message));
        Run(client, network =>
        {
            ClientEmoteEvent.Post(3, 1); // somebody else's
            ClientEmoteEvent.Post(network.ConnectionId, 5);
        });
        Step(5);
        Assert.Equal(["[ClientEmoteEvent PlayerID=2 EmoteID=5]"], atServer.Read);
    }

    [Fact]
    public void A_token_outlives_its_event()
    {
        var player = new PlayerInfo { Id = 2, Name = "Ann", TeamState = new() { IsBaseAlive = false } };
        var record = new GameInfo { PlayerInfos = [player] }.ToByteArray();
        Run(server, _ => GameStateProgressEvent.Post(new() { GameInfoByteArray = record, EnergyMultiplier = 2.5f }));
        Step(20);
        Assert.Equal(2.5f, atClient.Kept!.EnergyMultiplier);
        var arrived = GameInfo.FromByteArray(atClient.Kept.GameInfoByteArray)!;
        Assert.Equal("PlayerID: 2, Name: Ann\n", arrived.ToString());
        Assert.Equal(2, arrived.PlayerInfos[0].TeamState!.AliveObjectiveCount);
    }

    [Fact]
    public void A_walking_unit_takes_sixty_three_bits()
    {
        var packet = new Packet(BattleSchema.Table);
        Assert.Equal(6, UnitState_Meta.Instance.Properties.Length);
        var slot = new Slot { Bits = ulong.MaxValue };
        var widths = new List<int>();
        foreach (var property in UnitState_Meta.Instance.Properties)
        {
            var before = packet.Position;
            property.Travel(packet, ref slot);
            widths.Add(packet.Position - before);
        }
        Assert.Equal([4, 55, 16, 16, 4, 5], widths);
    }

    [Fact]
    public void Ids_and_names_stand()
    {
        Assert.Distinct(ZarnPrefabs.Names);
        Assert.Equal((1, 13, 60), (ZarnPrefabs.BotControllers, ZarnPrefabs.BaseBlue, ZarnPrefabs.TowerBlue));
        Assert.Equal((61, 73), (ZarnPrefabs.TowerConstruction, ZarnPrefabs.Zeppelin));
        Assert.Equal((2, "GameScene"), (ZarnScenes.GetSceneId("GameScene"), ZarnScenes.GetSceneName(2)));
        Assert.Equal("UnitState.Team", ZarnAssets.Combine($"{new ZarnAssets.UnitState()}", ZarnAssets.UnitState.Team));
        Assert.Equal(0x5c, StateSerializerTypeIds.IUnitState.ToByteArray()[0]);
    }
}

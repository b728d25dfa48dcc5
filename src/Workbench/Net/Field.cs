using System.Net;
using System.Security.Cryptography;
using System.Text;
using Engine.Network;
using GameCore.AdressableManagement;

namespace Workbench.Net;

/// <summary>A unit that wanders about, gets hurt, and now and then dies and is replaced.</summary>
sealed class Wanderer : EntityEventListener<IUnitState>
{
    Vector3 speed;

    protected override void OnAttached() => State.Transform.Bind(Self);

    protected override void OnSimulateOwner()
    {
        if (Field.IsResting(Network.Current.ServerTime)) return;
        if (World.Random.Chance(0.01f) || Self.Position.Length() > 30)
            speed = Vector3.Normalize(Field.Somewhere(World.Random) - Self.Position) * 2;
        Self.Position += speed * Network.TickSeconds;
        if (speed != default) Self.Rotation = Angles.Look(speed);
        if (World.Random.Chance(0.01f)) State.CurrentHp -= 40;
    }
}

/// <summary>
/// A world with a network and nothing else: a server full of wanderers, or a client that watches them.
/// </summary>
sealed class Field : GlobalEventListener
{
    const float Round = 2, Rest = 0.7f;

    readonly World world = new();

    public Field()
    {
        world.Scenes.Define(ZarnScenes.GameScene, () => []);
        world.Run(() =>
        {
            BattleNetwork.Define();
            AddressableManager.ZarnPrefabDictionary[ZarnPrefabs.Knight] = new("Knight",
                () => new() { new NetworkEntity(UnitState_Meta.Instance), new Wanderer() });
            world.Spawn(new SceneObject("Field") { this }).KeepAcrossScenes();
        });
        world.Logger.Written += line => Console.Error.WriteLine(line.Text);
    }

    public Network Net => world.Slot<Network>();
    public new World World => world;
    public int Created { get; private set; }
    public int Ended { get; private set; }
    public int Events { get; private set; }

    public static Field Serve()
    {
        var field = new Field();
        field.world.Run(() =>
        {
            field.Net.StartServer();
            field.Net.LoadScene(ZarnScenes.GameScene);
        });
        field.world.Step();
        return field;
    }

    public static Field Watch(IPEndPoint server, byte[] key)
    {
        var field = new Field();
        field.world.Run(() => field.Net.StartClient());
        field.Join(server, key);
        return field;
    }

    public void Join(IPEndPoint server, byte[] key) =>
        world.Run(() => Net.Connect(server, new PlayerConnectToken { PlayerName = "bench" }, key));

    public void Fill(int units) => world.Run(() =>
    {
        while (Net.Entities.Count < units)
        {
            var state = Net.Entities.Instantiate(ZarnPrefabs.Knight, Somewhere(world.Random)).Get<Wanderer>()!.State;
            (state.Team, state.MaxHp, state.CurrentHp, state.Level) = (2 + Net.Entities.Count % 2, 200, 200, 5);
        }
    });

    public static Vector3 Somewhere(RandomSource random) => new(random.Range(-20f, 20f), 0, random.Range(-20f, 20f));

    /// <summary>What happens in a battle beside walking: the weak die, others come, attacks are announced.</summary>
    public void Fight(int units) => world.Run(() =>
    {
        var all = Wanderers();
        foreach (var unit in all.Where(unit => unit.State.CurrentHp == 0)) Net.Entities.Destroy(unit.Entity);
        Fill(units);
        all = Wanderers();
        SpawnProjectile.Post(all[0].Entity!.Id, all[^1].Entity!.Id);
    });

    /// <summary>
    /// At the end of each round nothing moves for a while, so that all peers can come to the same picture.
    /// </summary>
    public static bool IsResting(float time) => time % Round > Round - Rest;

    public static int RoundAt(float time) => (int)(time / Round);

    List<Wanderer> Wanderers()
    {
        var found = new List<Wanderer>();
        foreach (var root in world.Scenes.Active.Roots)
            if (root.Get<Wanderer>() is { } unit) found.Add(unit);
        return found;
    }

    /// <summary>A line for every entity, with places in the hundredths in which they travel.</summary>
    public string Table() => string.Join('\n', Wanderers().Select(unit =>
        $"{unit.Entity!.Id} {unit.State.Team} {unit.State.CurrentHp} {unit.State.Level} "
        + $"{Hundredths(unit.Self.Position.X)} {Hundredths(unit.Self.Position.Z)}"));

    public string Digest() => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Table())))[..8];

    static int Hundredths(float value) => (int)((value + 40.0) * 100 + 0.005);

    protected override void OnConnectRequest(ConnectRequest request) => request.Accept(new PlayerAcceptToken());
    protected override void OnEntityReceived(NetworkEntity entity) => Created++;
    protected override void OnEntityDetached(NetworkEntity entity) => Ended++;
    public override void OnEvent(SpawnProjectile evnt) => Events++;
}

/*
 * Declares one entity state, two events and one token as typed wrappers over numbered property
 * slots, and gathers their types in one schema table. A state or event hands its type's single
 * Instance to its base, and its accessors reach a property by the place it has in that type's
 * list. An event goes out through a static Post, which creates it, fills it and only then calls
 * Send. Dispatch hands an event to a target that implements the matching listener interface.
 */
namespace Engine.Network.Tests;

// A small protocol, written out by hand.

interface IWalkerState : IEntityState
{
    int Hp { get; set; }
    int Team { get; set; }
    NetworkTransform Transform { get; }
}

sealed class WalkerState() : EntityState(WalkerType.Instance), IWalkerState
{
    /// <summary>
    /// The index is the place in WalkerType's property array: 0 is Hp, 1 is Team, 2 is Transform.
    /// Reorder one without the other and Hp would read the slot of Team.
    /// </summary>
    public int Hp { get => Whole(0); set => Set(0, value); }
    public int Team { get => Whole(1); set => Set(1, value); }
    public NetworkTransform Transform => Pose(2);
}

sealed class WalkerType : StateType
{
    public static readonly WalkerType Instance = new();

    WalkerType() : base(20, "WalkerState", Guid.Empty,
        [new WholeProperty("Hp", 1000), new WholeProperty("Team", 10), new PoseProperty("Transform") { Priority = 30 }])
    { }

    public override EntityState Create() => new WalkerState();
}

/// <summary>Anyone may say something, in his own name.</summary>
sealed class Shout() : EntityEvent<Shout>(ShoutType.Instance)
{
    public string? Words { get => Text(0); set => Set(0, value); }
    public int Who { get => Whole(1); set => Set(1, value); }

    public static void Post(string words, int who) => Fill(Create(), words, who);
    public static void Post(GlobalTargets targets, string words, int who) => Fill(Create(targets), words, who);
    public static void Post(NetworkEntity entity, string words, int who) => Fill(Create(entity), words, who);

    /// <summary>
    /// The three ways to post differ only in how the event is created; they meet here, so the
    /// fields are set before Send whatever the target.
    /// </summary>
    static void Fill(Shout shout, string words, int who)
    {
        (shout.Words, shout.Who) = (words, who);
        shout.Send();
    }
}

interface IShoutListener
{
    void OnEvent(Shout shout);
}

sealed class ShoutType : EventType<Shout>
{
    public static readonly ShoutType Instance = new();

    ShoutType() : base(1, "Shout", Raiser.Anyone, Raiser.Anyone,
        [new TextProperty("Words", false), new WholeProperty("Who", 10) { IsSender = true }])
    { }

    /// <summary>
    /// A target that is no IShoutListener becomes null under "as", so the event passes it by
    /// without an error.
    /// </summary>
    protected override void Dispatch(Shout shout, object target) => (target as IShoutListener)?.OnEvent(shout);
}

/// <summary>Only the server decides.</summary>
sealed class Verdict() : NetworkEvent<Verdict>(VerdictType.Instance)
{
    public NetworkId Target { get => Entity(0); set => Set(0, value); }
    public Pass? Pass { get => Token<Pass>(1); set => Set(1, value); }

    public static void Post(Connection connection, NetworkId target, Pass pass)
    {
        var verdict = Create(connection);
        (verdict.Target, verdict.Pass) = (target, pass);
        verdict.Send();
    }
}

interface IVerdictListener
{
    void OnEvent(Verdict verdict);
}

sealed class VerdictType : EventType<Verdict>
{
    public static readonly VerdictType Instance = new();

    VerdictType() : base(2, "Verdict", Raiser.Server, Raiser.Nobody,
        [new EntityProperty("Target"), new TokenProperty<Pass>("Pass")])
    { }

    protected override void Dispatch(Verdict verdict, object target) => (target as IVerdictListener)?.OnEvent(verdict);
}

sealed class Pass : ProtocolToken
{
    public string Name = "";

    protected override void Fields(Packet packet) => Name = packet.Text(Name);
}

static class TestSchema
{
    public static readonly NetworkSchema Table = new(
        [WalkerType.Instance], [ShoutType.Instance, VerdictType.Instance], [new TokenType<Pass>()], ["Lobby", "Arena"]);
}

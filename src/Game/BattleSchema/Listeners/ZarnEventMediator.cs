/// <summary>Passes some events on to subscribers that are no listeners themselves.</summary>
public sealed class ZarnEventMediator : GlobalEventListenerSingleton<ZarnEventMediator>
{
    sealed class Subscribers
    {
        public event Action<NetworkEvent>? Received;
        public void Tell(NetworkEvent evnt) => Received?.Invoke(evnt);
    }

    /// <summary>
    /// A round begins, the match ends, or a player builds a tower. May be subscribed from any thread.
    /// </summary>
    public static event Action<NetworkEvent> ZarnEventReceived
    {
        add => World.Current.Slot<Subscribers>().Received += value;
        remove => World.Current.Slot<Subscribers>().Received -= value;
    }

    public override void OnEvent(GameStartEvent evnt) => World.Slot<Subscribers>().Tell(evnt);
    public override void OnEvent(GameEndEvent evnt) => World.Slot<Subscribers>().Tell(evnt);
    public override void OnEvent(ConstructUnitEvent evnt) => World.Slot<Subscribers>().Tell(evnt);
}

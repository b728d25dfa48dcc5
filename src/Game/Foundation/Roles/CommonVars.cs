/// <summary>Set once when a match server starts, whose events are no player's: analytics then stays silent.</summary>
public static class CommonVars
{
    sealed class State
    {
        public bool isServer;
    }

    public static bool IsServer
    {
        get => World.Current.Slot<State>().isServer;
        set => World.Current.Slot<State>().isServer = value;
    }
}

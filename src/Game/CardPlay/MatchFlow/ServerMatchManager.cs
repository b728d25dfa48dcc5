namespace GameCore.Multiplayer;

/// <summary>How the server runs a match. Each mode has its own way.</summary>
public interface IServerMatchManager
{
    /// <summary>Units act only meanwhile.</summary>
    bool GamePlaying { get; }

    void RegisterTowerDestroyed(int team, bool XIsPositive, bool deathByBaseKill);
    void RegisterBaseDestroyed(int team);
}

/// <summary>Finds the manager of the running match.</summary>
public static class ServerMatchManager
{
    sealed class State
    {
        public IServerMatchManager? Instance;
        public bool IsTest;
    }

    /// <summary>None outside of a match: then units don't act.</summary>
    public static IServerMatchManager? Instance
    {
        get => World.Current.Slot<State>().Instance.OrNone();
        set => World.Current.Slot<State>().Instance = value;
    }

    /// <summary>Developers' matches: every card is played at the same high level.</summary>
    public static bool IsTest
    {
        get => World.Current.Slot<State>().IsTest;
        set => World.Current.Slot<State>().IsTest = value;
    }
}

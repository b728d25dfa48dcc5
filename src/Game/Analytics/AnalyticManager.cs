/// <summary>
/// Where the game tells what its players do. Nobody listens yet: services subscribe, and what goes wrong with one of
/// them never disturbs the game.
/// </summary>
public static class AnalyticManager
{
    sealed class State
    {
        public Action<string, int>? Sent;
        public int MainTutorialSteps;
    }

    static State Now => World.Current.Slot<State>();

    /// <summary>An event by its name, with its number.</summary>
    public static event Action<string, int> Sent
    {
        add => Now.Sent += value;
        remove => Now.Sent -= value;
    }

    static void Send(string name, int value)
    {
        try
        {
            Now.Sent?.Invoke(name, value);
        }
        catch (Exception error)
        {
            Log.Error($"AnalyticsManager Error: {name} - {error.Message}");
        }
    }

    public enum AuthMethod { Apple, Google, Anonymous }

    public static void HandleRegisterEvent(string userId, AuthMethod method) => SendOfPlayer("Register", (int)method);
    public static void HandleLoginEvent(string userId, AuthMethod method) => SendOfPlayer("Login", (int)method);
    public static void HandleFirstOpenEvent() => SendOfPlayer("FirstOpen", 1);
    public static void HandleBattleDisconnectEvent() => Send("battle_zarn_disconnect", 1);

    /// <summary>A match server signs in too, but is no player.</summary>
    static void SendOfPlayer(string name, int value)
    {
        if (!CommonVars.IsServer) Send(name, value);
    }

    public static class LoadTimeEvent
    {
        public static void HandleSplashToMainScreen(float seconds) => Send("SplashToMainScreenMilliseconds", (int)(seconds * 1000));
    }

    public static class ButtonClickEvent
    {
        public static void VevovuBattleDecks(int index) => Send(nameof(VevovuBattleDecks), index);
    }

    internal static void CountTutorialStep() => Send("MainTutorialStep", ++Now.MainTutorialSteps);
}

/// <summary>Follows the player through the tutorial's steps in the menu.</summary>
public static class MainSceneAnalyticsEvent
{
    public static void TutorialAnalyticEvents() => AnalyticManager.CountTutorialStep();
}

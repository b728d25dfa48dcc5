namespace GameCore;

/// <summary>The lengths of a match and of the waits around it.</summary>
public sealed class GeneralSettings : ScriptableSingleton<GeneralSettings>
{
    public string mainSceneName = "";
    public string headlessMainSceneName = "";

    // Seconds. A speed-up begins when so many of them are left.
    public int MainRoundTime;
    public int MainRoundEnergySpeedUpTime;
    public float MainRoundEnergySpeedUpMultiplier;
    public int Overtime;
    public int OvertimeEnergySpeedUpTime;
    public float OvertimeEnergySpeedUpMultiplier;
    public float TieBreakerDamagePerSecond;

    // Seconds of real time
    public int PlayerConnectionWaitingTimeout;
    public int ServerIdleTimeout;
    public float ClientMatchmakingTimeout;

    public int MatchmakingTrophyRange;

    /// <summary>The scene that the program begins in, once it has started.</summary>
    public string MainSceneName => CommandLine.Current.IsDedicatedServer ? headlessMainSceneName : mainSceneName;
}

using GameCore.Tutorial;

namespace ThirdPartyServiceSystem.ThirdPartyServiceManager;

/// <summary>Tells when the start-up has come to its end and the player may see the main scene.</summary>
public static class ThirdPartyServiceManager
{
    const double SplashSeconds = 2.5;

    sealed class State
    {
        public bool InstanceAwake;
        public Task ServiceCheckingTask = new TaskCompletionSource().Task;
    }

    static State Now => World.Current.Slot<State>();

    /// <summary>
    /// Begins the start-up. There is no service yet that has to answer, so it ends when the player has seen the splash.
    /// </summary>
    public static void StartConnectionChecks()
    {
        TutorialManager.OnTutorialChecked(false);
        ServiceCheckingTask = World.Current.Scheduler.Delay(SplashSeconds, realTime: true);
        InstanceAwake = true;
    }

    public static bool InstanceAwake
    {
        get => Now.InstanceAwake;
        set => Now.InstanceAwake = value;
    }

    public static Task ServiceCheckingTask
    {
        get => Now.ServiceCheckingTask;
        set => Now.ServiceCheckingTask = value;
    }
}

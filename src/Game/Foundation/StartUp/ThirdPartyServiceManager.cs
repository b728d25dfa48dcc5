namespace ThirdPartyServiceSystem.ThirdPartyServiceManager;

/// <summary>Tells when the start-up has come to its end and the player may see the main scene.</summary>
public static class ThirdPartyServiceManager
{
    sealed class State
    {
        public bool InstanceAwake;
        public Task ServiceCheckingTask = new TaskCompletionSource().Task;
    }

    static State Now => World.Current.Slot<State>();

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

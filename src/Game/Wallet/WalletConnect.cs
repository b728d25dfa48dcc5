/// <summary>The connection to the player's wallet. It asks for its scenes without knowing how they are loaded.</summary>
public static class WalletConnect
{
    sealed class State
    {
        public Action? MainScene, WalletScene;
    }

    public static Action? MainSceneLoaderCallback
    {
        get => World.Current.Slot<State>().MainScene;
        set => World.Current.Slot<State>().MainScene = value;
    }

    public static Action? WalletSceneLoaderCallback
    {
        get => World.Current.Slot<State>().WalletScene;
        set => World.Current.Slot<State>().WalletScene = value;
    }
}

namespace Workbench.Gallery;

/// <summary>The scenes around the wallet, each as one first sees it.</summary>
static class WalletPages
{
    public static Action<World> Scene(string name) => world =>
    {
        GameProgram.Define(world);
        world.Scenes.Load(name);
    };

    /// <summary>The popup of the menu, on one of its pages.</summary>
    public static Action<World> Popup(Action show) => MenuPage.With(show);
}

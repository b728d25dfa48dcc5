using GameCore.UI;

namespace Workbench.Gallery;

/// <summary>The loading scene, on a way that takes ten seconds and leads nowhere.</summary>
static class LoadingPage
{
    public static void Fill(World world)
    {
        world.Scenes.Define(LoadingScene.Definition);
        world.Scenes.Load(LoadingScene.Name).Completed += _ =>
            world.Run(() => LoadingSceneController.Instance!.Run(0, 1, 10, Show).Then(Fail));
    }

    /// <summary>What players see while the backend is being looked after, with pages of the game outside.</summary>
    public static void FillLinks(World world)
    {
        GameProgram.Define(world);
        world.Run(static () =>
            LinkListManager.Instance.links = LinkListManager.Instance.links.ConvertAll(static info => info with { link = "https://example.org" }));
        world.Scenes.Load(ServerMaintenanceUI.Scene);
    }

    static void Fail() => LoadingSceneController.Instance?.OfferRetry(World.Current.Quit);

    static void Show(float share) => LoadingSceneController.Instance?.SetLoadingPercentage(share);
}

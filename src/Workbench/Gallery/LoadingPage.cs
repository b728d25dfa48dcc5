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

    static void Fail() => LoadingSceneController.Instance?.OfferRetry(World.Current.Quit);

    static void Show(float share) => LoadingSceneController.Instance?.SetLoadingPercentage(share);
}

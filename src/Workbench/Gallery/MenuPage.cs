using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.UI;

namespace Workbench.Gallery;

/// <summary>The menu of somebody who has played for a while.</summary>
static class MenuPage
{
    /// <summary>A popup over the menu, with its own sample of data.</summary>
    public static Action<World> With(Action open, int trophies = 432) => world =>
    {
        Fill(trophies)(world);
        world.Scenes.Loaded += _ => open();
    };

    /// <summary>He comes back from a battle that he has won.</summary>
    public static void FillWon(World world)
    {
        Fill(402)(world);
        world.Scenes.Loaded += Leave;
        world.Scenes.Unloaded += Win;

        void Leave(Scene scene)
        {
            world.Scenes.Loaded -= Leave;
            world.Scenes.Load(MainScene.Name);
        }

        void Win(Scene scene)
        {
            if (scene.Name != MainScene.Name) return;
            world.Scenes.Unloaded -= Win;
            (ClientMatchManager.RewardCoinAmount, ClientMatchManager.GameEndWin) = (45, true);
            SamplePlayer.Enter(432);
        }
    }

    /// <summary>The lower half of the shop.</summary>
    public static void FillShop(World world)
    {
        Fill(432, UIFitAndSlideController.Shop)(world);
        world.Scenes.Loaded += _ => world.Scheduler.After(0.6, static () =>
            GameCore.Panels.ShopPanel.Instance.ScrollDownToArea(_Scripts.ShopSystem.ShopCategory.Daily));
    }

    /// <summary>The backend has gone.</summary>
    public static void FillOffline(World world)
    {
        Fill(432)(world);
        world.Scenes.Loaded += _ => GameCore.NoConnectionPanel.Open(GameCore.ServerConnectionManager.NoConnectionPanelType.NoConnection, 0);
    }

    /// <param name="page">The page that he has moved to.</param>
    public static Action<World> Fill(int trophies, int page = UIFitAndSlideController.Home) => world =>
    {
        GameProgram.Define(world);
        SamplePlayer.Enter(trophies);
        world.Scenes.Load(MainScene.Name);
        world.Scenes.Loaded += _ => world.Scenes.FindFirst<CrownPassSegment>()?.OnDataResponse(TrackSamples.Pass);
        world.Scenes.Loaded += _ => world.Scheduler.After(0, ShopSamples.Show);
        if (page != UIFitAndSlideController.Home)
            world.Scenes.Loaded += _ => world.Scheduler.After(0.1, () => UIFitAndSlideController.Instance.MoveToPanel(page));
    };
}

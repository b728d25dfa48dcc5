using GameCore.Multiplayer;
using GameCore.UI;

namespace Workbench.Gallery;

/// <summary>The page of the cards, and what a tap on it leads to.</summary>
static class CollectionPages
{
    public static Action<World> Fill(Action<VevovuPanel>? tap = null) => world =>
    {
        MenuPage.Fill(432, UIFitAndSlideController.Cards)(world);
        if (tap is not null) world.Scenes.Loaded += _ => world.Scheduler.After(0.8, () => tap(VevovuPanel.Instance));
    };

    /// <summary>Somebody comes back from a battle that has brought coins.</summary>
    public static void FillRewarded(World world)
    {
        (ClientMatchManager.RewardCoinAmount, ClientMatchManager.GameEndWin) = (230, true);
        MenuPage.Fill(432)(world);
    }
}

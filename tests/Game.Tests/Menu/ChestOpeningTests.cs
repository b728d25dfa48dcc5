using DataManagement;
using Engine.Interface;
using Game.Look;
using Game.Tests.BackendClient;
using GameCore.AdressableManagement;
using GameCore.ProfileSystem;
using GameCore.UI;
using PopupSystem;
using VelnorHttpService;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;

namespace Game.Tests.Menu;

/// <summary>A newcomer's first chest, with a real backend that may die at any moment.</summary>
public sealed class ChestOpeningTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("brightfall-chest-").FullName;
    readonly OnlineWorld game = new(null, [], isHeadless: false);
    SceneObject menu = null!, popups = null!;

    public ChestOpeningTests()
    {
        game.SignIn(folder);
        game.Wait(() => DataHandler.Instance.ClaimCurrentTutorialRewardAsync(TutorialTypes.Tutorial1));
        game.Wait(Icons.Load);
        game.world.Run(() =>
        {
            new InventoryManager { Name = "Inventory" }.StartService();
            (menu, popups) = (Sheet("Menu", 0, ChestAreaController.Build()), Sheet("Popups", 2, new PopupManager(), new AddressablePopupLoader()));
            game.world.Spawn(menu);
            game.world.Spawn(popups);
        });
        game.Wait(ChestAreaController.SetMyChests);
    }

    public void Dispose()
    {
        Kill();
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    void Kill() => game.world.Run(() =>
    {
        LocalBackend.Current.Started!.Kill();
        LocalBackend.Current.Started!.WaitForExit();
    });

    /// <summary>Taps a button as soon as it is there.</summary>
    void Tap(string name)
    {
        Button? button = null;
        game.Until(() => (button = menu.GetAll<Button>().Concat(popups.GetAll<Button>())
            .FirstOrDefault(found => found.IsUsable && found.Self.Name == name)) is not null, 20);
        game.world.Run(button!.Clicked.Raise);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_chest_opens_once_and_shows_what_it_held_also_when_the_backend_dies_meanwhile(bool dies)
    {
        var coins = 0L;
        game.Until(() => (coins = InventoryManager.Instance!.GetItemCount(ItemType.Coin)) > 0);
        Tap("Chest");
        Tap("Start");
        if (dies) Kill();
        game.Until(() => PopupManager.Instance!.IsPopupActive("ChestOpeningPopup"));
        game.Until(() => InventoryManager.Instance!.GetItemCount(ItemType.Coin) == coins + 40 && ProfileManager.Instance.UserGameStateDto!.ChestSlot1 is null);
        foreach (var button in (string[])["Content", "CollectAll", "Collect"]) Tap(button);
        game.Until(() => !PopupManager.Instance!.IsPopupActive("ChestOpeningPopup"));
    }

    [Theory]
    [InlineData("DailyReward", 100)]
    [InlineData("KingsJourneyPopup", 50)]
    public void A_reward_is_taken_once_and_shown_also_when_the_backend_dies_meanwhile(string popup, int coins)
    {
        var before = 0L;
        game.Until(() => (before = InventoryManager.Instance!.GetItemCount(ItemType.Coin)) > 0);
        game.world.Run(() => ProfileManager.Instance.UserGameStateDto = new() { LevelPoint = 1 });
        game.world.Run(() => PopupManager.Instance!.OpenPopup(popup));
        Tap("Collect");
        Kill();
        game.Until(() => PopupManager.Instance!.IsPopupActive("ChestOpeningPopup"));
        game.Until(() => InventoryManager.Instance!.GetItemCount(ItemType.Coin) == before + coins);
    }

    [Fact]
    public void Two_rewards_at_once_are_shown_one_after_the_other()
    {
        var shown = 0;
        game.world.Run(() =>
        {
            ChestReveal.OnChestClaimed += () => shown++;
            foreach (var type in (ItemType[])[ItemType.Coin, ItemType.Gem]) _ = ChestReveal.Show(null, [new RewardItem { ItemType = type, Amount = 5 }]);
        });
        for (var i = 1; i <= 2; i++) game.Until(() => shown == i, 20); // plain coins and gems need no tap
        game.Until(static () => !PopupManager.Instance!.IsPopupActive("ChestOpeningPopup"));
    }
}

using Game.Look;
using Game.Tests.BackendClient;
using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.UI;
using PopupSystem;
using VelnorHttpService;

namespace Game.Tests.Menu;

public sealed class TrophyRoadTests
{
    [Fact]
    public void What_is_taken_with_two_fingers_or_after_a_lost_answer_comes_once()
    {
        using var backend = new StartedBackend { StartTrophies = 120 };
        using var game = new OnlineWorld();
        game.world.Run(() => LocalBackend.Current.Folder = backend.Folder);
        game.world.Run(() => GameProgram.Start(game.world));
        game.Until(() => game.world.Scenes.Active.Name == "MainScene" && ProfileManager.Instance.ArenaDataInitialized);
        var step = game.world.Run(() => ProfileManager.Instance.ArenaData[0].Rewards.First(static reward => reward.Selectable));
        var (before, told) = (Copies(), 0);

        Take(every: true);
        Assert.Equal((5, 1), (Copies() - before, told));
        Assert.True(step.RewardObtained);

        step.RewardObtained = false; // as if the answer had never come; now he wants the other one
        Take(every: false);
        Assert.Equal((5, 2), (Copies() - before, told));

        void Take(bool every)
        {
            var popup = game.Wait(() => PopupManager.Show<ArenaRewardPopupPanel>(ArenaRewardPopupPanel.Key))!;
            game.world.Run(() =>
            {
                popup.Show(step, () => told++);
                var buttons = popup.Self.GetAll<ModifiedButton>().Where(static button => button.Self.Name == "Take").ToList();
                Assert.Equal(2, buttons.Count);
                if (every) buttons[0].Clicked.Raise();
                buttons[1].Clicked.Raise();
            });
            game.Until(() => !popup.IsOpen);
            game.Wait(() => InventoryManager.InventoryLoadingTask);
        }

        // The first copy of a card is the card itself, and isn't counted.
        int Copies() => game.world.Run(() => step.Obtainables.Concat(step.OptionalObtainables)
            .Sum(static item => 1 + UserCardManager.Instance!.NumberOfCardsInInventory((Card)item.ItemCard!)));
    }
}

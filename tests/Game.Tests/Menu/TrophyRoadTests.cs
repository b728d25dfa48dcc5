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
    [Theory]
    [InlineData(0, 0, "0")]
    [InlineData(49, 0, "49")]
    [InlineData(50, 1, "50")]
    [InlineData(299, 5, "299")]
    [InlineData(300, 0, "300")]
    [InlineData(447, 2, "447")]
    public void The_bar_ticks_off_the_steps_of_the_arena_and_counts_on_the_next(int trophies, int done, string count)
    {
        using var world = new World(new() { IsHeadless = false, Seed = 1 });
        world.Run(() => GameProgram.Define(world));
        world.Run(static () => _ = Icons.Load());
        world.Advance(0.2);
        world.Run(() =>
        {
            SamplePlayer.Enter();
            var bar = new TrophyFillBar();
            world.Spawn(bar.Self);
            foreach (var state in (int[])[250, trophies]) // nothing stays of what was there before
            {
                ProfileManager.Instance.SetMyProfileInfo(new() { TrophyScore = state, HighestScore = 500 });
                bar.SetBarEnable();
            }
            var steps = bar.Self.GetAll<TrophyFillerController>().Select(static step => step.Self).ToList();
            Assert.Equal(done, steps.Count(static step => step.Find("sign_check") is { Active: true }));
            var counted = Assert.Single(steps, static step => step.Find("Filled")!.Active && step.Find("Filled")!.Find("Count")!.Active);
            Assert.Equal(done, steps.IndexOf(counted));
            Assert.Contains(counted.GetAll<Engine.Interface.Text>(), text => text.Value == count);
        });
    }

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
        int Copies() => game.world.Run(() => step.All
            .Sum(static item => 1 + UserCardManager.Instance!.NumberOfCardsInInventory((Card)item.ItemCard!)));
    }
}

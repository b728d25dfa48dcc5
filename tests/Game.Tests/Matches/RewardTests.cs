using GameCore.UI;
using VelnorHttpService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Game.Tests.Matches;

/// <summary>What the end of a match tells of its rewards.</summary>
public class RewardTests
{
    [Theory]
    [InlineData(10, -30, "-10")]
    [InlineData(0, -30, "0")]
    [InlineData(432, -30, "-30")]
    [InlineData(0, 30, "+30")]
    public void Nobody_loses_more_trophies_than_there_are(int trophies, int change, string shown)
    {
        var player = new PlayerEndGameDisplay("Mara", trophies, Crowns: 1, change);
        Assert.Equal(shown, EndGameRewardAnim.ScoreChangeStringFormat(player.Change));
    }

    [Fact]
    public void A_battle_among_friends_brings_nothing()
    {
        using var world = new World();
        world.Run(() => Assert.True(MatchRewards.Of([
            new() { RewardType = RewardType.Trophy, ItemType = ItemType.Trophy },
            new() { RewardType = RewardType.Trophy, ItemType = ItemType.Trophy, IsMine = true },
        ]).IsNothing));
    }

    [Fact]
    public void Each_side_gets_its_own_trophies_and_the_player_his_coins()
    {
        using var world = new World();
        MatchRewards rewards = null!;
        world.Run(() => rewards = MatchRewards.Of([
            new() { RewardType = RewardType.Trophy, Amount = -24 },
            new() { RewardType = RewardType.TrophyReward, IsMine = true, ItemType = ItemType.Gem, Amount = 5 },
            new() { RewardType = RewardType.Trophy, IsMine = true, Amount = 30 },
            new() { RewardType = RewardType.ChestReward, IsMine = false, ItemType = ItemType.Coin, Amount = 99 },
            new() { RewardType = RewardType.ChestReward, IsMine = true, ItemType = ItemType.Coin, Amount = 20 },
        ]));
        Assert.Equal(new MatchRewards(30, -24, 20, Chest: null), rewards);
    }
}

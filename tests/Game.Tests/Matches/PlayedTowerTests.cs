using Units;
using VelnorHttpService;
using static Game.Tests.Matches.Arena;

namespace Game.Tests.Matches;

/// <summary>The towers that captured ground bears can be played from the hand, too. There they are buildings like all others.</summary>
public sealed class PlayedTowerTests
{
    public static TheoryData<GameMode, string> Towers => new MatrixTheoryData<GameMode, string>(
        [GameMode.Clash, GameMode.CaptureArea], ["LaserTower", "MissileTower", "FlamethrowerTower", "Bunker"]);

    static BasicUnitBehaviour Play(Arena arena, int team, string card, float z) => Done(arena.Ask(() =>
        GameCore.Multiplayer.ServerUnitManager.Instance.PlayCard(card, team, arena.Card(card), new(5.5f, 0, z))))!;

    [Theory]
    [MemberData(nameof(Towers))]
    public void Units_attack_it(GameMode mode, string name)
    {
        using var arena = new Arena(mode);
        var tower = Play(arena, Red, name, 5);
        tower.doBurnHp = false;
        for (var i = 0; i < 10 && tower.CurrentHp == tower.MaxHp; i++)
        {
            Play(arena, Blue, "BazookaTroop", -2);
            arena.World.Advance(2);
        }
        Assert.True(tower.CurrentHp < tower.MaxHp);
    }

    [Theory]
    [MemberData(nameof(Towers))]
    public void It_burns_down_and_is_worth_neither_crown_nor_ground(GameMode mode, string name)
    {
        using var arena = new Arena(mode);
        var (tower, news) = (Play(arena, Red, name, 5), arena.Heard.All.Count);
        arena.World.Advance(41);
        Assert.True(tower.IsDead);
        Assert.Equal(news, arena.Heard.All.Count);
    }

    [Theory]
    [MemberData(nameof(Towers))]
    public void It_is_as_strong_as_the_players_card(GameMode mode, string name)
    {
        using var arena = new Arena(mode);
        arena.World.Run(() => GameCore.Multiplayer.ServerPlayerManager.Instance!.GetUserInfoByConnectionID(Red)!.Inventory!
            .CardInventoryDto.ForEach(static card => card.Level = 5));
        var tower = Play(arena, Red, name, 5);
        var stats = arena.Ask(() => AllCardsList.Instance!.GetStatDefinition(name)!);
        Assert.Equal((5, stats.MaxHp[4]), (tower.State.Level, tower.MaxHp));
    }

    [Fact]
    public void A_flame_tower_on_captured_ground_is_as_strong_as_its_owners_towers()
    {
        using var arena = new Arena(GameMode.CaptureArea);
        var tower = Play(arena, Red, "FlamethrowerTower", 8);
        var stats = arena.Ask(() => GameCore.Multiplayer.ServerPlayerManager.Instance!.GetUserInfoByConnectionID(Red)!.Inventory!
            .GetUserConstructableTowerStats()!);
        Assert.Equal((float)stats.HitPoints, tower.MaxHp);
    }

    [Theory]
    [InlineData(0, -8)]
    [InlineData(1, 8)]
    public void What_comes_from_the_hand_to_the_middle_of_a_site_is_not_built_there(int player, float z)
    {
        using var arena = new Arena(GameMode.CaptureArea);
        var play = At(new Vector3(5.5f, 0, z));
        arena.World.Run(() =>
        {
            Assert.Null(GameCore.Multiplayer.PlayCheck.PutOnGround(play, arena.Card("FlamethrowerTower"), player));
            Assert.False(GameCore.Multiplayer.SceneLayoutManager.IsCapturedGround(play.SpawnPositions[0]));
        });
    }
}

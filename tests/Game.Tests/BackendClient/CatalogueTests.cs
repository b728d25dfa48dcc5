using ChestSystem;
using DataManagement;
using GameCore.ProfileSystem;
using GameData;
using VelnorHttpService;

namespace Game.Tests.BackendClient;

public class CatalogueTests : TestWorld
{
    public CatalogueTests() => world.Run(() => GameProgram.Define(world));

    GameTables Tables => GameTables.Of(world.Options.AssetFolder);

    [Fact]
    public void Cards_are_joined_with_their_records_by_name() => world.Run(() =>
    {
        var cards = AllCardsList.Of(Tables);
        var knight = cards.GetCardByName("Knight")!;
        Assert.Same(knight, cards.GetCard(cards.GetCard(knight)!));
        Assert.Same(knight, cards.GetCard(knight.backendID));
        Assert.Null(cards.GetUpgradeRequirements("Knight")); // nobody owns it here
        Assert.True(cards.CheckCardInDeck([knight.backendID], cards.AllCards.IndexOf(knight)));
        Assert.False(cards.CheckCardInDeck([], cards.AllCards.IndexOf(knight)));
        knight.Name = "knight";
        Assert.Null(cards.GetCardByName("Knight"));
    });

    [Fact]
    public void The_base_and_its_guards_are_not_mixed_up() => world.Run(static () =>
    {
        var towers = AllTowerList.Instance;
        towers.TowerDtos = DataHandler.Instance.GetTutorialUserTowers().Result!;
        Assert.Equal((TowerType.Base, TowerType.Guard), (towers.GetBaseTowerDto()?.TowerType, towers.GetGuardTowerDto()?.TowerType));
    });

    [Fact]
    public void The_menu_tells_where_the_player_stands() => world.Run(() =>
    {
        ProfileManager.Instance.UserGameStateDto = new() { Name = "Mara", LevelPoint = 2, Experience = 30, TrophyScore = 290, HighestScore = 320 };
        Assert.Equal("Brazil", ProfileManager.Instance.CurrentArena?.Name); // who has been there stays there
        Assert.Null(ChestListManager.Instance.GetChest("other"));
        Assert.Single(log, line => line.Text == "Chest ID doesn't match!");
    });

    [Fact]
    public void A_tutorial_and_the_configuration_need_no_backend()
    {
        DataManagement.DataTransferObjects.RemoteConfig? configuration = null;
        string? sum = null;
        world.Run(() =>
        {
            Assert.Equal(Tables.Cards.Count, DataHandler.Instance.GetTutorialUserInventory().Result!.Count);
            Assert.Equal(3, DataHandler.Instance.GetTutorialUserTowers().Result!.Count);
            _ = DataHandler.Instance.RequestRemoteConfig(answer => configuration = answer);
            _ = DataHandler.Instance.RequestRemoteConfigMD5(answer => sum = answer);
        });
        world.Advance(1.1);
        Assert.Equal(32, sum!.Length);
        Assert.Equal(Tables.Card("Knight")!.MaxHp,
            configuration!.unitStats.Find(unit => unit.unitName == "Knight")!.statDefinitions.maxHp[0]);
        Assert.Equal(13, configuration.generalData!.epicCardUpgradeCosts.Count);
    }
}

using Engine.Interface;
using GameArchitecture;
using GameCore.Multiplayer;
using GameCore.UI;

namespace Workbench.Gallery.Battle;

/// <summary>A real match against the game itself, from the moment in which both players are introduced.</summary>
static class MatchPage
{
    public static Action<World> Fill(GameMode mode = GameMode.Clash, bool isSecond = false) => world =>
    {
        GameProgram.Define(world);
        PracticeMatch.Start("Mara", 432, mode, isSecond);
    };
}

/// <summary>A player is about to build on the ground before his base.</summary>
static class BuildingPage
{
    public static void Fill(World world)
    {
        MatchPage.Fill(GameMode.CaptureArea)(world);
        world.Scheduler.After(6, static () =>
        {
            var sites = CaptureAreaSceneSetupManager.Instance.ConstructionBases;
            sites[0].BaseGroup.CaptureGroup(Architecture.SinglePlayerID);
            TowerSpawner.Instance.Menu!.Open(sites[0]);
        });
    }
}

/// <summary>The display of a battle in the middle of it, without one.</summary>
static class HudPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new("Hud", () => [new BattleHud().Build()])
        {
            Needs = ["pictures/icons", "pictures/cards/knight", "pictures/cards/barbarian_foe"],
        });
        world.Scenes.Load("Hud");
    }
}

static class VersusPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        ClientPlayerManager.PlayerInfos = Players.Both;
        world.Scenes.Load(VersusScreen.Name).Completed += static _ => MatchmakingAnimations.ShowVersus();
    }
}

/// <summary>The search for a match; nobody is to be found.</summary>
static class SearchPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Load(VersusScreen.Name).Completed += static _ =>
        {
            MatchmakingAnimations.Show();
            MatchmakingAnimations.Instance!.Delay(10, static () => MatchmakingAnimations.Instance!.ShowFailure("Finding.NoServer"));
        };
    }

    /// <summary>The player has dropped out of a match, and comes too late.</summary>
    public static void FillReturn(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Load(VersusScreen.Name).Completed += static _ =>
        {
            MatchmakingAnimations.Show(isReturn: true);
            MatchmakingAnimations.Instance!.Delay(5, static () => MatchmakingAnimations.Instance!.ShowFailure("Finding.Over", canRetry: false));
        };
    }

    /// <summary>The match server has died under a battle.</summary>
    public static void FillLost(World world)
    {
        HudPage.Fill(world);
        world.Scheduler.After(0.5, static () => World.Current.Spawn(LostBattle.Build("Battle.LostNothing", static () => { })));
    }
}

static class ResultPage
{
    static readonly Gain[] prize =
    [
        new("Result.Trophies", "trophy", 30), new("Result.Coins", "coin", 45),
        new("Result.Chest", ChestSystem.ChestPictures.Of("mega"), 0, "Menu.Chest.mega"),
    ];

    static readonly Gain[] account =
        [new("Result.Cards", "cards", 39), new("Result.Energy", "shard", 147), new("Result.Time", "glass", 0, "4:03")];

    public static Action<World> Fill(bool? hasWon, int crowns, int enemyCrowns, params bool?[] ground) => world =>
    {
        GameProgram.Define(world);
        var change = hasWon switch { true => 30, false => -24, _ => 0 };
        var match = new MatchSummary(hasWon, PlayerEndGameDisplay.Of(Players.Both[0], crowns, change),
            PlayerEndGameDisplay.Of(Players.Both[1], enemyCrowns, -change), hasWon == true ? prize : account)
        {
            Ground = ground.Length > 0 ? ground : null,
        };
        world.Scenes.Define(new("Result", () => [ResultScreen.Build(match, () => { })])
        {
            Needs = ["pictures/icons", "pictures/cards/knight", "pictures/cards/barbarian_foe", "pictures/treasure/chest_mega"],
        });
        world.Scenes.Load("Result");
    };
}

static class Players
{
    public static List<PlayerInfo> Both =>
    [
        new() { Id = 2, IsMe = true, Name = "Mara", CurrentTrophies = 432, Level = 7 },
        new() { Id = 3, Name = "Okan", CurrentTrophies = 441, Level = 8 },
    ];
}

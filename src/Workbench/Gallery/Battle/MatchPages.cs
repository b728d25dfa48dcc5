using Engine.Interface;
using GameCore.Multiplayer;
using GameCore.UI;

namespace Workbench.Gallery.Battle;

/// <summary>A real match against the game itself, from the moment in which both players are introduced.</summary>
static class MatchPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        PracticeMatch.Start("Mara", 432);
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
        world.Scenes.Load(VersusScreen.Name);
    }
}

static class ResultPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        var match = new MatchSummary(true, Players.Both[0], Players.Both[1], 3, 1)
        {
            Gains = [new("Trophies", "trophy", "+30"), new("Coins", "coin", "+30"), new("Result.Time", "glass", "2:31")],
        };
        world.Scenes.Define(new("Result", () => [ResultScreen.Build(match, () => { })])
        {
            Needs = ["pictures/icons", "pictures/cards/knight", "pictures/cards/barbarian_foe"],
        });
        world.Scenes.Load("Result");
    }
}

static class Players
{
    public static List<PlayerInfo> Both =>
    [
        new() { Id = 2, IsMe = true, Name = "Mara", CurrentTrophies = 432, Level = 7 },
        new() { Id = 3, Name = "Okan", CurrentTrophies = 441, Level = 8 },
    ];
}

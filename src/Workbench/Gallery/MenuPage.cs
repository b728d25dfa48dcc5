using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.UI;

namespace Workbench.Gallery;

/// <summary>The menu of somebody who has played for a while. What the last battle has brought comes after a second.</summary>
static class MenuPage
{
    static readonly PlayerSummary player = new()
    {
        Name = "Mara", Clan = "Sunward Crew", Level = 7, Experience = 310, NextLevel = 550, Trophies = 432,
        Coins = 12480, Gems = 365, PassStep = 12, PassCrowns = 7, NewFriends = 2, NewMails = 4,
    };

    /// <summary>A popup over the menu, with its own sample of data.</summary>
    public static Action<World> With(PopupSystem.PopupTemplates popup) => world =>
    {
        Fill("Brazil", 432)(world);
        world.Run(() => GameCore.ProfileSystem.SamplePlayer.Enter());
        world.Scenes.Loaded += _ => popup.ShowSample();
    };

    public static Action<World> Fill(string arena, int trophies) => world =>
    {
        var after = player with { Arena = arena, Trophies = trophies };
        var before = after with { Trophies = trophies - 30, Coins = after.Coins - 45 };
        var openedAt = world.Time.RealNow;
        GameProgram.Define(world);
        SamplePlayer.Enter(trophies);
        world.Scenes.Define(new("Menu", () => MainScene.Build(() => world.Time.RealNow < openedAt + 1 ? before : after)) { Needs = [.. MainScene.Needs, .. CardFaces.Needs(world)] });
        world.Scenes.Load("Menu");
    };
}

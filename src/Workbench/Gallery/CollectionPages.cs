using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using GameCore.AdressableManagement;
using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.UI;
using PopupSystem;
using static Engine.Interface.Elements;

namespace Workbench.Gallery;

/// <summary>What the menu tells of a player, on a plain sky.</summary>
static class CollectionPages
{
    /// <summary>Somebody comes back from a battle that has brought coins.</summary>
    public static void FillTopBar(World world) => Fill(world, () =>
    {
        (ClientMatchManager.RewardCoinAmount, ClientMatchManager.GameEndWin) = (230, true);
        return Layer("Page", TopBar.Build(() => { }, () => { }), ArenaMainsceneWidget.Build(() => { }));
    });

    /// <summary>The page of the cards; a tap on one of them is followed by what it leads to.</summary>
    /// <param name="tap">What happens after a moment.</param>
    public static Action<World> FillDeck(Action<VevovuPanel>? tap = null) => world =>
    {
        Fill(world, () => Layer("Page", DeckPage.Build(), TopBar.Build(() => { }, () => { }), Footer.Build(_ => { }).Self.Parent!));
        if (tap is not null) world.Scenes.Loaded += _ => world.Scheduler.After(0.3, () => tap(VevovuPanel.Instance));
    };

    static void Fill(World world, Func<SceneObject> build)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new("Page", () =>
        {
            SamplePlayer.Enter();
            return
            [
                Sheet("Page", 0, Layer("Sky", new Shape(new(default) { Fill = Palette.Morning }), Layer("Light", new FallingLight())), build()),
                Sheet("Popups", 2, new PopupManager(), new AddressablePopupLoader()),
            ];
        })
        { Needs = [.. MainScene.Needs, .. CardFaces.Needs(world), .. ArenaMainsceneWidget.Needs, "pictures/treasure/coin", "pictures/treasure/gem"] });
        world.Scenes.Load("Page");
    }
}

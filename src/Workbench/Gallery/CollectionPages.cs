using Engine.Graphics;
using Engine.Interface;
using Game.Look;
using GameCore.Multiplayer;
using GameCore.ProfileSystem;
using GameCore.UI;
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

    static void Fill(World world, Func<SceneObject> build)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new("Page", () =>
        {
            SamplePlayer.Enter();
            return [Sheet("Page", 0, Layer("Sky", new Shape(new(default) { Fill = Palette.Morning })), build())];
        })
        { Needs = [.. MainScene.Needs, .. ArenaMainsceneWidget.Needs, "pictures/treasure/coin", "pictures/treasure/gem"] });
        world.Scenes.Load("Page");
    }
}

/*
 * Builds a scene with two tabs above two grids of placeholder goods and lets the game's SkinPanel
 * do the switching. Page hands the panel its grids, tab faces and looks, and the tabs call the
 * panel's click methods. The same grids are registered with the shop's popup.
 */
using Engine.Interface;
using Game.Look;
using GameCore.UI;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace Workbench.Gallery;

/// <summary>A switch between two tabs, for goods that there are none of yet.</summary>
static class SkinsPage
{
    public static void Fill(World world)
    {
        GameProgram.Define(world);
        world.Scenes.Define(new SceneDefinition("Skins", () => [Page()], static _ => Icons.Load()));
        world.Scenes.Load("Skins");
    }

    static SceneObject Page()
    {
        // The first state is set by hand and has to agree in two places: the towers' tab wears the
        // "on" look here, and their grid is the one marked true below.
        var (off, on) = (Looks.Pale, Looks.Sun);
        var (towers, emotes) = (new Shape(on), new Shape(off));
        var panel = new SkinPanel
        {
            towerPanel = Goods("tower"), emotePanel = Goods("sign_smile"), towerButton = towers, emoteButton = emotes, buttonImages = [off, on],
        };
        ShopPanelActivePopup.Instance!.shopPopupData = [new(panel.towerPanel, true), new(panel.emotePanel, false)];
        return Sheet("Skins", 0, panel, Layer("Sky", new Shape(new() { Fill = Palette.Evening })),
            Row(24, Tab("Towers", towers, panel.OnClickTowerButton), Tab("Emotes", emotes, panel.OnClickEmoteButton)).Pin(new(0.5f, 1), 0, -300),
            panel.towerPanel, panel.emotePanel);
    }

    static SceneObject Tab(string words, Shape face, Action choose)
    {
        var button = new Button();
        button.Clicked.Bind(choose);
        return new SceneObject(words) { face, button, Label(words, 50).Pin(new(0.5f), 0, 6) }.Sized(440, 130);
    }

    /// <summary>
    /// Six equal plates make two rows of three, 3 * 300 + 2 * 24 = 948 units wide.
    /// </summary>
    static SceneObject Goods(string icon) => Grid(3, new(300, 300), new(24, 24),
        [.. Enumerable.Range(0, 6).Select(_ => Plate(Looks.Paper, Icon(icon, 180).Pin(new(0.5f), 0, 0)))]).Pin(new(0.5f), 0, 0);
}

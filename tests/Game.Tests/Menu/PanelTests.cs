using Engine.Interface;
using GameStateSystem;
using Models;
using PanelSystem;

namespace Game.Tests.Menu;

public class PanelTests : TestWorld
{
    readonly List<string> told = [];
    readonly Dictionary<string, Sheet> panels = [];
    readonly MainMenuRootPanel root = new() { activeGameStates = [GameState.MenuState] };

    sealed class Sheet(List<string> told) : UIPanel
    {
        public override void OnOpenPanel() => told.Add($"+{PanelName}");
        public override void OnClosePanel() => told.Add($"-{PanelName}");
    }

    sealed class Ear(List<string> told) : APanelComponent
    {
        public override void OnOpenPanel() => told.Add("+ear");
        public override void OnClosePanel() => told.Add("-ear");
    }

    /// <summary>Main above Shop (with Deal below it) and Deck; Bar stands beside Shop and Deck, Lamp beside Shop only.</summary>
    public PanelTests()
    {
        foreach (var name in (string[])["Main", "Shop", "Deck", "Deal", "Bar", "Lamp"]) panels[name] = new(told) { PanelName = name };
        panels["Shop"].sidePanels = [panels["Bar"], panels["Lamp"]];
        panels["Deck"].sidePanels = [panels["Bar"]];
        panels["Shop"].childPanels = [panels["Deal"]];
        root.mainPanel = panels["Main"];
        root.childPanels = [panels["Shop"], panels["Deck"], panels["Bar"], panels["Lamp"]];
        world.Spawn(Elements.Sheet("Menu", 0, [root, .. panels.Values.Select(panel => new SceneObject(panel.PanelName) { panel })]));
        world.Run(() => GameStateManager.Instance!.ChangeGameState(GameState.MenuState));
        world.Step();
    }

    string Told(Action act)
    {
        told.Clear();
        world.Run(act);
        return string.Join(' ', told);
    }

    [Fact]
    public void A_panel_opens_with_those_beside_and_above_it_and_closes_what_it_does_not_share()
    {
        Assert.Equal("+Bar +Lamp +Shop", Told(() => root.OpenPanelByName("Shop", true)));
        Assert.Equal("-Lamp -Shop +Deck", Told(() => root.OpenPanelByName("Deck", true)));
        Assert.Equal("-Bar -Deck +Deal +Shop", Told(() => root.OpenPanelByName("Deal", true)));
        Assert.Equal("-Deal -Shop +Bar +Deck", Told(root.HistoryBack));
        Assert.Same(panels["Deck"], root.CurrentPanel);
        Assert.Equal("", Told(() => root.OpenPanelByName("Nothing", true)));
        Assert.Contains(log, line => line.Text == "Cant find panel named Nothing !");
    }

    [Fact]
    public void Fifteen_steps_lead_back()
    {
        world.Run(() =>
        {
            for (var i = 0; i < 20; i++) root.OpenPanelByName(i % 2 == 0 ? "Shop" : "Deck", true);
            for (var i = 0; i < 15; i++) root.HistoryBack();
        });
        Assert.Equal(0, log.Count(line => line.Text == "History Stack Empty !"));
        world.Run(root.HistoryBack);
        Assert.Equal(1, log.Count(line => line.Text == "History Stack Empty !"));
    }

    [Fact]
    public void What_is_on_a_panel_hears_of_it_and_a_closed_one_is_neither_seen_nor_touched()
    {
        var shop = panels["Shop"];
        shop.Self.Add(new SceneObject("List") { new Ear(told) });
        Assert.Equal("+Shop +ear", Told(shop.OpenPanel));
        Assert.Equal("-Shop -ear", Told(shop.ClosePanel));
        world.Advance(0.5);
        Assert.Equal((0, false, true), (shop.Get<CanvasGroup>()!.Alpha, shop.Get<CanvasGroup>()!.BlocksInput, shop.Self.Active));
    }

    [Fact]
    public void A_page_is_switched_off_when_it_is_loaded_and_the_slide_has_ended_elsewhere()
    {
        var shop = panels["Shop"];
        shop.PanelIndex = 1;
        world.Run(() =>
        {
            shop.DisableOnLoadComplete();
            shop.SetLoadComplete();
            UIPanel.PanelsCanBeDisabled = false;
        });
        world.Advance(1);
        Assert.True(shop.Self.Active);
        world.Run(() => UIPanel.PanelsCanBeDisabled = true);
        world.Advance(0.2);
        Assert.False(shop.Self.Active);
    }
}

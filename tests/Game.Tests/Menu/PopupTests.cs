using Engine.Interface;
using Engine.Tests.Interface;
using Game.Look;
using PopupSystem;
using static Engine.Interface.Elements;

namespace Game.Tests.Menu;

public class PopupTests : InterfaceWorld
{
    readonly PopupManager manager = new();
    readonly List<PopupPanelItem> catalogue;
    readonly TaskCompletionSource slow = new(TaskCreationOptions.RunContinuationsAsynchronously);
    int made;

    /// <summary>Front, Middle and Back, in this order; only Slow waits for its template.</summary>
    public PopupTests()
    {
        world.DefineSettings<PopupPanels>();
        world.DefineSettings<ButtonManager>();
        PopupPanels panels = null!;
        world.Run(() => panels = PopupPanels.Instance);
        catalogue = panels.popupPanels;
        catalogue.Clear();
        foreach (var name in (string[])["Front", "Middle", "Back", "Slow"])
        {
            world.Content.Define(PopupPanels.Templates + name, Build);
            catalogue.Add(new() { Name = name });
        }
        world.Run(() => PopupManager.PopupGetterMethod = async item =>
        {
            if (item.Name == "Slow") await slow.Task;
            return new(item.Name, Build);
        });
        world.Spawn(Sheet("Popups", 2, manager));
        world.Step();
    }

    SceneObject Build()
    {
        made++;
        return Layer("Popup", new BasicPopupPanel(), new SceneObject("Paper") { new Shape() }.Sized(800, 400));
    }

    void Run(Action act)
    {
        world.Run(act);
        world.Advance(0.5);
    }

    string Seen()
    {
        var seen = "";
        world.Run(() => seen = string.Join(' ', manager.GetActivePopups().Select(popup => popup.PanelName)));
        return seen;
    }

    [Fact]
    public void A_popup_that_hides_the_rest_holds_them_back_until_it_closes()
    {
        catalogue[1].HideRest = true;
        Run(() => manager.OpenPopup("Back"));
        Run(() => manager.OpenPopup("Front"));
        Assert.Equal("Back Front", Seen());
        Run(() => manager.OpenPopup("Middle"));
        Assert.Equal("Front Middle", Seen());
        Run(() => manager.ClosePopup("Middle"));
        Assert.Equal(("Back Front", 2), (Seen(), manager.ActivePopupCount));
    }

    [Fact]
    public void A_tap_beside_closes_the_front_popup_if_it_lets_it()
    {
        catalogue[0].CloseOnOutsideClick = false;
        Run(() => manager.OpenPopup("Back"));
        Run(() => manager.OpenPopup("Front"));
        Tap(20, 20);
        Assert.Equal("Back Front", Seen());
        Run(() => manager.ClosePopup("Front"));
        Tap(20, 20);
        world.Advance(0.5);
        Assert.Equal(("", 0), (Seen(), manager.ActivePopupCount));
    }

    [Fact]
    public void Two_taps_while_a_popup_loads_open_it_once()
    {
        Run(() => manager.OpenPopup("Slow", ["first"]));
        Run(() => manager.OpenPopup("Slow", ["second"]));
        slow.SetResult();
        world.Advance(0.5);
        Assert.Equal((1, 1, "second"), (manager.ActivePopupCount, made, catalogue[3].PanelInstance!.Vars![0]));
        Assert.Equal("Slow", Seen());
    }

    [Fact]
    public void A_popup_that_is_closed_before_it_is_loaded_stays_away()
    {
        Run(() => manager.OpenPopup("Slow"));
        Run(() => manager.ClosePopup("Slow"));
        slow.SetResult();
        world.Advance(0.5);
        Assert.Equal("", Seen());
    }

    [Fact]
    public void Time_stands_still_until_the_last_popup_that_wants_it_is_gone()
    {
        catalogue[0].FreezeTime = catalogue[1].FreezeTime = true;
        world.Time.Scale = 0.5;
        Run(() => manager.OpenPopup("Front"));
        Run(() => manager.OpenPopup("Middle"));
        Run(() => manager.ClosePopup("Front"));
        Assert.Equal(0, world.Time.Scale);
        Run(() => manager.ClosePopup("Middle"));
        Assert.Equal(0.5, world.Time.Scale);
    }

    [Fact]
    public void An_unknown_name_changes_nothing()
    {
        Run(() => manager.OpenPopup("Nobody"));
        Assert.Equal(0, manager.ActivePopupCount);
        Assert.Contains(log, line => line.Text.StartsWith("Could not found a Popup Panel with given name."));
    }

    [Fact]
    public void What_was_open_is_gone_when_the_menu_is_left()
    {
        world.Scenes.Define("MainScene", () => []);
        world.Scenes.Define("Battle", () => []);
        Run(() => world.Scenes.Load("MainScene"));
        Run(() => manager.OpenPopup("Back"));
        Run(() => world.Scenes.Load("Battle"));
        Assert.Equal(("", 0), (Seen(), manager.ActivePopupCount));
    }
}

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

    /// <summary>What lies on the screen, from the back to the front, with the shadow that all share.</summary>
    string Layers()
    {
        var names = new List<string>();
        foreach (var layer in manager.Self.Children)
            if (layer.Get<APopupPanel>() is not { IsOpen: false }) names.Add(layer.Get<APopupPanel>()?.PanelName ?? "|");
        return string.Join(' ', names);
    }

    [Fact]
    public void What_opened_last_is_in_front_of_the_shadow_and_of_all_others()
    {
        (string, string)[] steps = [("Back", "| Back"), ("Front", "Back | Front"), ("Middle", "Back Front | Middle"), ("Back", "Front Middle | Back")];
        foreach (var (popup, layers) in steps)
        {
            Run(() => manager.OpenPopup(popup));
            Assert.Equal(layers, Layers());
        }
        Run(() => manager.ClosePopup("Back"));
        Assert.Equal("Front | Middle", Layers());
        Run(() => manager.ClosePopup("Middle"));
        Run(() => manager.OpenPopup("Back"));
        Assert.Equal("Front | Back", Layers());
    }

    [Fact]
    public void A_bar_that_dims_nothing_leaves_the_others_their_taps()
    {
        (catalogue[0].UseShadowBackground, catalogue[0].CloseOnOutsideClick) = (false, false);
        Run(() => manager.OpenPopup("Back"));
        Run(() => manager.OpenPopup("Front"));
        Assert.Equal("| Back Front", Layers());
        Tap(20, 20);
        world.Advance(0.5);
        Assert.Equal("Front", Seen());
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
    public void A_tap_beside_closes_what_opened_last_if_it_lets_it()
    {
        catalogue[2].CloseOnOutsideClick = false;
        Run(() => manager.OpenPopup("Front"));
        Run(() => manager.OpenPopup("Back"));
        Tap(20, 20);
        Assert.Equal("Front Back", Seen());
        Run(() => manager.ClosePopup("Back"));
        Tap(20, 20);
        world.Advance(0.5);
        Assert.Equal(("", 0), (Seen(), manager.ActivePopupCount));
    }

    [Fact]
    public void A_popup_counts_once_however_often_it_is_opened_and_closed()
    {
        Run(() => manager.OpenPopup("Back"));
        Run(() => manager.OpenPopup("Front"));
        Run(() => manager.OpenPopup("Front"));
        Assert.Equal(2, manager.ActivePopupCount);
        Run(() => manager.ClosePopup("Front"));
        Run(() => manager.ClosePopup("Front"));
        Assert.Equal(("Back", 1), (Seen(), manager.ActivePopupCount));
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

    /// <summary>An answer of the backend may come when its player fights already, and a template takes its time.</summary>
    [Fact]
    public async Task Popups_belong_to_the_menu_and_whoever_shows_one_later_is_told()
    {
        world.Scenes.Define("MainScene", static () => [Sheet("Popups", 2, new PopupManager())]);
        world.Scenes.Define("Battle", static () => []);
        Run(() => world.Scenes.Load("MainScene"));
        Run(() => manager.OpenPopup("Back"));
        var late = world.Run(static () => PopupManager.Show<BasicPopupPanel>("Slow"));
        Run(() => world.Scenes.Load("Battle"));
        slow.SetResult();
        world.Advance(0.5);
        Assert.Null(await late);
        Assert.Null(await world.Run(static () => PopupManager.Show<BasicPopupPanel>("Back")));
        Assert.Equal(("", 0), (Seen(), manager.ActivePopupCount));

        Run(() => world.Scenes.Load("MainScene"));
        Assert.NotNull(await world.Run(static () => PopupManager.Show<BasicPopupPanel>("Back")));
        world.Advance(0.5);
        Assert.Equal("Back", Seen());
    }
}

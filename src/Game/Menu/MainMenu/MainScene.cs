/*
 * Puts the menu scene together: helpers without a look of their own, the island, the menu sheet,
 * the inbox, the tutorial and the popups. One UIFitAndSlideController is made first and shared, as
 * the island follows its place and Menu hands it the pages, buttons and footer. Menu builds the
 * five pages and joins them in a root panel that knows which of them stand beside each other.
 * Build yields its objects one at a time, so each is made only when the caller asks for it.
 */
using _Scripts.ShopSystem;
using Engine.Interface;
using GameCore.Panels;
using GameCore.ProfileSystem;
using GameCore.Tutorial;
using Models;
using PanelSystem;
using PopupSystem;
using static Engine.Interface.Elements;

namespace GameCore.UI;

/// <summary>The menu: five pages side by side over the player's island, and the popups that all of them open.</summary>
public static class MainScene
{
    public const string Name = "MainScene";

    public static SceneDefinition Definition => new(Name, Build) { Needs = Needs };

    public static string[] Needs => [.. IslandStage.Needs, .. MainPanel.Needs, .. ShopPanel.Needs, .. VersusScreen.Needs, .. TutorialSheet.Needs];

    public static IEnumerable<SceneObject> Build()
    {
        var strip = new UIFitAndSlideController();
        yield return new SceneObject("State")
        {
            new InterruptedMatch(),
            new MissedBattle(),
            new ChallengeBattle(),
            new QuorvidInitializer(),
            new LatencyTest(),
            new ProfileLoader(),
            new AlertController(),
            new TowerStatsRequester(),
            new MainSceneAnalyticsEvent(),
            new ConnectionWatch(),
            new AddressableDownloaderMainsceneExtension(),
            new AskPermissions(),
        };
        yield return new SceneObject("NetworkCheck") { new NetworkCheck() };
        foreach (var part in IslandStage.Build(strip)) yield return part;
        yield return Menu(strip);
        yield return Sheet("InBox", 1, new InBoxUI());
        yield return UITutorialController.Build();
        yield return UnsavedNotice.Build();
        yield return Sheet("Popups", 2, new PopupManager(), new AddressablePopupLoader());
    }

    static SceneObject Menu(UIFitAndSlideController strip)
    {
        var main = MainPanel.Build(strip.AlertIcons);
        var cards = DeckPage.Build();
        strip.OnSlidedToVevovuPanel += cards.Enter;
        // The index is the page number. The footer's tabs, the skies of MenuSky and the constants
        // of the strip count in this same order, so a page can't be moved here alone.
        UIPanel[] pages = [ShopPanel.Build(), cards, main, EventsPanel.Build(), GunsPanel.Build()];
        var topBar = new BasicPanel
        {
            PanelName = "TopBar", openAnimationType = UIPanel.OpenAnimationType.FadeIn, closeAnimationType = UIPanel.CloseAnimationType.FadeOut,
        };
        // Where the shop sells no gems, the top bar gets null in place of an action for them. This
        // is decided once, while the menu is built.
        var bar = Layer("Bar", topBar, new NotSlidingObjectsAnimations { topBarUIPanel = topBar },
            MainPanel.Upright(TopBar.Build(static () => ShopPanel.Visit(ShopCategory.Coins),
                ShopPanel.Sells(ShopCategory.Gems) ? static () => ShopPanel.Visit(ShopCategory.Gems) : null)));

        var footer = Footer.Build(strip.MoveToPanel);
        // The mark is pinned a second time, nearer to the middle of the tab than the corner that
        // Mark chooses.
        footer.Buttons.ElementAt(UIFitAndSlideController.Cards).With(MainPanel.Mark(out strip.AlertIcons.UpgradeableCardIcon).Pin(new(0.5f, 1), 56, -12));
        var block = Layer("Block", new TouchArea()).Hidden();
        (strip.screenPanels, strip.panelButtons, strip.ToggleFooterRef, strip.BlockObjects) = (pages, [.. footer.Buttons], footer, [block]);

        // Pages stay in sight while they are closed, and the shop opens beside the rest: both share what stands beside them.
        List<UIPanel> beside = [pages[1], pages[3], pages[4], topBar];
        // The top bar is not among the pages and keeps its fade.
        foreach (var page in pages)
            (page.bypassSuddenClose, page.closeAnimationType) = (true, UIPanel.CloseAnimationType.NoneClose);
        (main.sidePanels, pages[0].sidePanels) = (beside, beside);
        var root = new MainMenuRootPanel { activeGameStates = [GameState.MenuState], mainPanel = main, childPanels = [pages[0], .. beside] };

        // footer.Self is the row of tabs; its parent is the plate around it, and that is what has
        // to be placed.
        return Sheet("Menu", 0, root, Layer("Sky", new MenuSky { Pages = strip }), Layer("Light", new FallingLight()),
            Layer("Strip", strip, new TouchArea()).With([.. pages.Select((page, i) => Layer($"Page{i}", page.Self).Stretch(Beside(i)))]),
            bar, MainPanel.Upright(footer.Self.Parent!), block, new RaycastBlockManager());
    }

    static Margins Beside(int page)
    {
        // The two margins cancel out, so a page is shifted without changing its width. If Home is
        // 2, page 0 lies two design widths to the left and page 3 one to the right.
        var x = (page - UIFitAndSlideController.Home) * Canvas.DesignWidth;
        return new(x, 0, -x, 0);
    }
}

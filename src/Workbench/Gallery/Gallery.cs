/*
 * Holds the table from page names to functions that fill a world. Simple entries name a page's
 * Fill directly, while others call a factory such as MenuPage.With, which returns the function to
 * run later. The static constructor then adds pages for popups, card films and maps, so the table
 * is complete before anybody can read it. Pages drawn by hand pass through Painted, which wraps a
 * drawing function in a Painting, a graphic that hands its area to a Painter.
 */
using Engine.Interface;
using Game.Wallet;
using GameCore.UI;
using VelnorHttpService;

namespace Workbench.Gallery;

/// <summary>The pages of the gallery: each fills the active scene of a fresh world with what it shows.</summary>
static class Gallery
{
    /// <summary>
    /// Sorted by name, so a listing comes out in order whatever the order here. Factories such as
    /// CollectionPages.Fill() run while this table is built, when no world need exist; whatever
    /// touches a world or a manager's Instance therefore has to stay inside the returned function
    /// or a lambda. Entries are set through the indexer, so a name used twice does not throw: the
    /// later one replaces the earlier.
    /// </summary>
    public static readonly SortedDictionary<string, Action<World>> Pages = new()
    {
        ["arenas"] = Battle.ArenasPage.Fill,
        ["battle"] = Battle.BattlePage.Fill,
        ["cards"] = CardsPage.Fill,
        ["card-film"] = MenuPage.With(static () => HeroInfoPopup.Open(CardsList.Instance.AllCardsList.GetCardByName("Bunker")!, isLocked: false)),
        ["chest-opening"] = ChestPages.Fill,
        ["collection"] = CollectionPages.Fill(),
        ["collection-locked"] = CollectionPages.Fill(static page => page.contentScrollRect.VerticalPosition = 0),
        ["collection-menu"] = CollectionPages.Fill(static page => page.OnClickCard(page.collectionCards[1])),
        ["collection-replace"] = CollectionPages.Fill(static page =>
        {
            // The card is picked first, because the replacing that follows concerns a picked card.
            // Index 1 needs a collection of at least two cards.
            page.OnClickCard(page.collectionCards[1]);
            page.StartReplaceCard();
        }),
        ["card-spell"] = MenuPage.With(static () => HeroInfoPopup.Open(CardsList.Instance.AllCardsList.GetCardByName("Arrows")!, isLocked: false)),
        ["card-bubble"] = MenuPage.With(static () =>
        {
            HeroInfoPopup.ShowSample();
            // Waits a second after the sample is shown, then toggles the first of the registered
            // info fields, so at least one has to be registered by then.
            World.Current.Scheduler.After(1, static () => UIInfoManager.Instance.AllUIInfoFields[0].ToggleInfoContainer());
        }),
        ["effects"] = Battle.EffectsPage.Fill,
        ["friends-nobody"] = MenuPage.With(SocialSamples.ShowNobody),
        ["friends-offline"] = MenuPage.With(SocialSamples.ShowOffline),
        ["friends-resting"] = MenuPage.With(SocialSamples.ShowResting),
        ["friends-waiting"] = MenuPage.With(SocialSamples.ShowWaiting),
        ["friends-declined"] = MenuPage.With(SocialSamples.ShowDeclined),
        ["letters"] = MenuPage.With(SocialSamples.ShowLetters),
        ["letters-none"] = MenuPage.With(SocialSamples.ShowNoLetters),
        ["letter"] = MenuPage.With(SocialSamples.ShowLetter),
        ["letter-news"] = MenuPage.With(SocialSamples.ShowNews),
        ["messages"] = MenuPage.With(static () => SocialSamples.ShowMessages(isOpen: false)),
        ["message"] = MenuPage.With(static () => SocialSamples.ShowMessages(isOpen: true)),
        ["hud"] = Battle.HudPage.Fill,
        ["lives"] = LivesPage.Fill,
        ["loading"] = LoadingPage.Fill,
        ["looks"] = Painted(LooksPage.Draw),
        ["fall"] = Battle.FallPage.Fill,
        ["finale"] = Battle.FinalePage.Fill(),
        ["finale-second"] = Battle.FinalePage.Fill(isSecond: true),
        ["match"] = Battle.MatchPage.Fill(),
        ["match-second"] = Battle.MatchPage.Fill(isSecond: true),
        ["capture"] = Battle.MatchPage.Fill(GameMode.CaptureArea),
        ["capture-build"] = Battle.BuildingPage.Fill,
        ["capture-second"] = Battle.MatchPage.Fill(GameMode.CaptureArea, isSecond: true),
        ["aim"] = Battle.AimPage.Fill(GameMode.Clash),
        ["aim-capture"] = Battle.AimPage.Fill(GameMode.CaptureArea),
        ["developers"] = Battle.DevelopersPages.Fill(0),
        ["developers-match"] = Battle.DevelopersPages.Fill(1),
        ["closed-maintenance"] = WalletPages.Scene(ServerMaintenanceUI.Scene),
        ["closed-maintenance-links"] = LoadingPage.FillLinks,
        ["closed-update"] = WalletPages.Scene(GameUpdateCanvas.Scene),
        ["lost"] = Battle.SearchPage.FillLost,
        ["match-tie"] = Battle.TiePage.Fill,
        ["cubes"] = static world =>
        {
            // The game's definitions come first, as in the other pages, and only then does the
            // yard open.
            GameProgram.Define(world);
            CubeYard.Open();
        },
        ["maps"] = WalletPages.Scene("Maps"),
        ["skins"] = SkinsPage.Fill,
        ["menu"] = MenuPage.Fill(432),
        ["menu-offline"] = MenuPage.FillOffline,
        ["menu-won"] = MenuPage.FillWon,
        ["menu-shop"] = MenuPage.Fill(432, 0),
        ["menu-shop-packs"] = MenuPage.FillShop,
        ["menu-cards"] = MenuPage.Fill(432, 1),
        ["menu-events"] = MenuPage.Fill(432, 3),
        ["menu-clan"] = MenuPage.Fill(432, 4),
        ["menu-tokyo"] = MenuPage.Fill(130),
        ["menu-dungeon"] = MenuPage.Fill(730),
        ["menu-courtyard"] = MenuPage.Fill(1030),
        ["offer-pack"] = MenuPage.With(static () => OfferShopPopup.Open(_Scripts.ShopSystem.ShopManager.Instance!.Find("vln_special_offer_product_2")!)),
        ["popup-over-popup"] = MenuPage.With(static () =>
        {
            SocialSamples.ShowFriends();
            // The second popup comes a second after the first, so that it opens on top of a popup
            // already shown. ShowSample is handed over as a method here and runs only when the
            // time is up.
            World.Current.Scheduler.After(1, FriendlyBattleRequestPopup.ShowSample);
        }),
        ["range"] = RangePage.Fill,
        ["range-fire"] = RangePage.At(RangePage.FireGun),
        ["range-flight"] = RangePage.At(RangePage.Ride),
        ["range-scope"] = RangePage.At(RangePage.Zoom),
        ["range-sights"] = RangePage.At(RangePage.ZoomGun),
        ["result"] = Battle.ResultPage.Fill(true, 3, 1),
        ["result-defeat"] = Battle.ResultPage.Fill(false, 1, 2),
        ["result-draw"] = Battle.ResultPage.Fill(null, 1, 1),
        ["result-capture"] = Battle.ResultPage.Fill(true, 0, 0, true, true, null, true, false),
        ["road-start"] = MenuPage.With(static () => PopupSystem.PopupManager.Instance!.OpenPopup(ArenaPopupPanel.Key), 0),
        ["road-step"] = MenuPage.With(static () => PopupSystem.PopupManager.Instance!.OpenPopup(ArenaPopupPanel.Key), 400),
        ["road-end"] = MenuPage.With(static () => PopupSystem.PopupManager.Instance!.OpenPopup(ArenaPopupPanel.Key), 1_400),
        ["scene"] = Battle.ScenePage.Fill,
        ["search"] = Battle.SearchPage.Fill,
        ["search-return"] = Battle.SearchPage.FillReturn,
        ["signin"] = WalletPages.Scene(GameCore.UI.SignInMenu.Scene),
        ["skirmish"] = Battle.SkirmishPage.Fill,
        ["sounds"] = SoundsPage.Fill,
        ["splash"] = GameProgram.Start,
        ["studio"] = Battle.StudioPage.Fill,
        ["text"] = Painted(TextPage.Draw),
        ["tutorial"] = Battle.TutorialPage.Fill(TutorialTypes.Tutorial1),
        ["tutorial-second"] = Battle.TutorialPage.Fill(TutorialTypes.Tutorial2),
        ["tutorial-menu"] = Battle.TutorialPage.FillMenu,
        ["tweens"] = TweensPage.Fill,
        ["menu-rewarded"] = CollectionPages.FillRewarded,
        ["units"] = Battle.UnitsPage.Fill,
        ["versus"] = Battle.VersusPage.Fill,
        ["wallet-accounts"] = WalletPages.Scene(WalletScenes.Social),
        ["wallet-choice"] = WalletPages.Scene(WalletScenes.Choice),
        ["wallet-connect"] = WalletPages.Scene(WalletScenes.Connect),
        ["wallet-embedded"] = WalletPages.Scene(WalletScenes.Embedded),
        ["wallet-history"] = WalletPages.Popup(WalletInfoPopup.ShowHistory),
        ["wallet-options"] = WalletPages.Popup(WalletInfoPopup.ShowOptions),
        ["wallet-program"] = WalletPages.Scene(WalletScenes.Program),
        ["wallet-sending"] = WalletPages.Popup(WalletInfoPopup.ShowSending),
        ["widgets"] = WidgetsPage.Fill,
    };

    /// <summary>
    /// Every popup has a page of its name. Every map has pages of its own, "tokyo" and "tokyo-capture", with a battle on it.
    /// </summary>
    static Gallery()
    {
        // Field initialisers run before this constructor, so Pages is already filled and these
        // loops add to it. An entry made here takes the place of one with the same name above, and
        // among the loops the last wins: a map replaces a popup of its name. Only MenuPage.With is
        // called now; the sample itself is shown once the page is opened.
        foreach (var popup in PopupSystem.PopupTemplates.All) Pages[popup.Name] = MenuPage.With(popup.ShowSample);
        // The prefix keeps films apart from other pages: a film of the card Drill is found under
        // "film-Drill".
        foreach (var film in Battle.CardFilm.All) Pages[$"film-{film.Card}"] = film.Fill;
        foreach (var map in Battle.ArenasPage.Maps)
        {
            // On is called here with the map and mode of this turn and returns the function to
            // store, so both pages of a map stay independent of each other.
            Pages[map] = Battle.BattlePage.On(map, GameMode.Clash);
            Pages[$"{map}-capture"] = Battle.BattlePage.On(map, GameMode.CaptureArea);
        }
    }

    /// <summary>A page that is drawn by hand rather than made of widgets.</summary>
    static Action<World> Painted(Action<Painter> draw) => world =>
    {
        GameProgram.Define(world); // the frames of cards are among its settings
        // Spawned straight into the active scene, without defining and loading a scene of its own
        // as most widget pages do, so nothing is listed as needed beforehand.
        world.Spawn(Elements.Sheet("Page", 0, Elements.Layer("Picture", new Painting(draw))));
    };

    /// <summary>
    /// Joins the interface's drawing to the pages' own: the interface calls Draw with a list and an
    /// area, and the page's function sees just a Painter.
    /// </summary>
    sealed class Painting(Action<Painter> draw) : Graphic
    {
        /// <summary>
        /// Kept for the life of the graphic and given a new list and height at each Draw, so a page
        /// must not hold on to its list between calls.
        /// </summary>
        readonly Painter painter = new();

        protected override void Draw(DrawList list, Rect area)
        {
            (painter.List, painter.Height) = (list, area.Height);
            // Moves the page's origin to the corner of the area. The translation stands on the
            // left, so with row vectors it applies before the transform already in force: with a
            // corner at (0, 100), the page's point (24, 60) becomes (24, 160) and then goes
            // through the earlier transform.
            list.Transform = Matrix3x2.CreateTranslation(area.Min) * list.Transform;
            // Comes last, since the function relies on the list, the height and the shifted origin
            // set above.
            draw(painter);
        }
    }
}

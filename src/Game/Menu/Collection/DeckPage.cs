/*
 * Puts together the scene of the card page and hands its parts to a VevovuPanel, which does the
 * work afterwards. Build calls a helper for each section, and the helpers store the labels, cards
 * and buttons they make in the panel they are given. Collection makes the sort manager, so it has
 * to run before Build adds that manager to the outer layer. Cards of the deck get their places
 * here, while those of the collection are only made.
 */
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The page of the cards: three decks, and below them all that can be found. Places count as on the design.</summary>
public static class DeckPage
{
    /// <summary>
    /// PlaceOf wraps its rows after this many columns, so a deck of 8 fills two rows of 4.
    /// </summary>
    public const int Columns = 4, Decks = 3, DeckSize = 8;

    public const string Nothing = "–";

    /// <summary>
    /// Kept free at the bottom by both the scroll area and the window of its mask; the two have to
    /// agree, or cards would show in the footer or be cut off above it.
    /// </summary>
    const float Footer = 208;

    /// <summary>Cards that are scrolled away vanish in the sky behind the top bar.</summary>
    static readonly ShapeLook haze = new(default)
    {
        Fill = new((0, Palette.Morning.At(0)), (0.84f, Palette.Morning.At(0.06f)), (1, Palette.Morning.At(0.07f).Fade(0))),
    };

    static readonly ShapeLook bed = new(Palette.Well.Fade(0.33f), 48) { Rim = Color.White.Fade(0.14f), RimWidth = 4 };

    static readonly ShapeLook rays = new("#FFFFFF3A", "#FFFFFF00", 0) { Focus = Vector2.Zero, Rays = 14 };

    /// <summary>Where a card of the deck or the collection lies, in rows that are some way apart.</summary>
    public static Vector2 PlaceOf(int index, float from, float step) => new(44 + 254 * (index % Columns), from + step * (index / Columns));

    /// <summary>What a card of the deck costs on the whole, in words; a dash for an empty deck.</summary>
    public static string AverageCost(IReadOnlyCollection<Card> deck) => deck.Count == 0 ? Nothing
        : Math.Round(deck.Average(static card => (decimal)card.manaCost), 1).ToString("0.0", Texts.Current.Culture);

    public static VevovuPanel Build()
    {
        var panel = new VevovuPanel { PanelName = "VevovuPanel" };
        // The arguments run from left to right, so the sort manager exists once this statement is
        // done. The order is also that of the layers: the deck comes after the collection and the
        // replace view, and the card menu comes last.
        panel.contentScrollRect = Scroll(Layer("Content", panel.collectionPanel = Collection(panel), Tools(panel),
            panel.replacePanel = Replacing(panel).Hidden(), Deck(panel), UICardMenu.Build()));
        panel.contentScrollRect.Content.Fits = Fit.None; // the page knows how long it is
        var window = Layer("Window").Stretch(new Margins(-1080, 0, -1080, Footer)); // light may leave the page at its sides
        // The mask takes its window from a separate box, which reaches 1080 beyond the page on
        // either side, instead of from the scroll area's own edges.
        panel.contentScrollRect.Self.Require<Mask>().Window = window.Box();
        // The haze comes after the scroll area so that it covers the cards passing under it, and
        // it catches no input, so what lies beneath can still be tapped.
        Layer("VevovuPanel", panel, panel.collectionSortManager, MainPanel.Upright(
            window, panel.contentScrollRect.Stretch(new Margins(0, 0, 0, Footer)),
            new Shape(haze) { CatchesInput = false }.Named("Haze").At(0, 0, 1080, 150)));
        return panel;
    }

    static SceneObject Tools(VevovuPanel panel)
    {
        // The tabs are labelled from 1 to the number of decks, and a choice goes straight to the
        // panel's ChangeDeckSlotTo.
        panel.topButtonsToggle = Tabs(panel.ChangeDeckSlotTo, [.. Enumerable.Range(1, Decks).Select(static deck => $"{deck}")]);
        panel.avarageDeckCostText = Label("", 50, Letters.Light);
        return Layer("Tools", panel.topButtonsToggle.At(24, 156, 376, 92),
            Plate(Looks.Dusk, Icon("shard", 76).Pin(new(0, 0.5f), 20, 0), panel.avarageDeckCostText.Pin(new(0, 0.5f), 108, 2),
                Label("Collection.Cost", 28, new("#D9CDFB")).Pin(new(0, 0.5f), 200, 0)).Named("Cost").At(424, 158, 632, 92));
    }

    static SceneObject Deck(VevovuPanel panel)
    {
        panel.deckCards = [.. Enumerable.Range(0, DeckSize).Select(_ => panel.MakeCard())];
        var deck = Layer("Deck", Plate(bed).At(18, 284, 1044, 770));
        // Card 5, for example, is in column 1 of row 1: x = 44 + 254 = 298 and y = 312 + 369 =
        // 681.
        for (var i = 0; i < DeckSize; i++) deck.With(At(panel.deckCards[i], PlaceOf(i, 312, 369)));
        return deck;
    }

    static SceneObject Collection(VevovuPanel panel)
    {
        // Made first because the sort manager requires its label on creation, and the button
        // further down needs the manager.
        var order = Label("", 34, Letters.Light);
        order.MinFontSize = 26;
        panel.collectionSortManager = new() { SortTypeText = order };
        panel.foundCardsText = Label("", 40, Letters.Outlined);
        panel.notFoundCardsDivider = Layer("ToFind",
            Heading("Collection.ToFind", Letters.Outlined).Pin(new(0, 1), 32, 0),
            Note("Collection.HowToFind", Letters.Light).Pin(new(0, 1), 32, -66));
        // One card object for each card in the game, found or not. They get no place here.
        panel.collectionCards = [.. CardsList.Instance.AllCardsList.AllCards.Select(_ => panel.MakeCard())];
        return Layer("Collection",
            Heading("Collection.Title", Letters.Outlined).Pin(new(0, 1), 32, -1066), panel.foundCardsText.Pin(new(0, 1), 330, -1072),
            Button(Looks.Sky, panel.collectionSortManager.SwitchNextSortType,
                Icon("sign_sort", 48).Pin(new(0, 0.5f), 28, 0), order.Stretch(new Margins(84, 0, 24, 0))).Named("Sort").At(712, 1058, 344, 88),
            panel.notFoundCardsDivider).With([.. panel.collectionCards]);
    }

    /// <summary>
    /// Rays and glow share one centre: -460 + 2000 / 2 and 190 + 700 / 2 are both 540, and 422 +
    /// 1000 and 1072 + 350 are both 1422. Move them together.
    /// </summary>
    static SceneObject Replacing(VevovuPanel panel) => Layer("Replace",
        Layer("Rays", new TurningRays(rays)).At(-460, 422, 2000, 2000), Glow(Color.White.Fade(0.5f)).At(190, 1072, 700, 700),
        Heading("Collection.Replace", Letters.Outlined).Pin(new(0.5f, 1), 0, -1084),
        Button("Common.Cancel", Looks.Pale, panel.CancelReplaceCard).Named("Cancel").At(740, 1340, 292, 112));

    public static UICard At(UICard card, Vector2 place) => card.At(place.X, place.Y, UICard.Size.X, UICard.Size.Y);
}

/*
 * Fills the profile popup and lets it take turns with the rename dialog. The constructor builds
 * both layers once, and only one of the two is active at a time. Each opening goes back to the
 * profile layer, subscribes to name changes, then copies the profile and the chosen deck into the
 * widgets that the fields hold. Closing ends the subscription. The layout is written in fixed
 * units on a 984 by 1540 paper, which is scaled as a whole.
 */
using Engine.Interface;
using GameCore.ProfileSystem;
using PopupSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Who the player is: his name, how far he has come, and the cards that he fights with.</summary>
public sealed class ProfilePanel : APopupPanel
{
    public const string Key = "ProfilePopup";

    const float NameWidth = 330;

    public static readonly Gradient Sky = new("#2F74F0", "#1C4FD0");

    static readonly Vector2 size = new(984, 1540);
    static readonly ShapeLook empty = Looks.Tint with { Rim = Palette.Line, RimWidth = 5, Dash = 32 };

    readonly Text usernameText = Label("", Letters.Battle, Letters.Light), favoriteCard = Label("", 32, Letters.Light),
        cardFoundText = Label("", 46), avgManaText = Label("", 50);
    readonly (Text Words, CountingNumber Number) CurrenttrophiesText = Counter(72, Letters.Light), HighesttrophiesText = Counter(50, Letters.Light),
        winsAmountText = Counter(46), threeStarWinCount = Counter(46);
    /// <summary>
    /// The tiles are made once, one for each place in a deck. SetDeck hides those that have no card
    /// and never adds or removes any.
    /// </summary>
    readonly List<CardTile> deckCards = [.. Enumerable.Range(0, DeckPage.DeckSize).Select(static _ => new CardTile())];
    readonly List<SceneObject?> playerNameChangeAlerts = [];
    readonly CardArt figure = new();
    readonly SceneObject profile;
    readonly ChangeUserName changeUsernameGo;

    ProfilePanel()
    {
        // The dialog gets CloseChangeUsername as its callback, which is its way back to the
        // profile layer.
        changeUsernameGo = new(CloseChangeUsername);
        profile = BuildProfile();
        // Both layers get the same scale. It acts on what is inside a layer and not on the layer's
        // own offset, so the 298 below is multiplied by hand.
        profile.LocalScale = changeUsernameGo.Self.LocalScale = new(Portraits.PageScale);
        // In the upper half: a keyboard covers the rest.
        Layer(Key, this, profile, changeUsernameGo.Self.Pin(new(0.5f), 0, 298 * Portraits.PageScale, 984, 932).Hidden());
    }

    public static SceneObject Build() => new ProfilePanel().Self;

    SceneObject BuildProfile()
    {
        (usernameText.Align, usernameText.MinFontSize) = (TextAlign.Left, 32);
        (favoriteCard.Align, favoriteCard.MinFontSize) = (TextAlign.Left, 24);
        var editButton = Button(Looks.Pale, OpenChangeUsername, Icon("sign_pencil", 48).Tinted(Palette.Ink))
            .With(MainPanel.Mark(out var mark)).Named("EditName");
        playerNameChangeAlerts.Add(mark);
        // Keeps the pencil 24 units behind the end of the name, which begins at 436. A name 200
        // wide puts it at 660; from 330 on it stays at 790, because the name gets no more room
        // than NameWidth.
        editButton.Follows(() => Math.Min(usernameText.Written.Size.X, NameWidth), width => editButton.At(460 + width, 52, 88, 88));

        return HeadedPaper(size, 412, new(Head(Sky)), new(236, 239), ClosePopup,
            figure.At(0, -92, 436, 540), usernameText.At(436, 40, NameWidth, 112), editButton, favoriteCard.At(436, 154, 500, 48),
            Plate(Looks.Dusk, Icon("trophy", 112).Pin(new(0, 0.5f), 16, 0), Counted(CurrenttrophiesText).Pin(new(0, 0.5f), 148, 0),
                Column(-6, Label("Profile.Best", 28, new("#CFC4F2")), Counted(HighesttrophiesText)).Pin(new(1, 0.5f), -28, 0)).At(436, 236, 516, 136),
            Fact("battle", "Profile.Wins", Counted(winsAmountText), 0), Fact("crown", "Profile.ThreeCrowns", Counted(threeStarWinCount), 1),
            Fact("cards", "Profile.Cards", cardFoundText.Self, 2),
            Heading("Profile.Deck").Pin(new(0, 1), 40, -620),
            Row(12, Icon("shard", 64), avgManaText, Label("Collection.Cost", 28, Letters.Soft)).Pin(new(1, 1), -40, -618),
            Deck(),
            Button(Looks.Sky.OnPaper(), ChangeDeck, Row(16, Icon("sign_cards", 52), Label("Profile.ChangeDeck", 40, Letters.Light)).Pin(new(0.5f)))
                .Named("ChangeDeck").At(32, 1374, 776, 128),
            IconButton("wallet_plain", Looks.Pale.OnPaper(), OpenWallet, 128).Named("Wallet").At(824, 1374, 128, 128));
    }

    /// <summary>
    /// The number is made with the label that it writes into. It starts at 0, so there is something
    /// to read before a profile has been loaded.
    /// </summary>
    static (Text, CountingNumber) Counter(float size, TextLook? look = null)
    {
        var words = Label("", size, look);
        return (words, new(words) { Value = 0 });
    }

    static SceneObject Counted((Text Words, CountingNumber Number) counter) => counter.Words.With(counter.Number).Self;

    /// <summary>
    /// Place counts from 0 to 2 and gives the left edges 32, 344 and 656. With a width of 296 that
    /// leaves gaps of 16, and the last plate ends at 952, as far from the right edge as the first
    /// is from the left.
    /// </summary>
    static SceneObject Fact(string icon, string name, SceneObject value, int place)
    {
        var words = Label(name, 28, Letters.Soft);
        (words.Align, words.MinFontSize) = (TextAlign.Left, 20);
        return Plate(Looks.Tint, Icon(icon, 100).Pin(new(0, 0.5f), 16, 0), words.At(126, 26, 160, 40), value.Pin(new(0, 1), 126, -66))
            .Named(name).At(32 + 312 * place, 440, 296, 144);
    }

    SceneObject Deck()
    {
        var deck = Layer("Deck");
        for (var i = 0; i < deckCards.Count; i++)
        {
            // The remainder is the column and the quotient the row: the tile whose index equals
            // DeckPage.Columns starts the second row, at (0, 327).
            var (x, y) = (254 * (i % DeckPage.Columns), 327 * (i / DeckPage.Columns));
            // The dashed plate lies under its tile at the same place, so it shows wherever SetDeck
            // has hidden the tile.
            deck.With(Plate(empty).At(x, y, CardTile.Size.X, CardTile.Size.Y), deckCards[i].At(x, y, CardTile.Size.X, CardTile.Size.Y));
        }
        // At 992 the grid is wider than the paper; the scale of 0.91 brings it down to about 903.
        deck.Pin(new(0.5f, 1), 0, -694, 992, 612);
        deck.LocalScale = new(0.91f);
        return deck;
    }

    // ---- Opening and closing ----

    public override void OnOpenPanel()
    {
        // The popup may have been left with the dialog open, so the profile layer is put back
        // first.
        CloseChangeUsername();
        SetNameAlerts(AlertController.GetPlayerNameAlertIconStatus());
        // Paired with the Remove in OnClosePanel. Without that, a closed panel would go on being
        // told of new names.
        ProfileManager.Instance.OnNameChanged.Add(OnNameChanged);
        LoadProfileData();
        // Without a card manager the deck counts as empty: each tile is hidden and there is no
        // favourite.
        SetDeck(UserCardManager.Instance?.GetChosenDeck() ?? []);
    }

    public override void OnClosePanel() => ProfileManager.Instance.OnNameChanged.Remove(OnNameChanged);

    public void LoadProfileData()
    {
        var player = ProfileManager.Instance;
        // Without a profile the widgets keep what they showed before. The deck does not depend on
        // this, because SetDeck is called separately.
        if (player.MyProfileInfo is not { } me) return;
        usernameText.Value = me.Name;
        (CurrenttrophiesText.Number.Value, HighesttrophiesText.Number.Value) = (me.CurrentTrophies, me.HighestTrophies);
        (winsAmountText.Number.Value, threeStarWinCount.Number.Value) = (player.TotalWinCount, player.ThreeStarWinCount);
        // Found cards out of those in the catalogue, such as 12/40; without a card manager the
        // first number is 0.
        cardFoundText.Value = $"{UserCardManager.Instance?.UnlockedCardsCount() ?? 0}/{CardsList.Instance.AllCardsList.AllCards.Count}";
    }

    /// <summary>The first card is the player's favourite.</summary>
    public void SetDeck(IReadOnlyList<Card> cards)
    {
        // Goes through the tiles and not the cards, so a short deck hides the tiles left over, and
        // cards beyond DeckSize get no tile.
        for (var i = 0; i < deckCards.Count; i++)
        {
            var tile = deckCards[i];
            tile.Self.Active = i < cards.Count;
            if (i >= cards.Count) continue;
            CardFaces.Show(tile, cards[i]);
            tile.Level.Value = $"{UserCardManager.Instance?.LevelOfCard(cards[i])}";
            tile.Self.PunchScale(0.1f, 0.5f, 2).RealTime();
        }
        avgManaText.Value = DeckPage.AverageCost(cards);
        // An empty deck gives null here, and the line below then names DeckPage.Nothing in place
        // of a card.
        figure.Card = cards.FirstOrDefault();
        favoriteCard.Localized = new("Profile.Favourite") { ["CARD"] = cards.Count > 0 ? CardFaces.NameOf(cards[0]) : DeckPage.Nothing };
    }

    void OnNameChanged()
    {
        usernameText.Value = ProfileManager.Instance.MyProfileInfo?.Name ?? "";
        // A new name settles the matter, so the mark goes out at once; the AlertController is
        // asked again at the next opening.
        SetNameAlerts(false);
    }

    void SetNameAlerts(bool isOn)
    {
        foreach (var mark in playerNameChangeAlerts) mark!.Active = isOn;
    }

    // ---- Ways ----

    public void OpenChangeUsername()
    {
        (profile.Active, changeUsernameGo.Self.Active) = (false, true);
        changeUsernameGo.ResetInputField();
        changeUsernameGo.Focus();
    }

    public void CloseChangeUsername()
    {
        changeUsernameGo.ResetInputField();
        (profile.Active, changeUsernameGo.Self.Active) = (true, false);
    }

    void ChangeDeck()
    {
        // The popup goes first, so that it does not lie over the cards page. Where no slide
        // controller exists, closing is all that happens.
        ClosePopup();
        if (UIFitAndSlideController.InstanceExists) UIFitAndSlideController.Instance.ForceButtonClicked(UIFitAndSlideController.Cards, isSlid: true);
    }

    static void OpenWallet() => WalletSceneController.Open(Key);
}

using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>What it looks like.</summary>
public sealed partial class SocialPopupPanel
{
    public static readonly string[] Needs =
    [
        .. new[] { "barbarian", "mrs_blaster", "mini_ufo" }.Select(static name => CardFaces.Large + name),
        .. Gifts.Needs,
    ];

    static readonly Gradient sky = new("#2F74F0", "#1C4FD0");

    readonly SceneObject friendPanel, inboxPanel, friendsEmptyText, friendsLoading, friendsTrouble, connectPanel, shopPanel, listPaper;
    readonly SceneObject contentAreaTransform = Column(16).Padded(new Margins(0, 16, 0, 28));
    readonly ScrollView friendsView;
    readonly Tabs tabs;

    SocialPopupPanel()
    {
        friendsView = Scroll(contentAreaTransform).At(32, 314, 920, 820);
        friendsLoading = LoadingRows(FriendUISegment.Height, 16).Hidden();
        friendsTrouble = Trouble(SetupSocialPopup);
        friendsEmptyText = Layer("Nobody",
            Glow("#D9C8FFC0").At(142, 330, 700, 700),
            Figure("mini_ufo", 232, 330, 520).With(new Bobbing()),
            Title("Social.Nobody").At(32, 930, 920, 88),
            Body("Social.NoTrophies", Letters.Soft).At(32, 1030, 920, 60)).Hidden();
        var linkGift = new LocalizedText("Social.LinkGift") { ["COUNT"] = GameTables.Current.NewPlayer.LinkedAccount.Gems };
        connectPanel = LowestRow("pictures/treasure/gems_1", "Social.LinkAccount", linkGift,
            Button(Looks.Pale.OnPaper(), OnLinkYourAccountButtonClicked,
                Row(12, Icon("sign_link", 44).Tinted(Palette.Ink), Label("Social.Link", 36)).Pin(new(0.5f)))
                .With(MainPanel.Mark(out var loginAlertIcon), new ConnectPanel { _loginAlertIcon = loginAlertIcon }).Named("LinkAccount"));
        shopPanel = LowestRow("pictures/treasure/chest_mega", "Social.VisitShop", new("Social.NewDeals"),
            Button("Menu.Shop", Looks.Pale.OnPaper(), ClickShopButton, 36).Named("ToShop"));
        friendPanel = Layer("FriendPanel", friendsView, friendsLoading, friendsTrouble, friendsEmptyText,
            Button(Looks.Sun.OnPaper(), null, Row(24, Icon("sign_user_plus", 76).Tinted(Palette.Ink), Label("Social.Invite", 56)).Pin(new(0.5f)))
                .Doing(ShareInviteLink).Named("Invite").At(32, 1142, 728, 168),
            Button(Looks.Pale.OnPaper(), null, Icon("sign_link", 84).Tinted(Palette.Ink)).Doing(OpenCopiedLink).Named("PasteLink").At(784, 1142, 168, 168),
            connectPanel, shopPanel);
        tabs = Tabs(tab => (friendPanel!.Active, inboxPanel!.Active) = (tab == 0, tab == 1), "Social.Friends", "Social.Inbox").At(32, 206, 920, 92);
        inboxPanel = Layer("InboxPanel", BuildInbox()).Hidden();

        listPaper = HeadedPaper(new(984, 1500), 252, new(Head(sky)), new(669, 176), ClosePopup,
            Title("Social.Friends", Letters.Light).Pin(new(0, 1), 40, -36),
            Figure("barbarian", 408, -92, 264), Figure("mrs_blaster", 606, -70, 256),
            tabs, friendPanel, inboxPanel);
        listPaper.LocalScale = new(Portraits.PageScale);
        FriendlyBattlePopup = BuildFriendlyBattle();
        Layer(Key, this, listPaper, inboxInfoArea, FriendlyBattlePopup);
    }

    public static SceneObject Build() => new SocialPopupPanel().Self;

    static SceneObject LowestRow(string picture, string title, LocalizedText note, ModifiedButton button)
    {
        var (words, more) = (Label(title, 40), Note(""));
        more.Localized = note;
        (words.Align, more.Align, words.MinFontSize, more.MinFontSize) = (TextAlign.Left, TextAlign.Left, 28, 26);
        return Plate(Looks.Tint, Picture(picture).At(28, -8, 132, 132), words.At(180, 20, 480, 52), more.At(180, 70, 480, 40),
            button.Pin(new(1, 0.5f), -20, 0, 236, 96)).At(32, 1334, 920, 128);
    }

    /// <summary>Pictures of cards are higher than wide.</summary>
    public static Image Figure(string card, float x, float y, float width) => Picture(CardFaces.Large + card).At(x, y, width, width * 1.24f);

    /// <summary>Rows that breathe until there is something to show.</summary>
    static SceneObject LoadingRows(float height, float gap) => Layer("Loading", new GlitchFadeInOut(),
        Plate(Looks.Tint).At(32, 330, 920, height), Plate(Looks.Tint).At(32, 330 + height + gap, 920, height),
        Plate(Looks.Tint).At(32, 330 + 2 * (height + gap), 920, height));

    /// <summary>The backend has not answered; it may by now.</summary>
    static SceneObject Trouble(Func<Task> again) => Layer("Trouble",
        Icon("sign_offline", 200).Tinted("#A48FD6").At(392, 480, 200, 200), Body("Refusal.NoAnswer", Letters.Soft).At(132, 710, 720, 60),
        Button("Social.TryAgain", Looks.Pale.OnPaper(), again).Named("TryAgain").At(292, 800, 400, 128)).Hidden();
}

using Engine.Interface;
using VelnorHttpService.Velnor.InventoryService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Letters, some with a gift. Each change is made by the backend first, and then the list is read anew.</summary>
public sealed partial class SocialPopupPanel
{
    /// <summary>The tab of the letters, for those who open the popup there.</summary>
    public const int Inbox = 1;

    const int MostLetters = 50;

    static readonly Gradient violet = new("#7F4FE6", "#5A30BC");

    readonly SceneObject inboxInfoArea = Layer("Letter").Hidden(), inboxContent = Column(20).Padded(new Margins(0, 16, 0, 28));
    readonly SceneObject loadingPanel = LoadingRows(SocialInboxItem.Height, 20).Hidden();
    SceneObject emptyErrorInbox = null!, inboxTrouble = null!, unreadMark = null!;
    Text unreadCount = null!;
    ModifiedButton claimButton = null!;
    InboxDto? inboxData;
    int inboxAsked, unread;

    SceneObject[] BuildInbox()
    {
        inboxTrouble = Trouble(SetupInboxService);
        emptyErrorInbox = Layer("NoLetters", Icon("letter_plain", 240).At(372, 520, 240, 240), Title("Letters.None").At(32, 790, 920, 88)).Hidden();
        unreadMark = Badge("", out unreadCount).Pin(new(1, 0.5f), -28, 2).Hidden();
        tabs.Group.Toggles[Inbox].Self.With(unreadMark);
        return [Scroll(inboxContent).At(32, 314, 920, 1150).Self, loadingPanel, inboxTrouble, emptyErrorInbox];
    }

    public async Task SetupInboxService()
    {
        var asked = ++inboxAsked;
        (loadingPanel.Active, inboxTrouble.Active) = (inboxContent.Children.Count == 0, false);
        emptyErrorInbox.Active = false;
        inboxData = null;
        PagedResultDto<InboxDto>? letters = null;
        var refusal = await Refusal.Of(async () => letters = await Ask.For<PagedResultDto<InboxDto>>((done, failed) =>
            InboxService.Instance!.GetAll(new() { maxResultCount = MostLetters, skipCount = 0 }, done, failed)));
        if (asked != inboxAsked || IsDestroyed) return;
        loadingPanel.Active = false;
        if (letters is not null) ShowLetters(letters.items);
        else if (inboxContent.Children.Count == 0) inboxTrouble.Active = true;
        else Notice.Show(refusal!, "sign_cross");
    }

    public void ShowLetters(IReadOnlyList<InboxDto> letters)
    {
        inboxContent.DestroyChildren();
        for (var i = 0; i < letters.Count; i++)
        {
            var letter = letters[i];
            inboxContent.With(new SocialInboxItem(letter, () => OnClickInboxItem(letter)));
        }
        emptyErrorInbox.Active = letters.Count == 0;
        CountUnread(letters.Count(static letter => letter.isRead != true));
    }

    void CountUnread(int count)
    {
        unread = Math.Max(0, count);
        unreadMark.Active = unread > 0;
        unreadCount.Value = $"{unread}";
    }

    // ---- A letter ----

    public void OnClickInboxItem(InboxDto letter)
    {
        inboxData = letter;
        if (letter.isRead == false)
        {
            InboxService.Instance!.ReadMessage(letter.id!, null, error => World.Logger.Info($"Inbox read message ERROR {error.Error?.Message}"));
            CountUnread(unread - 1);
        }
        ShowLetter(letter);
    }

    /// <summary>The other tab, or this one.</summary>
    public void GoTo(int tab) => tabs.Chosen = tab;

    public void ShowLetter(InboxDto letter)
    {
        var gift = letter.itemType is null ? null : SocialInboxItem.GiftIn(letter);
        var (title, text) = (Label("", 68), Body(""));
        (title.MinFontSize, text.VerticalAlign, text.MinFontSize) = (36, 1, 26);
        (title.Localized, text.Localized) = (new(letter.title ?? ""), new(letter.description ?? ""));
        var day = Note("").Follows(() => World.Time.UtcNow.ToLocalTime().Date, today => SocialInboxItem.DayOf(letter.createdDate, today));
        var delete = Button(Looks.Pale.OnPaper(), AskToDelete,
            Row(16, Icon("sign_trash", 48).Tinted(Palette.Ink), Label("Letters.Delete", 40)).Pin(new(0.5f))).Named("Delete");
        var height = gift is null ? 988 : 1396;
        var top = height - 1396; // all below the head moves up with it
        var paper = gift is null
            ? HeadedPaper(new(984, height), 252, new(Head(violet)), new(492, 126), OnClickCloseInboxArea,
                Icon("letter_plain", 320).With(new Bobbing { Height = 8 }).At(332, -60, 320, 320))
            : HeadedPaper(new(984, height), 660, new(Head(violet)), new(492, 410), OnClickCloseInboxArea,
                RewardArea(letter, gift));
        paper.With(title.At(32, 704 + top, 920, 92), day.At(32, 792 + top, 920, 40), text.At(64, 856 + top, 856, 130), delete.At(32, 1204 + top, 920, 128));
        if (gift is null)
        {
            paper.With(Button("Letters.Ok", Looks.Sun.OnPaper(), OnClickCloseInboxArea, 56).Named("Later").At(32, 1004 + top, 920, 168));
        }
        else
        {
            claimButton = Button("", Looks.Leaf.OnPaper(), ClaimRewardAsync, 56).Named("Claim").At(32, 1004, 920, 168);
            paper.With(claimButton);
            SetClaimed(letter.isClaim == true);
        }
        paper.LocalScale = new(Portraits.PageScale);
        inboxInfoArea.DestroyChildren();
        inboxInfoArea.With(new SceneObject("Shade").Stretch().With(new TouchArea()), paper);
        (listPaper.Active, inboxInfoArea.Active) = (false, true);
    }

    /// <summary>The gift bobs over the edge of the paper; what it is stands below it.</summary>
    static SceneObject RewardArea(InboxDto letter, RewardItem gift)
    {
        var name = Label("", 50);
        name.MinFontSize = 32;
        if (SocialInboxItem.ChestIn(letter) is { } chest) name.Key = $"Chest.{chest.name.ToLowerInvariant()}";
        else name.Value = $"×{Texts.Number(gift.Amount)}";
        var isLarge = gift.ItemType == ItemType.Chest;
        var picture = Gifts.Picture(gift, isLarge ? 560 : 440).With(new Bobbing { Height = 8, Seconds = 1.6f });
        var area = Layer("Reward", isLarge ? picture.At(212, -96, 560, 560) : picture.At(272, 20, 440, 440),
            Plate(new(Color.White, 32), name.Stretch(new Margins(24, 0))).At(292, 500, 400, 100));
        area.PunchScale(0.1f, 0.2f).RealTime();
        return area;
    }

    void SetClaimed(bool isClaimed)
    {
        claimButton.IsAvailable = !isClaimed;
        claimButton.Self.GetBelow<ButtonFace>()!.Words!.Key = isClaimed ? "Letters.Claimed" : "Letters.Claim";
    }

    /// <summary>The backend gives a gift once, however often it is asked.</summary>
    async Task ClaimRewardAsync()
    {
        if (inboxData is not { id: { } id } letter) return;
        var reply = await Ask.UntilAnswered(() => InboxService.Instance!.ClaimRewardAsync(id));
        if (reply.Refusal is { } reason) World.Logger.Info($"Inbox claim reward ERROR {reason}");
        var claim = reply.OrRefuse();
        letter.isClaim = true;
        if (!IsDestroyed && inboxData == letter) SetClaimed(true);
        await ChestReveal.Show(SocialInboxItem.ChestIn(letter), claim.rewardItems);
    }

    public void OnClickCloseInboxArea() => ResetInboxInfoArea();

    void ResetInboxInfoArea()
    {
        HideLetter();
        _ = SetupInboxService();
    }

    void HideLetter()
    {
        inboxData = null;
        (listPaper.Active, inboxInfoArea.Active) = (true, false);
        inboxInfoArea.DestroyChildren();
    }

    // ---- Away with it ----

    /// <summary>A small sheet over the letter, which warns of a gift that would go with it.</summary>
    void AskToDelete()
    {
        if (inboxData is not { } letter) return;
        SceneObject deleteWarningPopup = null!;
        var hasGift = letter is { itemType: not null, isClaim: not true };
        var paper = Plate(Looks.Paper, Heading("Letters.DeleteAsk").At(32, 60, 756, 64),
            Body(hasGift ? "Letters.DeleteGift" : "Letters.DeleteNote", Letters.Soft).At(60, 144, 700, 100),
            Button("Friend.Keep", Looks.Pale.OnPaper(), () => deleteWarningPopup.Destroy()).Named("Keep").At(40, 280, 360, 128),
            Button("Letters.Delete", Looks.Coral.OnPaper(), OnClickWarningPopupDelete).Named("DeleteLetter").At(420, 280, 360, 128)).Sized(820, 460);
        paper.LocalScale = new(Portraits.PageScale);
        deleteWarningPopup = Layer("DeleteWarning", new Shape(new(Palette.Dimming)), paper);
        inboxInfoArea.With(deleteWarningPopup);
    }

    async Task OnClickWarningPopupDelete()
    {
        if (inboxData is not { id: { } id }) return;
        (await Ask.UntilAnswered(() => InboxService.Instance!.DeleteMessageAsync(id))).OrRefuse();
        if (!IsDestroyed) ResetInboxInfoArea();
    }
}

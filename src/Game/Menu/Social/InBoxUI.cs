using Engine.Interface;
using PanelSystem;
using VelnorHttpService.Velnor.NotificationService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>The list of messages behind the side menu, which is there without a line as well.</summary>
public sealed class InBoxUI : AutoSingletonUIPanel<InBoxUI>
{
    static readonly Gradient violet = new("#7F4FE6", "#5A30BC");

    readonly SceneObject contentRect = Column(20).Padded(new Margins(0, 16, 0, 28)), noNewMessagesTextObject;
    readonly List<MessageItem> messageItems = [];
    readonly InBoxDetails detailsPanel = new();

    public InBoxUI()
    {
        (openAnimationType, closeAnimationType, destroyOnSceneReload) = (OpenAnimationType.FadeIn, CloseAnimationType.FadeOut, true);
        noNewMessagesTextObject = Layer("NoMessages", Icon("letter_plain", 240).At(372, 420, 240, 240), Title("Letters.None").At(32, 690, 920, 88)).Hidden();
        var paper = HeadedPaper(new(984, 1500), 252, new(Head(violet)), new(760, 126), ClosePanel,
            Title("SideMenu.Letters", Letters.Light).Pin(new(0, 1), 40, -76), Icon("letter", 300).At(610, -30, 300, 300),
            Scroll(contentRect).At(32, 268, 920, 1196), noNewMessagesTextObject);
        paper.LocalScale = new(Portraits.PageScale);
        var beside = new Button();
        beside.Clicked.Bind(ClosePanel);
        Layer("InBox", this, Layer("Shade", beside, new Shape(new(Palette.Dimming))), paper, detailsPanel);
    }

    protected override void OnStart() => SuddenClose(true);

    public override void OnOpenPanel()
    {
        ListMessages();
        if (HttpUtils.HasToken()) InBoxManager.Instance.FetchMessages();
    }

    public override void OnClosePanel()
    {
        detailsPanel.ClosePanel();
        if (InboxButtonAndNotificationManager.InstanceExists) InboxButtonAndNotificationManager.Instance.UpdateNotificationCount();
    }

    public void ListMessages()
    {
        if (!IsOpen) return;
        contentRect.DestroyChildren();
        messageItems.Clear();
        if (!InBoxManager.Instance.IsReady) return;
        foreach (var message in InBoxManager.Instance.Messages)
        {
            var item = new MessageItem(message, ShowMessage);
            messageItems.Add(item);
            contentRect.With(item);
        }
        noNewMessagesTextObject.Active = messageItems.Count == 0;
    }

    public void ShowMessage(Message message)
    {
        InBoxManager.Instance.ReadMessage(message);
        detailsPanel.UpdateDetails(message);
    }

    public static string GetImageOfMessageType(MessageType type) => type switch
    {
        MessageType.Reward => "gift_plain",
        MessageType.Tech => "hammer_plain",
        MessageType.Energy => "bolt_plain",
        _ => "horn_plain",
    };
}

/// <summary>A message in the list.</summary>
public sealed class MessageItem : Scenelet
{
    static readonly ShapeLook unread = new("#FFF6CF", "#FFE58F", 32);

    public MessageItem(Message message, Action<Message> open)
    {
        var background = new Shape(message.isRead ? Looks.Tint : unread);
        var button = new Button();
        button.Clicked.Bind(() =>
        {
            background.Look = Looks.Tint;
            open(message);
        });
        var (title, date) = (Label(message.title, 40), Note(""));
        date.Value = message.date;
        (title.Align, title.MinFontSize, date.Align) = (TextAlign.Left, 28, TextAlign.Left);
        Layer("Message", this, background, button, new UIObjectSoundSetter(),
            Icon(InBoxUI.GetImageOfMessageType(message.type), 100).At(38, 34, 100, 100),
            title.At(172, 36, 640, 56),
            date.At(172, 92, 640, 40),
            Icon("sign_right", 56).Tinted("#A48FD6").Pin(new(1, 0.5f), -48, 0, 56, 56)).Sized(920, SocialInboxItem.Height);
    }
}

/// <summary>A message, opened. What comes with it goes straight to what the player has.</summary>
public sealed class InBoxDetails : UIPanel
{
    readonly Text title = Heading(""), description = Body(""), from = Note(""), date = Note("");
    readonly ModifiedButton claimButton, deleteButton;
    Message? _currentMessage;

    public InBoxDetails()
    {
        (openAnimationType, closeAnimationType) = (OpenAnimationType.ScaleFadeIn75, CloseAnimationType.ScaleFadeOut75);
        title.MinFontSize = 32;
        claimButton = Button("Letters.Claim", Looks.Leaf.OnPaper(), ClaimMessage, 50).Named("ClaimMessage").At(40, 500, 740, 144);
        deleteButton = Button("Letters.Delete", Looks.Pale.OnPaper(), DeleteMessage, 50).Named("DeleteMessage").At(40, 500, 740, 144);
        var paper = Plate(Looks.Paper, title.At(40, 60, 740, 70), date.At(40, 134, 740, 40), description.At(50, 190, 720, 240), from.At(40, 440, 740, 40),
            claimButton, deleteButton, CloseButton(ClosePanel).Pin(new(1, 1), 28, 28, 104, 104)).Sized(820, 700);
        paper.LocalScale = new(Portraits.PageScale);
        Layer("Details", this, new Shape(new(Palette.Dimming)), paper);
    }

    protected override void OnStart() => SuddenClose(false);

    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }

    public void UpdateDetails(Message message)
    {
        _currentMessage = message;
        (title.Localized, description.Localized) = (new(message.title), new(message.description));
        (from.Value, date.Value) = (message.from, message.date);
        UpdateButton();
        OpenPanel();
    }

    void UpdateButton()
    {
        claimButton.Self.Active = _currentMessage is { isClaimed: false, reward.Count: > 0 };
        deleteButton.Self.Active = !claimButton.Self.Active;
    }

    async Task ClaimMessage()
    {
        await InBoxManager.Instance.ClaimMessage(_currentMessage!);
        UpdateButton();
    }

    void DeleteMessage()
    {
        InBoxManager.Instance.DeleteMessage(_currentMessage!);
        ClosePanel();
        InBoxUI.Instance.ListMessages();
    }
}

/// <summary>Says on the menu's letter how many are unread.</summary>
public sealed class InboxButtonAndNotificationManager : AutoSingleton<InboxButtonAndNotificationManager>
{
    public SceneObject[] notificationBubbles = [];
    public Text[] notificationCountTexts = [];

    protected override void OnStart()
    {
        UpdateNotificationCount();
        if (HttpUtils.HasToken()) InBoxManager.Instance.FetchMessages();
    }

    public void UpdateNotificationCount()
    {
        var count = InBoxManager.Instance.Unread;
        foreach (var bubble in notificationBubbles) bubble.Active = count > 0;
        foreach (var text in notificationCountTexts) text.Value = Write(count);
    }

    public static string Write(int count) => count > 99 ? "99+" : $"{count}";
}

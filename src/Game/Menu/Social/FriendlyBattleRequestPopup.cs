using Engine.Interface;
using PopupSystem;
using VelnorHttpService.Velnor.FriendService;
using VelnorHttpService.Velnor.FriendService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A friend wants a battle, now.</summary>
public sealed class FriendlyBattleRequestPopup : APopupPanel
{
    public const string Key = "FriendlyBattleRequestPopup";

    /// <summary>The backend answers for those who don't.</summary>
    const double LongestWait = 60;

    static readonly Gradient foe = new("#E2405A", "#B81F42");

    readonly Text OpponentName = Title("", Letters.Light), RequestStatusText = Label("", 50),
        wants = Title("FriendBattle.Wants"), note = Note("FriendBattle.Note");
    readonly ModifiedButton AcceptButton, DeclineButton;
    readonly PlayerFigure opponent = new();
    readonly SceneObject paper;
    int opening;

    FriendlyBattleRequestPopup()
    {
        (OpponentName.MinFontSize, wants.MinFontSize) = (40, 40);
        RequestStatusText.Wraps = true;
        DeclineButton = Button("FriendBattle.NotNow", Looks.Pale.OnPaper(), DeclineFriendlyBattle, 50).Named("Decline").At(32, 736, 320, 168);
        AcceptButton = Button(Looks.Sun.OnPaper(), null, Row(20, Icon("sign_battle", 80).Tinted(Palette.Ink), Label("Menu.Battle", 64)).Pin(new(0.5f)))
            .Sounding(SoundType.BattleButton).Doing(AcceptFriendlyBattle).Named("Accept").At(376, 736, 576, 168);
        paper = HeadedPaper(new(984, 1048), 500, new(Head(foe)), new(492, 290), null,
            opponent.At(206, -190, 560, 694),
            Plate(Looks.Foe, OpponentName.Stretch(new Margins(24, 0))).At(272, 412, 440, 128),
            wants.At(32, 580, 920, 92), DeclineButton, AcceptButton, note.At(32, 936, 920, 40), RequestStatusText.At(132, 620, 720, 200));
        paper.LocalScale = new(Portraits.PageScale);
        Layer(Key, this, paper);
    }

    public static SceneObject Build() => new FriendlyBattleRequestPopup().Self;

    /// <summary>The friend who asks.</summary>
    public long FriendId { get; private set; }

    public static async void ShowSample() => (await PopupManager.Show<FriendlyBattleRequestPopup>(Key))?.SetUpPopup("Okan", 7);

    public void SetUpPopup(string opponentName, long friendId)
    {
        (OpponentName.Value, FriendId) = (opponentName, friendId);
        opponent.Avatar = BackgroundDatabase.Instance.AvatarOf(friendId);
    }

    public override void OnOpenPanel()
    {
        var mine = ++opening;
        Arrange(isOver: false);
        AcceptButton.IsAvailable = DeclineButton.IsAvailable = true;
        paper.Box().AnchoredPosition = new(0, 120);
        paper.SlideTo(Axis.Y, 0, 0.3f, Ease.OutBack).RealTime();
        RealDelay(LongestWait, () =>
        {
            if (IsOpen && opening == mine) ClosePopup();
        });
    }

    public override void OnClosePanel() { }

    void Arrange(bool isOver)
    {
        wants.Self.Active = note.Self.Active = AcceptButton.Self.Active = DeclineButton.Self.Active = !isOver;
        RequestStatusText.Self.Active = isOver;
    }

    public async Task AcceptFriendlyBattle()
    {
        var mine = opening;
        if (await Answer(BattleRequestStatus.Accepted) is not { } request)
        {
            if (IsOpen && opening == mine) StartRoutine(RequestStatusTextShow());
            return;
        }
        SocialPopupPanel.Instance?.Withdraw();
        MatchmakingManager.FriendToken = request.friendlyBattleMatchToken ?? "";
        ClosePopup();
        MatchmakingManager.StartFriendlyBattle();
    }

    public async Task DeclineFriendlyBattle()
    {
        if (!AcceptButton.IsAvailable) return;
        if (await Answer(BattleRequestStatus.Rejected) is not null && SocialPopupPanel.Instance is not { IsWaitingForFriend: true })
            MatchmakingManager.FriendToken = "";
        ClosePopup();
    }

    /// <returns>None when the friend has thought better of it, or can't be reached.</returns>
    async Task<BattleRequestDto?> Answer(BattleRequestStatus status)
    {
        AcceptButton.IsAvailable = DeclineButton.IsAvailable = false;
        var reply = new TaskCompletionSource<BattleRequestDto?>();
        FriendService.Instance!.UpdateBattleRequestStatus(new() { friendId = FriendId, newStatus = status }, reply.SetResult, error =>
        {
            World.Logger.Info("Sender canceled this friendly battle");
            reply.SetResult(null);
        });
        return await reply.Task;
    }

    public IEnumerator<Wait> RequestStatusTextShow()
    {
        var mine = opening;
        RequestStatusText.Localized = new("FriendBattle.Gone") { ["NAME"] = OpponentName.Value };
        Arrange(isOver: true);
        yield return Wait.RealSeconds(3);
        if (IsOpen && opening == mine) ClosePopup();
    }
}

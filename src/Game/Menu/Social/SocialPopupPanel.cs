using Engine.Interface;
using PopupSystem;
using VelnorHttpService.Velnor.FriendService;
using VelnorHttpService.Velnor.FriendService.Dto;
using VlnLoginService;
using FriendRecord = VelnorHttpService.Velnor.FriendService.Dto.Friend;

namespace GameCore.UI;

/// <summary>Friends and letters, on two tabs.</summary>
public sealed partial class SocialPopupPanel : APopupPanel
{
    public const string Key = "SocialPopup";

    const double friendOnlineCheckTimeStep = 10;

    readonly List<FriendUISegment> _segments = [];
    string weblink = "";
    double friendOnlineCheckTimer;
    int listsAsked;

    /// <summary>The popup, once somebody has opened it.</summary>
    public static SocialPopupPanel? Instance => PopupManager.Instance?.GetPanelInstance(Key) as SocialPopupPanel;

    /// <summary>What was copied last, on the whole desktop.</summary>
    public static string Clipboard
    {
        get => Engine.Clipboard.Current.Text;
        set => Engine.Clipboard.Current.Text = value;
    }

    public int FriendCount { get; private set; }

    public override void OnOpenPanel()
    {
        CheckPanelActivity();
        tabs.Chosen = Vars is [int tab] ? tab : 0;
        if (!HttpUtils.HasToken()) return; // the gallery brings its own
        _ = SetupSocialPopup();
        _ = SetupInboxService();
    }

    public override void OnClosePanel()
    {
        (listsAsked, inboxAsked) = (listsAsked + 1, inboxAsked + 1); // an answer that still comes is of no use
        ClearFriends();
        HideLetter();
        if (!MatchmakingManager.IsFriendlyBattle) Withdraw(); // nobody would hear the answer
        inboxContent.DestroyChildren();
        if (HttpUtils.HasToken()) InBoxManager.Instance.FetchMessages(); // the menu counts those that are unread
        HideFriendlyBattle();
    }

    void ClearFriends()
    {
        _segments.Clear();
        contentAreaTransform.DestroyChildren();
    }

    // ---- The list ----

    public async Task SetupSocialPopup()
    {
        var asked = ++listsAsked;
        (friendsLoading.Active, friendsTrouble.Active) = (_segments.Count == 0, false);
        friendsEmptyText.Active = false;
        FriendDto? me = null;
        var refusal = await Refusal.Of(async () => me = await Ask.For<FriendDto>(FriendService.Instance!.GetAllFriends));
        if (asked != listsAsked || IsDestroyed) return;
        friendsLoading.Active = false;
        if (me is not null) ShowFriends(me.friends);
        else if (_segments.Count == 0) friendsTrouble.Active = true;
        else Notice.Show(refusal!, "sign_cross");
    }

    public void ShowFriends(IReadOnlyList<FriendRecord> friends)
    {
        ClearFriends();
        FriendCount = friends.Count;
        CheckFriendCount();
        World.Logger.Info($"Get All Friend Succesfully, Friend Count: {FriendCount}");
        foreach (var friend in friends)
        {
            var row = new FriendUISegment();
            row.SetFriend(BackgroundDatabase.Instance.AvatarOf(friend.userId)?.Avatar, null, friend.name ?? "",
                Texts.Number(friend.trophy), friend.userId);
            contentAreaTransform.With(row);
            row.Arrive(_segments.Count);
            _segments.Add(row);
        }
        friendsView.VerticalPosition = 1;
        if (FriendCount == 0) return;
        GetAllFriendsOnlineStatus(isFirst: true);
        ResumeTimeout();
    }

    public void CheckFriendCount() => friendsEmptyText.Active = FriendCount == 0;

    /// <param name="isFirst">Those who are there come first. Later on no row moves away under the finger.</param>
    public void GetAllFriendsOnlineStatus(bool isFirst = false)
    {
        friendOnlineCheckTimer = 0;
        if (!HttpUtils.HasToken()) return;
        FriendService.Instance!.GetFriendsOnlineStatus(friends =>
        {
            if (IsDestroyed) return;
            CheckAllFriendsOnlineStatus(friends);
            if (isFirst) SortByOnline();
        }, error => World.Logger.Info($"Who is there is not known: {error.Error?.Message}"));
    }

    public void CheckAllFriendsOnlineStatus(List<FriendOnlineStatus> friends)
    {
        foreach (var status in friends)
            foreach (var row in _segments)
                if (row.Friend.FriendId == status.userId) row.IsOnline = status.status == "online";
    }

    void SortByOnline()
    {
        var place = 0;
        foreach (var row in _segments.OrderBy(static row => row.IsOnline ? 0 : 1).ToList()) row.Self.SiblingIndex = place++;
    }

    protected override void OnUpdate()
    {
        if (!IsOpen) return;
        var passed = World.Time.RealDelta;
        if (FriendCount > 0)
        {
            friendOnlineCheckTimer += passed;
            if (friendOnlineCheckTimer >= friendOnlineCheckTimeStep) GetAllFriendsOnlineStatus();
            CountDown((float)passed);
        }
        CountWaiting((float)passed);
    }

    // ---- Invitations ----

    /// <summary>The link holds what makes others one's friends, so it is logged nowhere.</summary>
    async Task ShareInviteLink()
    {
        var invitation = await Ask.For<FriendTokenDto>(FriendService.Instance!.GetFriendToken);
        weblink = invitation.responseUrl ?? throw new Refusal(ErrorCode.Failed);
        CopyToClipboard(weblink);
        CopyMessageShowFade();
    }

    public static void CopyToClipboard(string content) => Clipboard = content;

    public static void CopyMessageShowFade() => Notice.Show("Social.Copied", height: 60);

    static async Task OpenCopiedLink()
    {
        if (!await DeepLinkManager.Open(Clipboard)) Notice.Show("Social.NoLink", "sign_link");
    }

    // ---- The lowest row ----

    public void CheckPanelActivity() => (shopPanel.Active, connectPanel.Active) = (!LoginManager.CanLink, LoginManager.CanLink);

    void OnLinkYourAccountButtonClicked() => WaysOn.ToSignIn(this);
    void ClickShopButton() => WaysOn.ToShop(this);
}

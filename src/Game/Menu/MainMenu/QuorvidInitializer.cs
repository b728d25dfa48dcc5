using System.Globalization;
using GameCore.Tutorial;
using PopupSystem;
using Quorvid;
using VelnorHttpService.Velnor.FriendService;
using VelnorHttpService.Velnor.FriendService.Dto;

namespace GameCore.UI;

/// <summary>
/// Stands in the menu: holds the line on which the backend calls the player, and by which others see that he is there.
/// </summary>
public sealed class QuorvidInitializer : Scenelet
{
    const double ShortestPause = 1, LongestPause = 30;

    double pause = ShortestPause;

    protected override void OnStart()
    {
        QV.OnMessage += ParseSocketMessage;
        QV.OnConnectionStatusChange += KeepUp;
        Connect();
    }

    protected override void OnDestroyed()
    {
        QV.OnMessage -= ParseSocketMessage;
        QV.OnConnectionStatusChange -= KeepUp;
    }

    /// <summary>
    /// Without the line friends can't reach the player. When a backend comes back, not all of its players come at once.
    /// </summary>
    void KeepUp(ConnectionStatus status)
    {
        if (status == ConnectionStatus.Connect) pause = ShortestPause;
        if (!QV.IsLost) return;
        RealDelay(pause * World.ShowRandom.Range(1f, 2f), static () =>
        {
            if (QV.IsLost) Connect();
        });
        pause = Math.Min(2 * pause, LongestPause);
    }

    protected override void OnPause(bool paused)
    {
        if (!paused) ReconnectQv();
    }

    /// <summary>After another player has signed in, or when the device has slept.</summary>
    public static void ReconnectQv()
    {
        QV.Disconnect();
        Connect();
    }

    static async void Connect()
    {
        if (!HttpUtils.HasToken()) return; // the gallery shows the menu without a player
        if (HttpUtils.IsTokenExpire()) await HttpService.RefreshTokenAsync();
        QV.SetAuthToken(HttpUtils.GetToken());
        QV.Connect();
    }

    static void ParseSocketMessage(QVMessageDto message)
    {
        if (message.type.Contains("SenderFriendlyBattleRequest", StringComparison.Ordinal)) HearAnswer(message.content);
        else if (message.type.Contains("ReceiverFriendlyBattleRequest", StringComparison.Ordinal)) _ = HearRequest(message.type);
        else if (message.type == "FriendAdded" && SocialPopupPanel.Instance is { IsOpen: true } list) _ = list.SetupSocialPopup();
    }

    static void HearAnswer(string answer)
    {
        if (answer == $"{(int)BattleRequestStatus.Accepted}")
        {
            Log.Info("Friendly Battle Request Accepted");
            SocialPopupPanel.GoToFriend();
        }
        else if (answer == $"{(int)BattleRequestStatus.Rejected}")
        {
            Log.Info("Friendly Battle Request Declined");
            var popup = SocialPopupPanel.Instance;
            popup?.StartRoutine(popup.CloseFriendlyBattlePopupWithMessage(SocialPopupPanel.FriendlyBattleRequestResult.Declined));
        }
    }

    /// <summary>The backend names the friend behind a "+". Whoever looks for a battle, or still learns to fight, isn't asked.</summary>
    static async Task HearRequest(string type)
    {
        if (PopupManager.Instance is not { } popups || popups.IsPopupActive(FriendlyBattleRequestPopup.Key)
            || MatchmakingManager.IsMatchmakingStarted || TutorialManager.IsTutorialActive
            || type.Split('+') is not [_, var id, ..] || !long.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out var sender)) return;
        FriendDto? me = null;
        await Refusal.Of(async () => me = await Ask.For<FriendDto>(FriendService.Instance!.GetAllFriends));
        if (me?.friends.Find(friend => friend.userId == sender) is not { name: { } name } || MatchmakingManager.IsMatchmakingStarted) return;
        if (await PopupManager.Show<FriendlyBattleRequestPopup>(FriendlyBattleRequestPopup.Key) is { } popup) popup.SetUpPopup(name, sender);
    }
}

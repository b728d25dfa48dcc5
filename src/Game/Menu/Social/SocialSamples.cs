using PopupSystem;
using VelnorHttpService.Velnor.FriendService.Dto;
using FriendRecord = VelnorHttpService.Velnor.FriendService.Dto.Friend;

namespace GameCore.UI;

/// <summary>Made-up friends and letters, for pictures where there is no backend.</summary>
public static class SocialSamples
{
    static readonly (string Name, int Trophies, long Id)[] people = [("Okan", 441, 1), ("Selin", 1086, 7), ("Bruno", 378, 11), ("Naomi", 212, 4), ("Deniz", 95, 16)];

    static async void Open(Action<SocialPopupPanel> fill)
    {
        if (await PopupManager.Show<SocialPopupPanel>(SocialPopupPanel.Key) is { } popup) fill(popup);
    }

    public static void ShowFriends() => Open(Fill);
    public static void ShowNobody() => Open(static popup => popup.ShowFriends([]));
    public static void ShowWaiting() => Open(static popup => popup.ShowWaiting("Okan"));

    /// <summary>Somebody has been asked a moment ago.</summary>
    public static void ShowResting() => Open(static popup =>
    {
        Fill(popup);
        popup.SetTimeOutFriendUISegments(48);
    });

    public static void ShowDeclined() => Open(static popup =>
    {
        popup.ShowWaiting("Okan");
        popup.SetFriendlyBattleRequestTextToDeclined();
    });

    static void Fill(SocialPopupPanel popup)
    {
        popup.ShowFriends([.. people.Select(static person => new FriendRecord { userId = person.Id, name = person.Name, trophy = person.Trophies })]);
        popup.CheckAllFriendsOnlineStatus([.. people.Take(2).Select(static person => new FriendOnlineStatus { userId = person.Id, status = "online" })]);
    }
}

using ChestSystem;
using PopupSystem;
using VelnorHttpService.Velnor.FriendService.Dto;
using VelnorHttpService.Velnor.InventoryService.Dto;
using VelnorHttpService.Velnor.NotificationService.Dto;
using FriendRecord = VelnorHttpService.Velnor.FriendService.Dto.Friend;

namespace GameCore.UI;

/// <summary>Made-up friends and letters, for pictures where there is no backend.</summary>
public static class SocialSamples
{
    static readonly (string Name, int Trophies, long Id)[] people =
        [("Okan", 441, 1), ("Selin", 1086, 7), ("Bruno", 378, 11), ("Naomi", 212, 4), ("Deniz", 95, 16)];

    static async void Open(Action<SocialPopupPanel> fill)
    {
        if (await PopupManager.Show<SocialPopupPanel>(SocialPopupPanel.Key) is { } popup) fill(popup);
    }

    public static void ShowFriends() => Open(Fill);
    public static void ShowNobody() => Open(static popup => popup.ShowFriends([]));
    public static void ShowWaiting() => Open(static popup => popup.ShowWaiting("Okan", 7));

    /// <summary>There is no backend to ask.</summary>
    public static void ShowOffline() => Open(static popup => _ = popup.SetupSocialPopup());

    /// <summary>Somebody has been asked a moment ago.</summary>
    public static void ShowResting() => Open(static popup =>
    {
        Fill(popup);
        popup.SetTimeOutFriendUISegments(48);
    });

    public static void ShowDeclined() => Open(static popup =>
    {
        popup.ShowWaiting("Okan", 7);
        popup.SetFriendlyBattleRequestTextToDeclined();
    });

    static InboxDto[] letters =>
    [
        Letter("Welcome to Brightfall!", 0, ItemType.Chest, 1), Letter("A gift for the weekend", 0, ItemType.Gem, 20),
        Letter("Wasps for everybody", 1, ItemType.Coin, 200, isClaimed: true), Letter("Sorry for the wait", 5, ItemType.Coin, 100, isClaimed: true),
        Letter("A new version is out", 7), Letter("The islands are open", 13),
    ];

    static InboxDto Letter(string title, int days, ItemType? type = null, int amount = 0, bool isClaimed = false) => new()
    {
        id = title, title = title, createdDate = World.Current.Time.UtcNow.AddDays(-days), itemType = type, amount = amount,
        itemId = type == ItemType.Chest ? ChestListManager.Instance.chests.Find(static chest => chest.name == "Super")?.id : null, isClaim = isClaimed,
        isRead = isClaimed || type is null, description = "The islands are glad to see you. Here is something for your first battles.",
    };

    public static void ShowLetters() => Open(static popup =>
    {
        popup.ShowLetters(letters);
        popup.GoTo(SocialPopupPanel.Inbox);
    });

    public static void ShowNoLetters() => Open(static popup =>
    {
        popup.ShowLetters([]);
        popup.GoTo(SocialPopupPanel.Inbox);
    });

    public static void ShowLetter() => Open(static popup => popup.ShowLetter(letters[0]));
    public static void ShowNews() => Open(static popup => popup.ShowLetter(letters[4]));

    /// <summary>The list behind the side menu.</summary>
    public static void ShowMessages(bool isOpen)
    {
        InBoxManager.Instance.Take([.. letters.Select(static letter => new Message
        {
            id = letter.id!, title = letter.title!, description = letter.description!,
            date = letter.createdDate.ToString("d", Texts.Current.Culture), from = "Brightfall",
            isRead = letter.isRead == true, isClaimed = letter.isClaim == true, reward = letter.itemType is null ? [] : [$"{letter.itemType}"],
            type = letter.itemType is null ? MessageType.Announcement : MessageType.Reward,
        })]);
        World.Current.Scheduler.After(0.3, () =>
        {
            InBoxUI.Instance.OpenPanel();
            if (isOpen) InBoxUI.Instance.ShowMessage(InBoxManager.Instance.Messages[0]);
        });
    }

    static void Fill(SocialPopupPanel popup)
    {
        popup.ShowLetters(letters);
        popup.ShowFriends([.. people.Select(static person => new FriendRecord { userId = person.Id, name = person.Name, trophy = person.Trophies })]);
        popup.CheckAllFriendsOnlineStatus([.. people.Take(2).Select(static person => new FriendOnlineStatus { userId = person.Id, status = "online" })]);
    }
}

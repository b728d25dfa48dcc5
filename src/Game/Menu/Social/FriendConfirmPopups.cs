using Engine.Interface;
using PopupSystem;
using VelnorHttpService.Velnor.FriendService;
using VelnorHttpService.Velnor.FriendService.Dto;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>Somebody's link was opened: it shows who he is before they become friends.</summary>
public sealed class AddFriendConfirmPopup : APopupPanel
{
    public const string Key = "AddFriendConfirmPopup";

    readonly FriendUISegment friend = new(isPreview: true);
    readonly Text question = Heading("");
    string friendToken = "";

    public static SceneObject Build()
    {
        var popup = new AddFriendConfirmPopup();
        popup.question.MinFontSize = 34;
        return Popup(popup, new(900, 700), popup.question, popup.friend, Body("Friend.AddNote", Letters.Soft), Row(
            Button("FriendBattle.NotNow", Looks.Pale.OnPaper(), popup.ClosePopup).Named("NotNow").Sized(360, 128),
            Button("Friend.AddYes", Looks.Sun.OnPaper(), popup.AddFriendConfirmOnClick).Named("AddFriend").Sized(360, 128)));
    }

    public static async void ShowSample() =>
        (await PopupManager.Show<AddFriendConfirmPopup>(Key))?.SetUpFriend("barbarian", "", "Okan", "441", "");

    public void SetUpFriend(string avatarID, string clanImageId, string name, string trophy, string token, long? friendId = null)
    {
        friend.SetFriend(avatarID, clanImageId, name, trophy, friendId);
        friendToken = token;
        question.Localized = new("Friend.Add") { ["NAME"] = name };
    }

    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }

    /// <summary>Who adds a friend twice has one friend.</summary>
    async Task AddFriendConfirmOnClick()
    {
        var added = await Ask.For<FriendDto2>((done, failed) => FriendService.Instance!.AddFriendWithToken(new() { token = friendToken }, done, failed));
        World.Logger.Info($"Succesfully added this user id: {added.userId}");
        Notice.Show("Friend.Added");
        ClosePopup();
        if (SocialPopupPanel.Instance is { IsOpen: true } list) _ = list.SetupSocialPopup();
    }
}

/// <summary>Asks before a friend is one no longer.</summary>
public sealed class DeleteFriendConfirmPopup : APopupPanel
{
    public const string Key = "FriendDeleteConfirmPopup";

    readonly FriendUISegment friend = new(isPreview: true);
    readonly Text question = Heading("");
    SceneObject? segmentToDelete;

    public static SceneObject Build()
    {
        var popup = new DeleteFriendConfirmPopup();
        popup.question.MinFontSize = 34;
        return Popup(popup, new(900, 700), popup.question, popup.friend, Body("Friend.RemoveNote", Letters.Soft), Row(
            Button("Friend.Keep", Looks.Pale.OnPaper(), popup.ClosePopup).Named("Keep").Sized(360, 128),
            Button("Friend.RemoveYes", Looks.Coral.OnPaper(), popup.DeleteFriendOnClick).Named("Remove").Sized(360, 128)));
    }

    public static async void ShowSample() =>
        (await PopupManager.Show<DeleteFriendConfirmPopup>(Key))?.SetUpFriend(
            new() { Avatar = BackgroundDatabase.Instance.AvatarOf(1)?.Avatar, Name = "Okan", Trophy = "441", FriendId = 1 }, null);

    public void SetUpFriend(Friend friend, SceneObject? segmentObject)
    {
        this.friend.SetFriend(friend.Avatar, friend.ClanImage, friend.Name, friend.Trophy, friend.FriendId);
        segmentToDelete = segmentObject;
        question.Localized = new("Friend.Remove") { ["NAME"] = friend.Name };
    }

    public override void OnOpenPanel() { }
    public override void OnClosePanel() { }

    async Task DeleteFriendOnClick()
    {
        if (friend.Friend.FriendId is not { } id) return;
        await Ask.For<FriendDto2>((done, failed) => FriendService.Instance!.DeleteFriend(new() { friendId = id }, done, failed));
        segmentToDelete.OrNone()?.Destroy();
        ClosePopup();
        if (SocialPopupPanel.Instance is { IsOpen: true } list) _ = list.SetupSocialPopup();
    }
}

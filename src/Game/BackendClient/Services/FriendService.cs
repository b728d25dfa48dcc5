/*
 * Sends the player's friend requests to the routes under FRIEND_URL: tokens, the friend list,
 * online status and battle requests. Each method forwards its input and callbacks and keeps
 * nothing. The base class is written with global:: because the plain name would find the
 * PersistentAutoSingleton in VelnorHttpService first.
 */
using VelnorHttpService.Velnor.FriendService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.FriendService;

/// <summary>Friends, invitations and battles between them.</summary>
public sealed class FriendService : global::PersistentAutoSingleton<FriendService>
{
    public void GetFriendToken(Action<FriendTokenDto>? result = null, OnError? err = null) =>
        this.Get(HttpUtils.FRIEND_URL + "getFriendToken", Nothing, result, err);

    public void GetAllFriends(Action<FriendDto>? result = null, OnError? err = null) =>
        this.Get(HttpUtils.FRIEND_URL + "getAllFriends", Nothing, result, err);

    public void AddFriendWithToken(
        AddFriendWithTokenDto input, Action<FriendDto2>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.FRIEND_URL + "addFriendWithToken", input, result, err);

    /// <summary>
    /// Takes the same input as AddFriendWithToken and gives the same type of reply, but through a
    /// route of its own.
    /// </summary>
    public void GetUserInformationByToken(
        AddFriendWithTokenDto input, Action<FriendDto2>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.FRIEND_URL + "getUserInformationByToken", input, result, err);

    public void DeleteFriend(DeleteFriendDto input, Action<FriendDto2>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.FRIEND_URL + "deleteFriend", input, result, err);

    public void SendBattleRequest(
        SendBattleRequestInput input, Action<BattleRequestDto>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.FRIEND_URL + "createBattleRequest", input, result, err);

    /// <summary>
    /// Follows SendBattleRequest: that one creates the request, this one changes its status. Both
    /// reply with a BattleRequestDto.
    /// </summary>
    public void UpdateBattleRequestStatus(
        UpdateBattleRequestInput input, Action<BattleRequestDto>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.FRIEND_URL + "updateBattleRequest", input, result, err);

    public void GetFriendsOnlineStatus(Action<List<FriendOnlineStatus>>? result = null, OnError? err = null) =>
        this.Get(HttpUtils.FRIEND_URL + "getFriendsOnlineStatus", Nothing, result, err);
}

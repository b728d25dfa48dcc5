/*
 * Lists the player's letters, marks them as read, deletes them and claims their gifts, through
 * routes under INBOX_URL. Reading, deleting and claiming each have a callback form and an Async
 * form with the same route and body. Nothing is cached, so a caller has to update its own list
 * from the reply.
 */
namespace VelnorHttpService;

/// <summary>Letters to the player, some with a gift.</summary>
public sealed class InboxService : PersistentAutoSingleton<InboxService>
{
    public void GetAll(
        PagedFilterRequestDto input, Action<PagedResultDto<InboxDto>>? result = null, OnError? err = null) =>
        this.Get(HttpUtils.INBOX_URL + "inbox/get", input, result, err);

    /// <summary>
    /// The body's property takes its name from the parameter, so renaming messageId here or in the
    /// methods below would change what is sent.
    /// </summary>
    public void ReadMessage(string messageId, Action<InboxDto>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.INBOX_URL + "inbox/readMessage", new { messageId }, result, err);

    public Task<HttpResultDto<InboxDto>> ReadMessageAsync(string messageId) =>
        HttpService.PostAsync<InboxDto>(HttpUtils.INBOX_URL + "inbox/readMessage", new { messageId });

    public void DeleteMessage(string messageId, Action<InboxDto>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.INBOX_URL + "inbox/messageDelete", new { messageId }, result, err);

    public Task<HttpResultDto<InboxDto>> DeleteMessageAsync(string messageId) =>
        HttpService.PostAsync<InboxDto>(HttpUtils.INBOX_URL + "inbox/messageDelete", new { messageId });

    public void ClaimReward(string messageId, Action<ClaimRewardOutputDto>? result = null, OnError? err = null) =>
        this.Post(HttpUtils.INBOX_URL + "inbox/getReward", new { messageId }, result, err);

    public Task<HttpResultDto<ClaimRewardOutputDto>> ClaimRewardAsync(string messageId) =>
        HttpService.PostAsync<ClaimRewardOutputDto>(HttpUtils.INBOX_URL + "inbox/getReward", new { messageId });

    /// <summary>Ends when one of the two has been called.</summary>
    public async Task GetAllProductsAsync(
        PagedFilterRequestDto input, Action<PagedResultDto<InboxDto>>? result = null, Action<HttpErrorDto>? err = null)
    {
        // The callbacks run inside this task, so an exception thrown by one reaches whoever awaits
        // it.
        var reply = await HttpService.GetAsync<PagedResultDto<InboxDto>>(HttpUtils.INBOX_URL + "inbox/get", input);
        if (reply.Error is { } error) err?.Invoke(error);
        else result?.Invoke(reply.Result!);
    }
}

/*
 * Asks the game backend to add all cards to the user, through one address, with either callbacks
 * or an awaitable task.
 */
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>Gives the player every card, where that is allowed.</summary>
public sealed class UnlockAllCardsService : global::PersistentAutoSingleton<UnlockAllCardsService>
{
    public void UnlockAllCards(Action<object>? result = null, OnError? err = null) =>
        this.Post(GameUrl("InventoryClient/AddAllCardsToUser"), Nothing, result, err);

    /// <summary>
    /// Goes to HttpService directly, so the caller awaits the whole HttpResultDto instead of
    /// passing callbacks.
    /// </summary>
    public Task<HttpResultDto<object>> UnlockAllCardsAsync() =>
        HttpService.PostAsync<object>(GameUrl("InventoryClient/AddAllCardsToUser"), Nothing);
}

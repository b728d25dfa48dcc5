/*
 * Fetches the whole list of cards from the game backend, through callbacks or as a task to await;
 * both forms name the same route, so change them together.
 */
using VelnorHttpService.Velnor.CardService.Dto;
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.CardService;

/// <summary>Every card there is.</summary>
public sealed class CardService : PersistentAutoSingleton<CardService>
{
    public void GetAllCards(Action<List<CardDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("CardClient/GetAllCards"), Nothing, result, err);

    public Task<HttpResultDto<List<CardDto>>> GetAllCardsAsync() =>
        HttpService.GetAsync<List<CardDto>>(GameUrl("CardClient/GetAllCards"), Nothing);
}

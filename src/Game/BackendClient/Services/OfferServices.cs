/*
 * Reads and claims the daily offer, and lists the limited offers active for the player. Both
 * services only forward to the game backend and keep nothing. OfferTemplateService writes global::
 * because the plain name would find VelnorHttpService's own PersistentAutoSingleton.
 */
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>Today's items in the shop.</summary>
public sealed class DailyOfferService : PersistentAutoSingleton<DailyOfferService>
{
    public void GetDailyOffer(Action<DailyOfferDto>? result = null, OnError? err = null) =>
        this.Get(GameUrl("DailyOfferClient/GetDailyOffer"), Nothing, result, err);

    public void ClaimDailyOffer(
        ClaimDailyOfferInput input, Action<DailyOfferDto>? result = null, OnError? err = null) =>
        this.Post(GameUrl("DailyOfferClient/ClaimOffer"), input, result, err);
}

/// <summary>Offers that run for a short while.</summary>
public sealed class OfferTemplateService : global::PersistentAutoSingleton<OfferTemplateService>
{
    public void GetActiveOffersForUser(Action<List<OfferTemplateDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("ActiveOfferForUser/GetActiveOffersForUser"), Nothing, result, err);
}

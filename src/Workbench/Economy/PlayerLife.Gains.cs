/*
 * Claims rewards, takes the day's deals and places orders, all by requests to the backend. Visit
 * calls TakeRewards first and again after the battles; in between come Shop, for players who pay,
 * and BuyDeals. Purses are read anew before each choice that depends on them, since the purchase
 * before has changed them. The only state kept here is the count of what was bought for money.
 * SpendGems takes turns with Grow, which uses up the coins that it buys.
 */
using GameData;
using VelnorHttpService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Economy;

/// <summary>What the player takes, and what he buys.</summary>
sealed partial class PlayerLife
{
    async Task TakeRewards()
    {
        // Read once for the whole method: what a claim changes in it counts from the next call on.
        var state = await player.State();
        // Goes by the highest score, not the present one, so a step once reached can still be
        // claimed after defeats. An IsObtain of null counts as not yet taken.
        foreach (var step in await player.Get<List<TrophyDto>>("TrophyClient/GetTrophies"))
            if (step.IsObtain != true && step.ReachPoint <= state.HighestScore) await player.Claim(step);
        var journey = await player.Get<List<KingsJourneyDto>>("ExperienceLevelPointClient/GetAllJourneyRewards");
        foreach (var level in journey)
            if (!level.IsTaken && level.ExperienceLevelPoint!.ExperienceLevel <= state.LevelPoint)
                await player.Post<ExperienceLevelPointDto>("ExperienceLevelPointClient/ClaimRewards",
                    new ClaimRewardsDto { ExpId = level.ExperienceLevelPoint.Id });
        // The backend's flag alone decides which points may be taken, the premium ones too; null
        // counts as no.
        var pass = await player.Get<VevovuPassDto>("VevovuPassClient/GetActivePassByType");
        foreach (var point in pass.FreePoints.Concat(pass.PremiumPoints).Where(point => point.CanBeObtain == true))
            await player.Post<VevovuPassDto>("VevovuPassClient/ObtainReward",
                new ObtainRewardInput { Id = pass.Id, CheckPointId = point.Id });
        var calendar = await player.Get<DailyRewardUserDto>("DailyRewardUser/GetRewardStreakStatus");
        if (!calendar.IsClaimed) await player.Post<ClaimRewardDto>("DailyRewardUser/ClaimReward");
        foreach (var letter in (await player.Get<PagedResultDto<InboxDto>>("inbox/get")).items)
            if (letter is { itemType: not null, isClaim: false })
                await player.Post<ClaimRewardOutputDto>("inbox/getReward", new InboxMessageInput { messageId = letter.id });
    }

    /// <summary>Of the day's deals: gifts, and cards that are new or in the deck, as far as coins and gems go.</summary>
    async Task BuyDeals()
    {
        var offer = await player.Get<DailyOfferDto>("DailyOfferClient/GetDailyOffer");
        var deck = (await player.State()).Decks.First(deck => deck.IsActive).CardIds;
        var cards = await Cards();
        // True when a card of the deck is below the highest level and has the copies for the next
        // one. It decides whether coins on offer are wanted.
        var isShort = cards.Exists(card => deck.Contains(card.CardId!) && card.Level < Levels.Highest && HasCopies(card));
        foreach (var item in offer.Items.Where(item => item is { IsClaim: false, IsLock: false }))
        {
            var (gems, coins) = await player.Purse();
            // Who buys everything wants each item. For the others, coins count only if isShort;
            // anything else must be in the deck, be new to the player or cost gems.
            var isWanted = spending == Spending.All || (item.ItemType == ItemType.Coin ? isShort
                : deck.Contains(item.ItemId!) || !cards.Exists(card => card.CardId == item.ItemId) || item.CurrencyType == ItemType.Gem);
            // Gems may go to the last one, but coins only up to half the purse: with 1000 coins, a
            // price of 500 passes and 501 doesn't.
            var isCheap = item.CurrencyType == ItemType.Gem ? item.Price <= gems : item.Price * 2 <= coins;
            // The "and" binds first, so what costs nothing is taken whether it is wanted or not.
            if (item.Price == 0 || isWanted && isCheap)
                await player.Post<DailyOfferDto>("DailyOfferClient/ClaimOffer",
                    new ClaimDailyOfferInput { Id = offer.Id, ItemId = item.Id });
        }
    }

    /// <summary>
    /// Counted by product name for the whole life and not reset by day, so a limit isn't filled
    /// anew each morning.
    /// </summary>
    readonly Dictionary<string, int> bought = [];

    /// <summary>Buys the pass, or everything that is sold for money: as often as one may, or once.</summary>
    async Task Shop()
    {
        // A Limit of 0 still allows one purchase, and 3 allows three in all. A failed order ends
        // the loop for that product without being counted, so the next visit tries again.
        foreach (var product in Tables.Products.Where(product => product.Currency == ItemType.Iap
            && (product.IsPass || spending == Spending.All)))
            while (bought.GetValueOrDefault(product.Name) < Math.Max(1, product.Limit) && await Buy(product))
                bought[product.Name] = bought.GetValueOrDefault(product.Name) + 1;
        if (spending == Spending.All) await SpendGems();
    }

    /// <summary>Coins for what could rise, and then chests for more of it.</summary>
    async Task SpendGems()
    {
        while (true)
        {
            // Comes first in each round, so that the sum below holds only what the present coins
            // couldn't pay for.
            await Grow();
            var (gems, coins) = await player.Purse();
            var wanted = (await Cards()).Where(card => card.Level < Levels.Highest && HasCopies(card)).Sum(card => Price(card).CoinCount);
            // While coins are lacking, only products whose first gift has coins come into
            // question, otherwise those with a chest. False sorts before true, so packs that don't
            // overshoot the gap come first, the dearest leading: with 5000 wanted and 3000 in the
            // purse, a pack of 1000 goes before one of 10000.
            var product = Tables.Products.Where(product => product.Currency == ItemType.Gem && product.Price <= gems
                && (wanted > coins ? product.Gives[0].Coins > 0 : product.Gives[0].Chest is not null))
                .OrderBy(product => product.Gives[0].Coins > wanted - coins).ThenByDescending(product => product.Price).FirstOrDefault();
            if (product is null || !await Buy(product)) return;
        }
    }

    async Task<bool> Buy(ProductRow product)
    {
        var input = new VerifyOrderInput { ProductId = product.Id.ToString(), OrderId = Guid.NewGuid() };
        // Only the payment is guarded. What is sold for money needs its receipt before the order
        // can be verified, while gem products skip this step; an exception from VerifyOrder goes
        // on to the caller.
        try
        {
            if (product.Currency == ItemType.Iap)
                input.Receipt = (await player.Post<PayOutput>("PaymentClient/Pay", new PayInput { ProductId = input.ProductId })).Receipt;
        }
        catch (InvalidOperationException)
        {
            return false; // it isn't offered yet
        }
        return (await player.Post<OrderDto>("OrderClient/VerifyOrder", input)).IsSuccess;
    }
}

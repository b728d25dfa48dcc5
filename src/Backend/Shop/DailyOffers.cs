using System.Globalization;

namespace Backend.Shop;

/// <summary>Six things for a day, others for each player. Each can be bought once.</summary>
static class DailyOffers
{
    public static void Map(IEndpointRouteBuilder players)
    {
        var offers = players.MapGroup("api/services/app/DailyOfferClient");
        offers.MapGet("GetDailyOffer", async (PlayerId me, BackendDb db, GameTables tables, Deeds deeds) =>
            await Describe(await db.Player(me), tables, deeds));
        offers.MapPost("ClaimOffer", async (
            PlayerId me, ClaimDailyOfferInput input, BackendDb db, GameTables tables, Deeds deeds) =>
        {
            var player = await db.Player(me);
            var offer = await Describe(player, tables, deeds);
            var index = offer.Items.FindIndex(item => item.Id == input.ItemId);
            if (index < 0 || offer.Id != input.Id) throw new Refusal(ErrorCode.Unknown);
            if (offer.Items[index].IsLock == true) throw new Refusal(ErrorCode.NotReached);
            if (offer.Items[index].IsClaim == true) return offer; // the first answer got lost
            var deed = await deeds.Begin(player, Deed(deeds.Now, index));
            deed.Pay(offer.Items[index].CurrencyType, offer.Items[index].Price);
            var arena = tables.ArenaAt(player.HighestTrophies).Type;
            await deed.Add([tables.Item(tables.DailyOffer[index].Reward, Place(player, deeds.Now, index), arena)]);
            offer.Items[index].IsClaim = true;
            return offer;
        });
    }

    static string Day(DateTime now) => now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
    static string Deed(DateTime now, int index) => $"offer/{Day(now)}/{index + 1}";
    static string Place(Player player, DateTime now, int index) => $"{Deed(now, index)}/{player.Id}";

    static async Task<DailyOfferDto> Describe(Player player, GameTables tables, Deeds deeds)
    {
        var now = deeds.Now;
        var taken = await deeds.Done(player.Id, $"offer/{Day(now)}/");
        var arena = tables.ArenaAt(player.HighestTrophies).Type;
        return new()
        {
            Id = Ids.Of($"offer/{Day(now)}").ToString(),
            Name = "Daily offer",
            PublishDate = now.Date,
            EndDate = now.Date.AddDays(1),
            Items = [.. tables.DailyOffer.Select((row, index) =>
            {
                var item = tables.Travelling(tables.Item(row.Reward, Place(player, now, index), arena));
                return new DailyOfferItem
                {
                    // The card is part of it: when a new arena brings another card, nobody buys it unseen.
                    Id = Ids.Of($"{Place(player, now, index)}/{item.ItemId}").ToString(),
                    ItemType = item.ItemType,
                    ItemId = item.ItemId,
                    Amount = item.Amount,
                    IsClaim = taken.Contains(Deed(now, index)),
                    IsLock = player.Level < row.Level,
                    Level = row.Level,
                    CurrencyType = row.Currency,
                    Price = row.Price,
                };
            })],
        };
    }
}

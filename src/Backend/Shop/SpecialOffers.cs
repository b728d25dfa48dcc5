namespace Backend.Shop;

/// <summary>Offers that a player gets for some hours, after certain matches.</summary>
static class SpecialOffers
{
    public static void Map(IEndpointRouteBuilder players) =>
        players.MapGet("api/services/app/ActiveOfferForUser/GetActiveOffersForUser", async (
            PlayerId me, BackendDb db, GameTables tables, BackendSettings settings, TimeProvider time) =>
        {
            var now = time.GetUtcNow().UtcDateTime;
            var offers = await db.SpecialOffers.AsNoTracking()
                .Where(offer => offer.PlayerId == me.Value && offer.EndsAt > now).ToListAsync();
            var sold = tables.ForSale(settings).ToLookup(product => product.Offer);
            return offers.Where(offer => sold.Contains(offer.Name)).Select(offer => new OfferTemplateDto
            {
                Name = offer.Name,
                CreationTime = offer.BeganAt,
                ActivePeriod = offer.EndsAt,
                Products = [.. sold[offer.Name].Select(product => product.ToDto(tables))],
            });
        });

    /// <summary>Looks after a match whether the player has earned an offer.</summary>
    public static async Task Consider(Player player, BackendDb db, GameTables tables, Deeds deeds)
    {
        var due = tables.Boosters.Where(booster => booster.Match == player.MatchesPlayed).ToList();
        if (due.Count == 0) return;
        var bought = (await deeds.Done(player.Id, "bought/")).Select(deed => deed.Split('/')[1]).ToHashSet();
        if (due.FirstOrDefault(booster => booster.With.All(bought.Contains)
            && !booster.Without.Any(bought.Contains)) is not { } offer)
            return;
        if (await db.SpecialOffers.FindAsync(player.Id, offer.Name) is not null) return;
        db.SpecialOffers.Add(new()
        {
            PlayerId = player.Id,
            Name = offer.Name,
            BeganAt = deeds.Now,
            EndsAt = deeds.Now.AddHours(offer.Hours),
        });
    }
}

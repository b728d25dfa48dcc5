namespace Backend.Players;

/// <summary>Decks of eight, of which one is played.</summary>
static class Decks
{
    public const int Count = 3;
    public const int Cards = 8;

    public static void Map(IEndpointRouteBuilder players)
    {
        var own = players.MapGroup("api/services/app/UserGameStateClient");
        own.MapPost("SetActiveDeck", async (PlayerId me, SetActiveDeckInput input, BackendDb db, GameState states) =>
        {
            var player = await db.Player(me);
            player.ActiveDeck = Check(player, input.DeckId);
            return await states.Of(player);
        });
        own.MapPost("UpdateDeckCards", async (
            PlayerId me, UpdateDeckCardsInput input, BackendDb db, GameTables tables, GameState states) =>
        {
            var player = await db.Player(me);
            var index = Check(player, input.DeckId) - 1;
            var cards = input.CardIds ?? [];
            if (cards.Count != Cards || cards.Distinct().Count() != Cards) throw new Refusal(ErrorCode.BadDeck);
            if (await db.Cards.CountAsync(card => card.PlayerId == me.Value && cards.Contains(card.CardId)) != Cards
                || cards.Any(card => tables.CardById(card) is not { IsCollectible: true }))
                throw new Refusal(ErrorCode.NotOwned);
            player.Decks = [.. player.Decks.Select((deck, at) => at == index ? deck with { Cards = cards } : deck)];
            return await states.Of(player);
        });
        own.MapPost("RegenerateMatchToken", async (PlayerId me, BackendDb db, GameState states) =>
        {
            var player = await db.Player(me);
            player.MatchToken = Tokens.New();
            return await states.Of(player);
        });
    }

    static int Check(Player player, int deck) =>
        deck >= 1 && deck <= player.Decks.Count ? deck : throw new Refusal(ErrorCode.Unknown);
}

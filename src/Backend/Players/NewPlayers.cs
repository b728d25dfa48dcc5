using System.Globalization;
using VelnorHttpService.Velnor.InventoryService;

namespace Backend.Players;

/// <summary>Gives new players their name, their first cards and some coins.</summary>
sealed class NewPlayers(BackendDb db, GameTables tables, Deeds deeds, BackendSettings settings)
{
    public async Task<Player> Create(string? country)
    {
        var rules = tables.NewPlayer;
        var cards = rules.Deck.Select(name => tables.Card(name)!.Id).ToList();
        var name = await FreeName();
        var player = new Player
        {
            Name = name,
            NameKey = Names.Key(name),
            CreatedAt = deeds.Now,
            Country = country is { Length: <= 8 } ? country : null,
            BotSkill = tables.Match.BotSkill,
            MatchToken = Tokens.New(),
            FriendToken = Tokens.New(),
            Decks = [.. Enumerable.Range(1, Decks.Count).Select(deck => new Deck($"Deck {deck}", cards))],
        };
        db.Players.Add(player);
        await db.SaveChangesAsync();

        var start = await deeds.Begin(player, "start");
        await start.Give(new Reward { Coins = rules.Coins }, new Reward { Gems = rules.Gems });
        await start.Add([.. cards.Select(static card => new ObtainableItem { Type = ItemType.Card, ItemId = Guid.Parse(card), Amount = 1 })]);
        if (settings is { IsDevelopment: true, StartTrophies: { } trophies })
        {
            start.AddTrophies(trophies);
            player.Tutorial = Tutorial.Over;
        }
        db.Letters.Add(new()
        {
            Id = Guid.NewGuid(),
            PlayerId = player.Id,
            Title = rules.Welcome.Title,
            Text = rules.Welcome.Text,
            Reward = rules.Welcome.Reward,
            CreatedAt = deeds.Now,
        });
        return player;
    }

    async Task<string> FreeName()
    {
        while (true)
        {
            var first = tables.FirstNames[Random.Shared.Next(tables.FirstNames.Count)];
            var name = first + Random.Shared.Next(100, 100_000).ToString(CultureInfo.InvariantCulture);
            var key = Names.Key(name);
            if (!await db.Players.AnyAsync(player => player.NameKey == key)) return name;
        }
    }
}

using Backend.Storage;
using Microsoft.EntityFrameworkCore;
using Microsoft.Extensions.DependencyInjection;

namespace Workbench.Economy;

/// <summary>Sees whether the ledger explains what a player has.</summary>
static class Books
{
    public static async Task<string> Check(BackendHost host, BackendClient client)
    {
        await using var scope = host.App.Services.CreateAsyncScope();
        var db = scope.ServiceProvider.GetRequiredService<BackendDb>();
        var player = await db.Players.SingleAsync(player => player.Id == client.Id);
        var cards = await db.Cards.Where(card => card.PlayerId == client.Id).ToListAsync();
        var lines = await db.Ledger.Where(line => line.PlayerId == client.Id).ToListAsync();
        var sums = lines.GroupBy(line => line.Item)
            .ToDictionary(item => item.Key, item => item.Sum(line => line.Change));
        var wrong = new Dictionary<string, long>
        {
            ["coin"] = player.Coins, ["gem"] = player.Gems, ["trophy"] = player.Trophies,
            ["experience"] = player.Experience,
        }
            .Concat(cards.Select(card => KeyValuePair.Create(card.CardId, card.Spare + 1)))
            .Where(item => sums.GetValueOrDefault(item.Key) != item.Value).ToList();
        return wrong.Count == 0
            ? $"The ledger adds up: {lines.Count} lines explain {cards.Count + 4} balances."
            : throw new InvalidOperationException(
                "The ledger does not add up: " + string.Join(", ",
                wrong.Select(item => $"{item.Key} {item.Value} is {sums.GetValueOrDefault(item.Key)}")));
    }
}

using Backend.Storage;
using GameCore.ProfileSystem;
using GameData;
using Microsoft.EntityFrameworkCore;
using VelnorHttpService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Play;

/// <summary>What the backend has written down about the player, and whether the screens tell the same.</summary>
sealed class Books(PlayedGame game)
{
    T Open<T>(Func<BackendDb, long, T> use)
    {
        var (me, folder) = game.World.Run(static () => (ProfileManager.Instance.UserGameStateDto!.UserId, LocalBackend.Current.Folder!));
        var file = $"Data Source={Path.Combine(folder, "backend.db")};Pooling=False";
        using var db = new BackendDb(new DbContextOptionsBuilder<BackendDb>().UseSqlite(file).Options);
        return use(db, me);
    }

    /// <summary>How many things in a folder of deeds have happened, such as "road/".</summary>
    public int Deeds(string folder) => Open((db, me) =>
        db.Ledger.Where(line => line.PlayerId == me && line.Deed.StartsWith(folder)).Select(static line => line.Deed).Distinct().Count());

    /// <summary>All that the lines of each item add up to.</summary>
    Dictionary<string, long> Sums() => Open(static (db, me) => db.Ledger.Where(line => line.PlayerId == me)
        .GroupBy(static line => line.Item)
        .Select(static lines => new { lines.Key, Sum = lines.Sum(static line => line.Change) })
        .ToDictionary(static sum => sum.Key, static sum => sum.Sum));

    /// <summary>Waits until purses and collection say what the ledger says. Tells how many coins and gems it is.</summary>
    public string Compare(string moment)
    {
        var told = Sums();
        var (coins, gems) = (told.GetValueOrDefault("coin"), told.GetValueOrDefault("gem"));
        game.Person.WaitFor($"{coins} coins and {gems} gems on the screen after {moment}",
            () => (Seen(ItemType.Coin), Seen(ItemType.Gem)) == (coins, gems), 20);
        foreach (var card in game.World.Run(static () => AllCardsList.Instance!.AllCards.ToList()))
        {
            // The ledger counts the first copy, too.
            var copies = told.GetValueOrDefault(card.backendID);
            game.Person.WaitFor($"{copies} copies of {card.Name} on the screen after {moment}",
                () => InventoryManager.Instance!.GetCardCount(card.Name) + 1L == copies, 20);
        }
        return $"{coins} coins and {gems} gems";

        static long Seen(ItemType type) => InventoryManager.Instance!.GetItemCount(type);
    }

    // ---- What takes players weeks ----

    /// <summary>Gives what battles bring, with lines of its own, so that the books stay right.</summary>
    public void PlayForWeeks(int trophies, long experience, int level, int crowns) => Open((db, me) =>
    {
        var player = db.Players.Find(me)!;
        player.Trophies = player.HighestTrophies += trophies;
        (player.Experience, player.Level, player.Crowns) = (player.Experience + experience, level, player.Crowns + crowns);
        (string, long)[] changes = [("trophy", trophies), ("experience", experience), ($"crown/{DateTime.UtcNow:yyyy-MM}", crowns)];
        foreach (var (item, change) in changes)
            db.Ledger.Add(new() { PlayerId = me, Deed = "granted/weeks", Item = item, Change = change, Balance = change, At = DateTime.UtcNow });
        return db.SaveChanges();
    });

    public void SendLetter(Reward gift) => Open((db, me) =>
    {
        db.Letters.Add(new() { Id = Guid.NewGuid(), PlayerId = me, Title = "A gift", Text = "For you.", Reward = gift, CreatedAt = DateTime.UtcNow });
        return db.SaveChanges();
    });

    public void SleepOneNight() => Open(static (db, me) =>
    {
        var player = db.Players.Find(me)!;
        player.LastDayTakenAt = player.LastDayTakenAt?.AddDays(-1);
        return db.SaveChanges();
    });
}

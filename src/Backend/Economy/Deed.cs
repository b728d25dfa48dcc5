using Microsoft.EntityFrameworkCore.ChangeTracking;
using VelnorHttpService.Velnor.InventoryService;

namespace Backend.Economy;

/// <summary>
/// Something that happens to a player once, with all that it gives and takes. Each change stands in the ledger, where a
/// second deed of the same name has no place.
/// </summary>
sealed class Deed(Player player, string name, BackendDb db, GameTables tables, DateTime now)
{
    readonly Dictionary<string, LedgerLine> lines = [];

    ArenaType Arena => tables.ArenaAt(player.HighestTrophies).Type;

    public void Pay(ItemType currency, long price)
    {
        if (price == 0) return;
        if (currency == ItemType.Gem)
        {
            if (player.Gems < price) throw new Refusal(ErrorCode.NotEnoughGems);
            Note("gem", -price, player.Gems -= price);
        }
        else
        {
            if (player.Coins < price) throw new Refusal(ErrorCode.NotEnoughCoins);
            Note("coin", -price, player.Coins -= price);
        }
    }

    public void AddExperience(long points)
    {
        Note("experience", points, player.Experience += points);
        player.Level = tables.Levels.At(player.Experience);
    }

    /// <summary>Adds trophies or takes some, but none that are not there. Tells how many it were.</summary>
    public long AddTrophies(long count)
    {
        var change = Math.Max(count, -player.Trophies);
        Note("trophy", change, player.Trophies += change);
        player.HighestTrophies = Math.Max(player.HighestTrophies, player.Trophies);
        return change;
    }

    public void AddCrowns(int count)
    {
        player.Crowns += count;
        Note(SeasonPass.Crowns(now), count, player.Crowns);
    }

    /// <summary>Notes something that has no balance of its own, such as a pass.</summary>
    public void Mark(string item) => Note(item, 1, 1);

    /// <summary>Takes back what was noted, and notes something else instead.</summary>
    public void Exchange(string old, string item)
    {
        Note(old, -1, 0);
        Mark(item);
    }

    public async Task<OwnedCard> AddCards(string cardId, long copies)
    {
        var owned = await Read([cardId]);
        return Receive(owned, cardId, copies);
    }

    public async Task Add(IReadOnlyCollection<ObtainableItem> items)
    {
        var owned = await Read([.. items.Where(static item => item.ItemId is not null).Select(static item => item.ItemId!.Value.ToString())]);
        foreach (var item in items)
        {
            if (item.Type == ItemType.Coin) Note("coin", item.Amount, player.Coins += item.Amount);
            else if (item.Type == ItemType.Gem) Note("gem", item.Amount, player.Gems += item.Amount);
            else Receive(owned, item.ItemId!.Value.ToString(), item.Amount);
        }
    }

    /// <summary>What the player has of some cards, with one question for all of them.</summary>
    async Task<LocalView<OwnedCard>?> Read(List<string> cards)
    {
        if (cards.Count == 0) return null;
        await db.Cards.Where(card => card.PlayerId == player.Id && cards.Contains(card.CardId)).LoadAsync();
        return db.Cards.Local;
    }

    OwnedCard Receive(LocalView<OwnedCard>? owned, string cardId, long copies)
    {
        var card = owned?.FindEntryUntyped([player.Id, cardId])?.Entity;
        if (card is null)
        {
            // The first copy unlocks the card.
            db.Cards.Add(card = new() { PlayerId = player.Id, CardId = cardId, Spare = copies - 1 });
            Note(cardId, copies, copies);
        }
        else
        {
            Note(cardId, copies, 1 + (card.Spare += copies));
        }
        return card;
    }

    /// <summary>Gives rewards at once: of a chest, what is in it. Tells what the player got, the best last.</summary>
    public async Task<List<ObtainableItem>> Give(params IEnumerable<Reward> rewards)
    {
        var items = rewards.SelectMany((reward, number) => reward.Chest is { } kind
            ? Open(tables.Chest(kind), Random.Shared)
            : [tables.Item(reward, name, Arena, number)]).ToList();
        await Add(items);
        return tables.InOrder(items);
    }

    /// <summary>What is in a chest that this player opens.</summary>
    public List<ObtainableItem> Open(ChestRow chest, Random random)
    {
        player.ChestsOpened++;
        return tables.Roll(chest, Arena, random);
    }

    /// <summary>Puts a chest into the first free slot; there may be none.</summary>
    public async Task<Chest?> Store(ChestRow kind)
    {
        var taken = await db.Chests.Where(chest => chest.PlayerId == player.Id && chest.Slot != null)
            .Select(chest => chest.Slot).ToListAsync();
        if (Enumerable.Range(1, ChestSlots.Count).Cast<int?>()
            .FirstOrDefault(slot => !taken.Contains(slot)) is not { } free)
            return null;
        var chest = new Chest
        {
            Id = Guid.NewGuid(),
            PlayerId = player.Id,
            Kind = kind.Name,
            Slot = free,
            Seed = Random.Shared.Next(),
        };
        db.Chests.Add(chest);
        Mark($"chest/{chest.Id}");
        return chest;
    }

    void Note(string item, long change, long balance)
    {
        if (!lines.TryGetValue(item, out var line))
        {
            lines[item] = line = new() { PlayerId = player.Id, Deed = name, Item = item, At = now };
            db.Ledger.Add(line);
        }
        line.Change += change;
        line.Balance = balance;
    }
}

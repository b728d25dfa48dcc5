using System.Text.Json.Serialization;
using Engine.Graphics;
using VelnorHttpService.Velnor.ChestService.Dto;

namespace ChestSystem;

public enum ChestGrade { Common, Rare, Epic }

/// <summary>A kind of chest, as the screens show it.</summary>
public sealed class Chest(ChestRow row) : IItemCard
{
    /// <summary>By which the backend names it.</summary>
    public readonly string id = row.Id.ToString();
    public readonly string name = row.Name;
    public readonly ChestType type = row.Type;
    public readonly TimeSpan lockTime = row.Lock;

    /// <summary>Gems that open it at once, while its whole time is left.</summary>
    public readonly int maxGemToUnlock = row.Gems;

    /// <summary>By which its pictures, its model and its words are named.</summary>
    public readonly string look = (row.Name == "Training" ? row.Name : $"{row.Type}").ToLowerInvariant();
    public readonly ChestGrade chestGrade = (ChestGrade)row.Grade;
    public readonly int totalCard = row.Cards, coinsMin = row.Coins[0], coinsMax = row.Coins[1];

    /// <summary>The model that the opening scene shows.</summary>
    public string chest3DName => $"chest_{look}";

    /// <summary>None before the scene has loaded it.</summary>
    public Sprite? chestSprite => World.Current.Content.Find<Sprite>(ChestPictures.Of(look));
    public Sprite? openChestSprite => World.Current.Content.Find<Sprite>(ChestPictures.OpenOf(look));
    Sprite? IItemCard.CardSprite => chestSprite;

    public int lockHours => lockTime.Hours;
    public int lockMinutes => lockTime.Minutes;
    public int lockSeconds => lockTime.Seconds;

    public int GemsFor(TimeSpan left) => row.GemsFor(left);
}

/// <summary>
/// The kinds of chests. They come from the table that the backend rolls them from, so the two never differ.
/// </summary>
public sealed class ChestListManager : ScriptableSingleton<ChestListManager>
{
    [JsonIgnore]
    public readonly List<Chest> chests =
        [.. GameTables.Current.Chests.Select(row => new Chest(row))];

    public Chest? GetChest(string? id)
    {
        if (chests.Find(chest => chest.id == id) is { } found) return found;
        Log.Error("Chest ID doesn't match!");
        return null;
    }

    public Chest? GetKingsJourneyChest() => chests.Find(chest => chest.name.Contains("Journey"));
    public Chest? GetDailyRewardChest() => chests.Find(chest => chest.name.Contains("DailyReward"));
}

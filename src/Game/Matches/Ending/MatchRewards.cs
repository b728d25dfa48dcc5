using ChestSystem;
using DataManagement;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

/// <summary>What the backend says that a match has brought its players.</summary>
/// <param name="Chest">The kind of the chest, as pictures and texts name it.</param>
public sealed record MatchRewards(int Trophies, int EnemyTrophies, int Coins, string? Chest)
{
    /// <summary>There was no place for a chest.</summary>
    public bool IsAllSlotsFull { get; private init; }

    /// <summary>Friends play for nothing.</summary>
    public bool IsNothing => this is { Trophies: 0, Coins: 0, Chest: null };

    public static MatchRewards Of(List<RewardLogDto> logs)
    {
        var own = logs.FindAll(static log => log.IsMine == true);
        var chest = own.Find(static log => log is { ItemType: ItemType.Chest, ChestId: not null });
        return new(Trophy(isMine: true), Trophy(isMine: false),
            (int)(own.Find(static log => log.ItemType == ItemType.Coin)?.Amount ?? 0),
            chest is null ? null : ChestListManager.Instance.GetChest(chest.ChestId?.ToString())?.name.ToLowerInvariant());

        int Trophy(bool isMine) => (int)(logs.Find(log =>
            log.RewardType == RewardType.Trophy && log.IsMine == true == isMine)?.Amount ?? 0);
    }

    /// <summary>Whether the next chest would find no place.</summary>
    public static bool HasNoSlot(UserGameStateDto? player) =>
        player is { ChestSlot1: not null, ChestSlot2: not null, ChestSlot3: not null, ChestSlot4: not null };

    /// <summary>Asks for the rewards of a match; none when the backend has none to tell of.</summary>
    public static async Task<MatchRewards?> Ask(string history)
    {
        var state = UserGameStateService.Instance.GetUserGameStateAsync();
        var answer = await DataHandler.Instance.GetTakenRewardByHistoryIdAsync(new() { HistoryId = history });
        if (answer.Result is { } logs) return Of(logs) with { IsAllSlotsFull = HasNoSlot((await state).Result) };
        Log.Error($"GetTakenRewardByHistoryId Error: {answer.Error?.Message}");
        return null;
    }
}

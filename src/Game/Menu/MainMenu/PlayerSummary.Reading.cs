using ChestSystem;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

/// <summary>Reads the summary from what the backend has told.</summary>
public sealed partial record PlayerSummary
{
    /// <summary>The player who is signed in; a newcomer as long as nothing is known.</summary>
    public static PlayerSummary Current =>
        ProfileSystem.ProfileManager.Instance.UserGameStateDto is { } state
            ? Of(state, InventoryManager.Instance, World.Current.Time.UtcNow) : Newcomer;

    public static PlayerSummary Of(UserGameStateDto state, InventoryManager? inventory, DateTime now)
    {
        var tables = GameTables.Of(World.Current.Options.AssetFolder);
        var level = Math.Max(1, (int)state.LevelPoint);
        var next = tables.Levels.Rows[level - 1].Experience;
        return new()
        {
            Name = state.Name,
            Level = level,
            Experience = Math.Min((int)state.Experience - tables.Levels.BeginOf(level), next), // nothing follows the last one
            NextLevel = next,
            Trophies = (int)state.TrophyScore,
            Coins = (int)(inventory?.GetItemCount(ItemType.Coin) ?? 0),
            Gems = (int)(inventory?.GetItemCount(ItemType.Gem) ?? 0),
            Arena = tables.ArenaAt(state.HighestScore).Name,
            Chests =
            [
                Place(state.ChestSlot1, now), Place(state.ChestSlot2, now),
                Place(state.ChestSlot3, now), Place(state.ChestSlot4, now),
            ],
        };
    }

    static ChestPlace Place(ChestSlot? slot, DateTime now)
    {
        if (slot?.ChestId is null || ChestListManager.Instance.GetChest(slot.ChestId) is not { } chest) return default;
        var kind = chest.name.ToLowerInvariant();
        if (slot is not { IsOpening: true, EndTime: { } end })
            return new(ChestState.Locked, kind, Clocks.InWords(chest.lockTime));
        var left = end - now;
        return left <= TimeSpan.Zero ? new(ChestState.Ready, kind)
            : new(ChestState.Unlocking, kind, Clocks.InWords(left), chest.GemsFor(left));
    }
}

using VelnorHttpService.Velnor.InventoryService.Dto;

namespace GameCore.UI;

/// <summary>Reads the summary from what the backend has told.</summary>
public sealed partial record PlayerSummary
{
    /// <summary>The player who is signed in; a newcomer as long as nothing is known.</summary>
    public static PlayerSummary Current =>
        ProfileSystem.ProfileManager.Instance.UserGameStateDto is { } state
            ? Of(state, InventoryManager.Instance) : Newcomer;

    public static PlayerSummary Of(UserGameStateDto state, InventoryManager? inventory)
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
        };
    }
}

using ChestSystem;

namespace GameCore.UI;

/// <summary>How one side has done.</summary>
/// <param name="TrophyChange">None where the match changes no trophies, or nobody knows.</param>
public sealed record PlayerEndGameDisplay(string PlayerName, int Trophies, int Crowns, int? TrophyChange = null)
{
    public AvatarData? Avatar { get; private init; }

    /// <summary>Nobody loses more trophies than there are.</summary>
    public int Change => Math.Max(TrophyChange ?? 0, -Trophies);

    public static PlayerEndGameDisplay Of(PlayerInfo? player, int crowns, int? change) => player is null
        ? new("", 0, crowns) : new(ClientMatchManager.PlainName(player), player.CurrentTrophies, crowns, change)
        {
            Avatar = BackgroundDatabase.Instance.AvatarOf(player),
        };
}

/// <summary>Something that the player takes home from a match: an amount that counts up, or words.</summary>
public sealed record Gain(string Title, string Icon, int Amount, string? Words = null);

/// <summary>How a match went, as the result screen tells it. Without a winner it was a draw.</summary>
public sealed record MatchSummary(bool? HasWon, PlayerEndGameDisplay Me, PlayerEndGameDisplay Enemy, IReadOnlyList<Gain> Gains)
{
    const int MostGains = 3;

    /// <summary>There is something to get for the winner.</summary>
    public bool HasRewards { get; init; }

    /// <summary>Nobody can tell yet what the winner gets.</summary>
    public bool AreRewardsLate { get; init; }

    /// <summary>Whose tower stood on each piece of captured ground: the player's, the enemy's, or nobody's.</summary>
    public IReadOnlyList<bool?>? Ground { get; init; }

    /// <summary>By what it was decided, as a text's key; empty when nobody can tell.</summary>
    public string Reason { get; init; } = "";

    /// <summary>A fallen base says it all; else it was a lead, which counts at the end of a round and at once after it.</summary>
    static string ReasonOf(ClientMatchManager match, PlayerInfo? me, PlayerInfo? enemy)
    {
        if (match.IsDraw) return "Reason.Draw";
        var what = me?.TeamState is { IsBaseAlive: false } || enemy?.TeamState is { IsBaseAlive: false } ? "Base"
            : enemy is { IsConnected: false, IsBot: false } && match.IsWinner ? "Left"
            : ClientMatchManager.StatusOfRound switch
            {
                RoundStatus.OverTime => "Overtime",
                RoundStatus.TieBreaker => "TieBreaker",
                _ => GameModeManager.CurrentGameMode == GameMode.Clash ? "Crowns" : "Towers",
            };
        return $"Reason.{what}{(match.IsWinner ? "Won" : "Lost")}";
    }

    public static MatchSummary Of(ClientMatchManager match, PlayerInfo? me, PlayerInfo? enemy, MatchRewards? rewards)
    {
        List<Gain> gains = [];
        if (match.IsWinner && rewards is { IsNothing: false })
        {
            if (rewards.Trophies != 0) gains.Add(new("Result.Trophies", "trophy", rewards.Trophies));
            if (rewards.Coins > 0) gains.Add(new("Result.Coins", "coin", rewards.Coins));
            if (rewards.Chest is { } chest) gains.Add(new("Result.Chest", ChestPictures.Of(chest), 0, $"Menu.Chest.{chest}"));
            else if (rewards.IsAllSlotsFull) gains.Add(new("Result.Chest", "sign_lock", 0, "Result.SlotsFull"));
        }
        gains.AddRange([
            new("Result.Cards", "cards", match.CardsPlayed), new("Result.Energy", "shard", match.EnergySpent),
            new("Result.Time", "glass", 0, MatchTimer.Format(match.SecondsPlayed)),
        ]);
        return new(match.IsDraw ? null : match.IsWinner,
            PlayerEndGameDisplay.Of(me, match.Crowns.Own, rewards?.Trophies),
            PlayerEndGameDisplay.Of(enemy, match.Crowns.Enemy, rewards?.EnemyTrophies), gains[..MostGains])
        {
            HasRewards = match.IsWinner && rewards is not { IsNothing: true }, AreRewardsLate = match.IsWinner && rewards is null,
            Ground = match.GroundAtTheEnd(), Reason = ReasonOf(match, me, enemy),
        };
    }
}

using GameCore.Multiplayer;

namespace GameCore.UI;

/// <summary>Something that the player takes home from a match.</summary>
public readonly record struct Gain(string Words, string Icon, string Amount);

/// <summary>How a match went, as the result screen tells it. Without a winner it was a draw.</summary>
public sealed record MatchSummary(bool? HasWon, PlayerInfo Me, PlayerInfo Enemy, int Crowns, int EnemyCrowns)
{
    public IReadOnlyList<Gain> Gains { get; init; } = [];

    public static MatchSummary Of(ClientMatchManager match, bool? hasWon)
    {
        var length = MatchTimer.Format(match.SecondsPlayed);
        return new(hasWon, ClientPlayerManager.MyPlayerInfo ?? new(), ClientPlayerManager.EnemyPlayerInfo ?? new(),
            match.Crowns.Own, match.Crowns.Enemy)
        {
            Gains =
            [
                new("Result.Cards", "cards", $"{match.CardsPlayed}"), new("Result.Energy", "shard", $"{match.EnergySpent}"),
                new("Result.Time", "glass", length),
            ],
        };
    }
}

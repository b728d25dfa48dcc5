/*
 * Stands in for a backend by holding matches in a dictionary. HistoryStart hands out a record with
 * a token, and HistoryEnd needs that token to find the match, settle its trophies and mark it as
 * over.
 */
namespace GameCore.Multiplayer;

/// <summary>Keeps the record of matches in memory, for those that are played without a backend.</summary>
public sealed class LocalMatchHistory : IMatchHistory
{
    const int TrophiesWon = 30, TrophiesLost = 20;

    /// <summary>
    /// Keyed by the record's token; End stays null until the match is over.
    /// </summary>
    readonly Dictionary<string, (HistoryStartDto Start, HistoryDto Record, HistoryEndDto? End)> matches = [];

    /// <summary>How the matches ended that are over.</summary>
    public IEnumerable<HistoryEndDto> Ended => matches.Values.Select(match => match.End).OfType<HistoryEndDto>();

    public Task<HistoryDto> HistoryStart(HistoryStartDto start)
    {
        // Matches are not removed, so the count gives a fresh id each time.
        var id = $"{matches.Count + 1}";
        var record = new HistoryDto { Id = id, Token = $"match {id}", BlueTrophyScore = 100, RedTrophyScore = 100 };
        matches[record.Token] = (start, record, null);
        return Task.FromResult(record);
    }

    public Task<HistoryDto> HistoryEnd(HistoryEndDto end)
    {
        if (end.Token is null || !matches.TryGetValue(end.Token, out var match))
            throw new InvalidOperationException("There is no such match.");
        // A repeated end must not settle the trophies twice.
        if (match.End is not null) return Task.FromResult(match.Record);
        var (blue, red) = (end.TeamBlueRecord?.CrownCount ?? 0, end.TeamRedRecord?.CrownCount ?? 0);
        // A stated winner goes before the crowns; without one, 2 to 1 is a win for blue and 1 to 1
        // leaves null, which changes no trophies.
        var winner = end.Winner ?? (blue > red ? Team.Blue : red > blue ? Team.Red : null);
        if (match.Start.BattleType != BattleType.FriendlyBattle && winner is { } side)
        {
            // Changes the record that HistoryStart gave out: from 100 each, the winner gets 130
            // and the loser 80.
            match.Record.BlueTrophyScore = Settle(match.Record.BlueTrophyScore, side == Team.Blue);
            match.Record.RedTrophyScore = Settle(match.Record.RedTrophyScore, side == Team.Red);
        }
        matches[end.Token] = match with { End = end };
        return Task.FromResult(match.Record);
    }

    static long Settle(long trophies, bool hasWon) => Math.Max(0, trophies + (hasWon ? TrophiesWon : -TrophiesLost));
}

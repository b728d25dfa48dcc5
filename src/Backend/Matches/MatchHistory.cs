namespace Backend.Matches;

/// <summary>What match servers tell of matches, and players read afterwards.</summary>
static class MatchHistory
{
    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder matchServers)
    {
        var history = matchServers.MapGroup("api/services/app/History");
        history.MapPost("HistoryStart", MatchStart.Start);
        history.MapPost("HistoryEnd", (HistoryEndDto input, MatchEnd end) => end.End(input));

        players.MapGet("api/services/app/RewardLogClient/GetRewardsByHistoryId", async (
            PlayerId me, Guid historyId, BackendDb db) =>
        {
            var match = await db.Matches.AsNoTracking().FirstOrDefaultAsync(match => match.Id == historyId);
            if (match is null || match.Blue != me && match.Red != me) throw new Refusal(ErrorCode.Unknown);
            foreach (var reward in match.Record.RewardLogDto) reward.IsMine = reward.UserId == me;
            return match.Record.RewardLogDto;
        });
    }
}

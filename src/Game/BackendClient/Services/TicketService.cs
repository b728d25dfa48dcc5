namespace VelnorHttpService;

/// <summary>Asks the backend for an opponent.</summary>
public static class TicketService
{
    static string Url(string path) => HttpUtils.VEVOVU_BASE_URL + path;

    public static Task<HttpResultDto<MatchmakingPayloadDto>> File(string queue, NewTicket ticket) =>
        HttpService.PostAsync<MatchmakingPayloadDto>(Url(MatchmakingPaths.Tickets.In(queue)), ticket);

    public static Task<HttpResultDto<MatchmakingPayloadDto>> Get(string queue, string ticketId) =>
        HttpService.GetAsync<MatchmakingPayloadDto>(Url(MatchmakingPaths.Ticket.In(queue, ticketId)), null);

    public static Task Cancel(string queue, string ticketId) =>
        HttpService.PostAsync<bool>(Url(MatchmakingPaths.Cancel.In(queue, ticketId)), ServiceCalls.Nothing);

    public static Task CancelAll(string queue) =>
        HttpService.PostAsync<bool>(Url(MatchmakingPaths.CancelAll.In(queue)), ServiceCalls.Nothing);

    public static Task<HttpResultDto<List<LatencyServer>>> GetLatencyServers() =>
        HttpService.GetAsync<List<LatencyServer>>(Url(MatchmakingPaths.LatencyServers), null);

    /// <summary>Whether a match server is still up; none when nobody can tell.</summary>
    public static async Task<bool?> IsRunning(string host) =>
        (await HttpService.GetAsync<bool?>(Url(SessionPaths.Running), new { host })).Result;

    public static Task<HttpResultDto<FoundMatch>> GetMatch(string queue, string matchId) =>
        HttpService.GetAsync<FoundMatch>(Url(MatchmakingPaths.Match.In(queue, matchId)), null);
}

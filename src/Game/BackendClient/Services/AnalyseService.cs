/*
 * Reports match-making and disconnects to the analysis service, and asks how many players within a
 * range of trophies could be matched. Methods with callbacks pass result and err on to the shared
 * service calls, while the others return a HttpResultDto to await. Nothing is kept between calls.
 */
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>Reports on how players find each other and lose each other.</summary>
public sealed class AnalyseService : PersistentAutoSingleton<AnalyseService>
{
    public void CreateMatchMakingAnalyse(
        MatchMakingAnalyse input, Action<MatchMakingAnalyse>? result = null, OnError? err = null) =>
        this.Post(AnalysisUrl("MatchMakingAnalyse/CreateMatchMakingAnalyse"), input, result, err);

    /// <summary>
    /// Goes out through ServerPost, unlike the match-making report above. The Async form repeats
    /// the route, so change both together.
    /// </summary>
    public void PlayerDisconnectLog(
        CreateDisconnectLogDto input, Action<CreateDisconnectLogDto>? result = null, OnError? err = null) =>
        this.ServerPost(AnalysisUrl("DisconnectLog/CreateLog"), input, result, err);

    public Task<HttpResultDto<CreateDisconnectLogDto>> PlayerDisconnectLogAsync(CreateDisconnectLogDto input) =>
        GameServerHttpService.PostAsync<CreateDisconnectLogDto>(AnalysisUrl("DisconnectLog/CreateLog"), input);
}

/// <summary>Counts those whom the player could meet.</summary>
public sealed class PotentialMatchmakingService : PersistentAutoSingleton<PotentialMatchmakingService>
{
    /// <summary>-1 sets no lower bound.</summary>
    public Task<HttpResultDto<PotentialMatchablePlayers>> GetNumberOfPotentialMatchablePlayers(
        int mintrophyCount, int maxtrophycount) =>
        HttpService.GetAsync<PotentialMatchablePlayers>(
            HttpUtils.VEVOVU_QV_URL + "api/info/sessions",
            new { min_score = mintrophyCount, max_score = maxtrophycount });
}

/*
 * Opens and closes match records, sends their analysis, and reads the rewards taken in a match.
 * Writing goes through the server calls, ServerPost or GameServerHttpService, while reading the
 * rewards uses the ordinary Get and HttpService. Each operation has a callback form and an Async
 * form with the same route, so a change to one belongs in the other.
 */
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService;

/// <summary>The record of each match, opened and closed by its server.</summary>
public sealed class HistoryService : PersistentAutoSingleton<HistoryService>
{
    public void HistoryStart(HistoryStartDto input, Action<HistoryDto>? result = null, OnError? err = null) =>
        this.ServerPost(GameUrl("History/HistoryStart"), input, result, err);

    public Task<HttpResultDto<HistoryDto>> HistoryStartAsync(HistoryStartDto input) =>
        GameServerHttpService.PostAsync<HistoryDto>(GameUrl("History/HistoryStart"), input);

    public void HistoryEnd(HistoryEndDto input, Action<HistoryDto>? result = null, OnError? err = null) =>
        this.ServerPost(GameUrl("History/HistoryEnd"), input, result, err);

    public Task<HttpResultDto<HistoryDto>> HistoryEndAsync(HistoryEndDto input) =>
        GameServerHttpService.PostAsync<HistoryDto>(GameUrl("History/HistoryEnd"), input);

    /// <summary>
    /// Goes to the analysis service rather than the game service that holds the records, and sends
    /// the whole list in one request.
    /// </summary>
    public void CreateHistoryAnalysis(
        List<CreateHistoryAnalysisDto> input, Action<bool>? result = null, OnError? err = null) =>
        this.ServerPost(AnalysisUrl("VevovuHistory/CreateVevovuHistory"), input, result, err);

    public Task<HttpResultDto<bool>> CreateHistoryAnalysisAsync(List<CreateHistoryAnalysisDto> input) =>
        GameServerHttpService.PostAsync<bool>(AnalysisUrl("VevovuHistory/CreateVevovuHistory"), input);

    public void GetTakenRewardByHistoryId(
        GetTakenRewardByHistoryIdDto input, Action<List<RewardLogDto>>? result = null, OnError? err = null) =>
        this.Get(GameUrl("RewardLogClient/GetRewardsByHistoryId"), input, result, err);

    public Task<HttpResultDto<List<RewardLogDto>>> GetTakenRewardByHistoryIdAsync(GetTakenRewardByHistoryIdDto input) =>
        HttpService.GetAsync<List<RewardLogDto>>(GameUrl("RewardLogClient/GetRewardsByHistoryId"), input);
}

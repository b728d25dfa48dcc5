/*
 * Reads the score table, overall or by country, and saves records to it through the account
 * service. The class shares its name with the global LeaderBoardService, so the namespaces in
 * scope decide which one a caller gets.
 */
using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.LeaderBoarService;

/// <summary>The account service's own table of scores.</summary>
public sealed class LeaderBoardService : PersistentAutoSingleton<LeaderBoardService>
{
    public void CurrentLeaderBoard(Action<List<LeaderBoardDto>>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("LeaderBoardClient/CurrentLeaderBoard"), Nothing, result, err);

    public void GetCurrentLeaderBoardByCountry(Action<List<LeaderBoardDto>>? result = null, OnError? err = null) =>
        this.Get(AccountUrl("LeaderBoardClient/GetCurrentLeaderBoardByCountry"), Nothing, result, err);

    public void SaveRecord(
        LeaderBoardSaveRecordInput input, Action<LeaderBoardDto>? result = null, OnError? err = null) =>
        this.Post(AccountUrl("LeaderBoardClient/SaveRecord"), input, result, err);
}

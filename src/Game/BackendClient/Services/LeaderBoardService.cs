using static VelnorHttpService.ServiceCalls;

/// <summary>The players with the most trophies; the asking one comes first.</summary>
public sealed class LeaderBoardService : PersistentAutoSingleton<LeaderBoardService>
{
    public void GetBestTrophyScore(Action<List<GetBestTrophScoreDto>>? result = null, OnError? err = null) =>
        this.Post(GameUrl("LeaderBoardService/BestTrophyScore"), Nothing, result, err);
}

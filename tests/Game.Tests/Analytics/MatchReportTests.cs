namespace Game.Tests.Analytics;

/// <summary>What a match server tells of its players.</summary>
public class MatchReportTests : TestWorld
{
    [Fact]
    public void Each_player_brings_a_deck_of_his_own_and_a_bad_one_spoils_no_other() => world.Run(() =>
    {
        var reports = ServerStatisticsManager.Instance;
        for (var user = 1; user <= 2; user++) reports.HistoryAnalysisDtos.Add(new() { UserId = user });
        reports.SetDeckCards(1, Deck("a"), 2, Deck("b"));
        Assert.Equal(["a1", "b1"], reports.HistoryAnalysisDtos.Select(static player => player.DeckCards!.DeckCard1));
        reports.SetDeckCards(1, [], 2, Deck("c"));
        Assert.Equal(["a8", "c8"], reports.HistoryAnalysisDtos.Select(static player => player.DeckCards!.DeckCard8));

        static List<string> Deck(string name) => [.. Enumerable.Range(1, 8).Select(card => $"{name}{card}")];
    });
}

using System.Runtime.CompilerServices;

/// <summary>
/// What each human does in a match, for those who balance the game. A match server gathers it and sends it when the
/// match is recorded. Nothing that goes wrong here disturbs the match.
/// </summary>
public sealed class ServerStatisticsManager : SingletonBase<ServerStatisticsManager>
{
    const int DeckSize = 8;

    /// <summary>A record for each human, in the order of their coming.</summary>
    public List<CreateHistoryAnalysisDto> HistoryAnalysisDtos { get; } = [];

    public CreateHistoryAnalysisDto? GetAnalysisDto(long? userId) =>
        userId is null or 0 ? null : HistoryAnalysisDtos.Find(player => player.UserId == userId);

    /// <summary>A player has played a card.</summary>
    public void SetOtherStats(int zarnId, Card card) => Try(() =>
    {
        if (ServerPlayerManager.Instance is not { } players || players.GetUserInfoByConnectionID(zarnId) is not { } user) return;
        GetAnalysisDto(user.UserId)?.OtherStats?.PlayedCards.Add(new()
        {
            CardId = card.backendID, CardLevel = user.Inventory.GetUserCardLevelByCardID(card.backendID),
        });
    });

    public void SetDeckCards(
        long? blueUser1Id, List<string> blueUser1CardIds, long? redUser1Id, List<string> redUser1CardIds)
    {
        SetDeckCardsToDto(blueUser1Id, blueUser1CardIds);
        SetDeckCardsToDto(redUser1Id, redUser1CardIds);
    }

    void SetDeckCardsToDto(long? userId, List<string> cards) => Try(() =>
    {
        if (GetAnalysisDto(userId) is not { } player) return;
        if (cards.Count < DeckSize) throw new ArgumentException($"A deck has {DeckSize} cards.");
        player.DeckCards = new()
        {
            DeckCard1 = cards[0], DeckCard2 = cards[1], DeckCard3 = cards[2], DeckCard4 = cards[3],
            DeckCard5 = cards[4], DeckCard6 = cards[5], DeckCard7 = cards[6], DeckCard8 = cards[7],
        };
    });

    public void SetArenaType(int arenaIndex) => Each(player => player.ArenaType = (ArenaType)arenaIndex);
    public void SetHistoryId(string? id) => Each(player => player.HistoryId = id);
    public void SetCompletedStatus(CompletedStatus completedStatus) => Each(player => player.IsCompleted = completedStatus);
    public void SetTotalMatchDuration(float? matchDuration) => Each(player => player.TotalMatchDuration = matchDuration);

    void Each(Action<CreateHistoryAnalysisDto> set) => HistoryAnalysisDtos.ForEach(set);

    public void SetWinner(long? userId1, bool isUser1Winner, long? userId2, bool isUser2Winner)
    {
        Set(userId1, isUser1Winner);
        Set(userId2, isUser2Winner);

        void Set(long? userId, bool hasWon)
        {
            if (GetAnalysisDto(userId) is { } player)
                player.UserStatInGame = hasWon ? UserStatInGame.Win : UserStatInGame.Lose;
        }
    }

    /// <summary>What has not arrived stays here.</summary>
    public void SendEvent() => Try(() =>
    {
        if (HistoryAnalysisDtos.Count == 0) return;
        HistoryService.Instance.CreateHistoryAnalysis(HistoryAnalysisDtos, _ => HistoryAnalysisDtos.Clear());
    });

    static void Try(Action work, [CallerMemberName] string name = "")
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            Log.Error($"{nameof(ServerStatisticsManager)} : {name} {error.Message}");
        }
    }
}

namespace Backend.Matchmaking;

/// <summary>A player who waits for an opponent. <see cref="Tickets"/> alone changes it.</summary>
sealed class MatchTicket(string queue, long player, TicketAttributes attributes, TimeSpan patience, long since)
{
    const int TrophyRange = 200, WiderEachSecond = 100;

    TicketStatus status;

    public string Id { get; } = Tokens.New();
    public string Queue => queue;
    public long Player => player;
    public TicketAttributes Attributes => attributes;
    public TimeSpan Patience => patience;
    public long Since => since;
    public string? MatchId { get; set; }
    public string? Reason { get; set; }

    /// <summary>How often the status has changed.</summary>
    public int Changes { get; private set; }

    public TicketStatus Status
    {
        get => status;
        set => (status, Changes) = (value, Changes + 1);
    }

    public bool IsOpen => status is TicketStatus.WaitingForPlayers or TicketStatus.WaitingForServer;
    public bool IsFriendly => attributes.FriendlyBattleMatchToken is not null;

    /// <summary>Only those who agree in all of this can meet.</summary>
    public (string, string, string, string?) Group =>
        (queue, attributes.CompatibleServer, attributes.GameMode, attributes.FriendlyBattleMatchToken);

    /// <summary>The longer somebody waits, the less equal the opponent may be. Friends don't mind at all.</summary>
    public bool Suits(MatchTicket other, TimeSpan waited) => player != other.Player && (IsFriendly
        || Math.Abs(attributes.CurrentTrophies - other.Attributes.CurrentTrophies)
            <= TrophyRange + WiderEachSecond * (int)waited.TotalSeconds);

    /// <summary>What the player has measured; what has not been measured is far away.</summary>
    public int DistanceTo(string region) =>
        attributes.Latencies.Find(known => known.region == region) is { latency: > 0 } measured
            ? measured.latency : int.MaxValue;

    public MatchmakingPayloadDto Describe() => new()
    {
        queueName = queue, ticketId = Id, status = $"{status}", changeNumber = Changes,
        cancellationReason = Reason, matchId = MatchId,
    };
}

namespace VelnorHttpService;

public sealed class SetActiveDeckInput
{
    public int DeckId { get; set; }
}

public sealed class UpdateDeckCardsInput
{
    public int DeckId { get; set; }

    /// <summary>The whole deck, slot by slot.</summary>
    public List<string> CardIds { get; set; } = [];
}

public sealed class ClaimTutorialInput
{
    /// <summary>The stage that was played. Whoever names it is paid once, however often he asks.</summary>
    public TutorialTypes? Stage { get; set; }
}

public sealed class GetUserMatchTokenInput
{
    public long? UserId { get; set; }
}

public sealed class GetUserMatchTokenOutput
{
    public string? MatchToken { get; set; }
}

public sealed class GetUserCrownCountInput
{
    public long? UserId { get; set; }
}

public sealed class GetUserCrownCountOutput
{
    public long CrownCount { get; set; }
}

public sealed class GetUserGameStateByIdInput
{
    public long UserId { get; set; }
}

public sealed class GetUserTowersInput
{
    public long? UserId { get; set; }
}

/// <summary>The player's answers to the questions for permission; none for one that was not asked.</summary>
public sealed class NotificationSettingUpdateInput
{
    public bool? IsAttAccept { get; set; }
    public bool? IsNotificationAccept { get; set; }
}

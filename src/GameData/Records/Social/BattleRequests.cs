namespace VelnorHttpService.Velnor.FriendService.Dto;

public enum BattleRequestStatus { Pending, Accepted, Rejected, Canceled }

public sealed class SendBattleRequestInput
{
    public long? friendId { get; set; }
}

/// <summary>The receiver's answer, or the sender's change of mind.</summary>
public sealed class UpdateBattleRequestInput
{
    /// <summary>The other one.</summary>
    public long? friendId { get; set; }
    public BattleRequestStatus newStatus { get; set; }
}

public sealed class BattleRequestDto
{
    public long senderUserId { get; set; }
    public long receiverUserId { get; set; }
    public BattleRequestStatus status { get; set; }
    public DateTime createdDate { get; set; }

    /// <summary>Both look for a match with it, and so find each other.</summary>
    public string? friendlyBattleMatchToken { get; set; }
}

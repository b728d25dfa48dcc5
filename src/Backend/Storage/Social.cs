using VelnorHttpService.Velnor.FriendService.Dto;

namespace Backend.Storage;

/// <summary>One half of a friendship: each friend has one.</summary>
[PrimaryKey(nameof(PlayerId), nameof(FriendId))]
public sealed class Friendship
{
    public long PlayerId { get; set; }
    public long FriendId { get; set; }
}

/// <summary>A player has asked a friend for a battle. Once that has begun, or won't, nobody asks for it any more, and it goes.</summary>
[Index(nameof(SenderId), nameof(ReceiverId), nameof(Status))]
[Index(nameof(Status), nameof(CreatedAt))]
[Index(nameof(MatchToken))]
public sealed class BattleRequest
{
    public Guid Id { get; set; }
    public long SenderId { get; set; }
    public long ReceiverId { get; set; }
    public BattleRequestStatus Status { get; set; }
    public required string MatchToken { get; set; }
    public DateTime CreatedAt { get; set; }
}

/// <summary>A message to one player.</summary>
[Index(nameof(PlayerId), nameof(CreatedAt))]
public sealed class Letter
{
    public Guid Id { get; set; }
    public long PlayerId { get; set; }
    public required string Title { get; set; }
    public required string Text { get; set; }
    public Reward? Reward { get; set; }
    public DateTime CreatedAt { get; set; }
    public bool IsRead { get; set; }
    public bool IsClaimed { get; set; }
    public bool IsDeleted { get; set; }
}

/// <summary>A player's call for help.</summary>
[Index(nameof(PlayerId), nameof(CreatedAt))]
public sealed class Ticket
{
    public Guid Id { get; set; }
    public long PlayerId { get; set; }
    public required string Email { get; set; }
    public required string Subject { get; set; }
    public required string Message { get; set; }
    public DateTime CreatedAt { get; set; }
    public bool IsClosed { get; set; }
}

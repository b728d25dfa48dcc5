namespace VelnorHttpService.Velnor.FriendService.Dto;

public class Friend
{
    public long userId { get; set; }
    public string? name { get; set; }
    public long? trophy { get; set; }
    public string? avatarId { get; set; }
    public string? clanId { get; set; }
    public string? clanName { get; set; }
    public long? clanTrophy { get; set; }
    public string? clanAvatarId { get; set; }
}

/// <summary>A player with all friends.</summary>
public sealed class FriendDto : Friend
{
    public List<Friend> friends { get; set; } = [];

    /// <summary>Who has it can become this player's friend.</summary>
    public string? token { get; set; }
    public DateTime tokenCreationTime { get; set; }
}

/// <summary>A player with the friends' ids.</summary>
public sealed class FriendDto2 : Friend
{
    public List<long> friends { get; set; } = [];
    public string? token { get; set; }
    public DateTime tokenCreationTime { get; set; }
}

public sealed class FriendTokenDto
{
    public FriendDto2? friendEntity { get; set; }

    /// <summary>The link that invites: it ends in "friend_code=" and the token.</summary>
    public string? responseUrl { get; set; }
}

public sealed class AddFriendWithTokenDto
{
    public string? token { get; set; }
}

public sealed class DeleteFriendDto
{
    public long friendId { get; set; }
}

public sealed class FriendOnlineStatus
{
    public long userId { get; set; }

    /// <summary>"online", or anything else.</summary>
    public string? status { get; set; }
}

using Engine.Graphics;

namespace GameCore.UI;

/// <summary>What a row says of a friend.</summary>
public sealed class Friend
{
    public Sprite? Avatar { get; set; }
    public string Name { get; set; } = "";

    /// <summary>As it is shown; empty when nobody knows.</summary>
    public string Trophy { get; set; } = "";

    /// <summary>None: there are no clans yet.</summary>
    public Sprite? ClanImage { get; set; }

    /// <summary>Who it is for the backend.</summary>
    public long? FriendId { get; set; }
}

namespace Backend.Storage;

/// <summary>Renews a player's access. The token itself is only with the player.</summary>
[PrimaryKey(nameof(Hash))]
public sealed class RefreshToken
{
    public required string Hash { get; set; }
    public long PlayerId { get; set; }
    public DateTime CreatedAt { get; set; }
}

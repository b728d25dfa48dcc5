/*
 * Carries the figures and names that the battle page shows as one record, set at construction and
 * afterwards copied with "with" rather than changed; Newcomer holds only the defaults: no name,
 * level 1, 50 as NextLevel, pass step 1.
 */
namespace GameCore.UI;

/// <summary>What the battle page says about the player.</summary>
public sealed partial record PlayerSummary
{
    /// <summary>Somebody who has just arrived.</summary>
    public static readonly PlayerSummary Newcomer = new();

    public string? Name { get; init; }
    public string Clan { get; init; } = "";
    public int Level { get; init; } = 1;
    public int Experience { get; init; }
    public int NextLevel { get; init; } = 50;
    public int Trophies { get; init; }
    public int Coins { get; init; }
    public int Gems { get; init; }
    public int PassStep { get; init; } = 1;
    public int PassCrowns { get; init; }
    public int NewMails { get; init; }
    public int NewFriends { get; init; }
    public string Arena { get; init; } = "Tokyo";
}

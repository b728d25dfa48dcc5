namespace GameCore.UI;

public enum ChestState { Empty, Locked, Unlocking, Ready }

/// <summary>One of the four places for chests. The words say how long it still takes.</summary>
public readonly record struct ChestPlace(ChestState State, string Kind = "", string Words = "", int Gems = 0);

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
    public IReadOnlyList<ChestPlace> Chests { get; init; } = new ChestPlace[4];

    public bool SaysTheSameAs(PlayerSummary other) =>
        Chests.SequenceEqual(other.Chests) && this == other with { Chests = Chests };
}

namespace Solvane.Common.TimeBasedLifeSystem.DataPersistance;

/// <summary>What is left of the player's lives, and since when the next one is on its way.</summary>
public sealed class LivesManagerData : Saveable<LivesManagerData>
{
    /// <summary>Nothing was kept yet where one of them is missing.</summary>
    public int? MaxLives, MaxOverloadLives, Lives;
    public DateTime RecoveryStartTime, InfiniteLivesStartTime;
    public int InfiniteLivesMinutes;

    public void CopyFrom(LivesManagerData other)
    {
        (MaxLives, MaxOverloadLives, Lives) = (other.MaxLives, other.MaxOverloadLives, other.Lives);
        (RecoveryStartTime, InfiniteLivesStartTime, InfiniteLivesMinutes) = (other.RecoveryStartTime, other.InfiniteLivesStartTime, other.InfiniteLivesMinutes);
    }
}

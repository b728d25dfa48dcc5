namespace Units;

/// <summary>What a team has to defend. The greater of two is the one that stands better.</summary>
public sealed class TeamObjectives(int teamId, BasicUnitBehaviour? mainBase) : IComparable<TeamObjectives>
{
    public TeamObjectives(int teamId, BasicUnitBehaviour? mainBase, BasicUnitBehaviour? leftTower,
        BasicUnitBehaviour? rightTower) : this(teamId, mainBase) =>
        (this.leftTower, this.rightTower) = (leftTower, rightTower);

    public int teamId = teamId;
    public BasicUnitBehaviour? mainBase = mainBase, leftTower, rightTower;

    /// <summary>Built on capture bases, and gone when they fall.</summary>
    public List<BasicUnitBehaviour> capturableTowers = [];

    public static bool IsAlive(BasicUnitBehaviour? unit) => unit.Exists() && !unit.IsDead;

    public int CompareTo(TeamObjectives? other)
    {
        if (other is null) return 1;
        var bases = IsAlive(mainBase).CompareTo(IsAlive(other.mainBase));
        if (bases != 0 || GameModeManager.CurrentGameMode != GameMode.CaptureArea) return bases;
        return capturableTowers.Count(IsAlive).CompareTo(other.capturableTowers.Count(IsAlive));
    }
}

namespace GameCore.Multiplayer;

/// <summary>A kind of tower that every player has from the start.</summary>
/// <param name="BackendID">By which the backend names it.</param>
public sealed record Tower(string Name, Tower.TowerTypes TowerType, string BackendID)
{
    public enum TowerTypes { Guard, Base }
}

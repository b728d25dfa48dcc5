namespace Units;

/// <summary>
/// A spell flies, lands and does its work. The server decides what it does; clients play the same flight to be
/// looked at.
/// </summary>
public interface ISpell
{
    void SetupSpellStat();
    void SetupSpellServer(string cardName, int team, Vector3 targetPosition);
    void SetupSpellClient(Vector3 targetPosition, Vector3 spawnPosition);
    void SendSpellEvent(string cardName, Vector3 targetPosition, Vector3 spawnPosition);

    /// <summary>The room in which it hurts.</summary>
    (Vector3 Center, Vector3 Size) SpellBounds { get; }
}

namespace Units;

/// <summary>Acts on the units in a circle. Clients are told, and show whom it has reached.</summary>
public interface IBuff
{
    void SetupBuffStats();
    void SetupBuffServer(string cardName, int team, Vector3 position);
    void SetupBuffClient(int team, Vector3 position);
    void SendBuffEvent(string cardName, int team, Vector3 position);
}

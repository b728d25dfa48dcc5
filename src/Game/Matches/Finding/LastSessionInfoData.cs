namespace GameCore.Multiplayer;

/// <summary>The match that the player joined last, for coming back to it.</summary>
public sealed class LastSessionInfoData : SaveableWithKey<LastSessionInfoData>
{
    /// <summary>The server's name, or its address where no name was known.</summary>
    public string HostName = "";
    public int Map;
    public GameMode GameMode;

    /// <summary>None while nobody is signed in.</summary>
    public static LastSessionInfoData? OfPlayer => RuntimeData.Instance is { Name.Length: > 0 } player ? Data(player.Name) : null;

    public static void Save(string hostName, int map, GameMode mode)
    {
        if (OfPlayer is not { } last) return;
        (last.HostName, last.Map, last.GameMode) = (hostName, map, mode);
        Save(RuntimeData.Instance!.Name);
    }
}

namespace GameCore.AdressableManagement;

/// <summary>For developers: tells what content would have to be downloaded, and clears what was.</summary>
public sealed class AddressableLoadManager : Scenelet
{
    static readonly string[] labels = ["UnitTent", "UnitSwarm", "UnitRocketeers", "UnitSideTurret", "UnitKnight",
        "Map"];

    /// <summary>Keys or labels.</summary>
    public string[] keys = [];

    public void StartDownload() => StartRoutine(Download());

    IEnumerator<Wait> Download()
    {
        foreach (var label in labels)
        {
            var size = World.Content.MissingSize(label);
            yield return size.Task;
            World.Logger.Info($"[AddressableLoadManager] {label} size : {size.Result / 1_048_576}");
        }
        yield return Wait.Seconds(1);
    }

    public void DeleteAddressableCaches()
    {
        foreach (var key in keys) World.Content.ClearFetched(key);
    }
}

namespace GameCore.AdressableManagement;

/// <summary>
/// Fetches what a battle needs while its player is still searching: no match begins with a download. Loading it takes a moment
/// only, and is left to the battle's scene.
/// </summary>
public static class AssetPreloader
{
    sealed class State
    {
        public Task? PreloadTask;
    }

    /// <summary>Ends in any case; the scene fetches anew what could not be had.</summary>
    public static Task? PreloadTask => World.Current.Slot<State>().PreloadTask;

    public static void PreloadDeckAssetsClient()
    {
        var (content, arena) = (World.Current.Content, ProfileSystem.ProfileManager.Instance.CurrentArena?.MapID ?? 0);
        var map = MapDatabase.Instance.allMaps[arena].mapReference;
        World.Current.Slot<State>().PreloadTask = Task.WhenAll(content.Download("Battle").Task, content.Download(map.Key).Task);
    }
}

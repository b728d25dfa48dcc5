namespace GameCore.AdressableManagement;

/// <summary>
/// Brings what a battle needs before its scene asks for it: no match begins with a download, and whoever has joined a server finds
/// units and spells in memory.
/// </summary>
public static class AssetPreloader
{
    sealed class State
    {
        public Task? PreloadTask;
    }

    /// <summary>Ends in any case; the scene brings anew what could not be had.</summary>
    public static Task? PreloadTask
    {
        get => World.Current.Slot<State>().PreloadTask;
        private set => World.Current.Slot<State>().PreloadTask = value;
    }

    /// <summary>The player begins to search.</summary>
    public static void FetchBattle()
    {
        var (content, arena) = (World.Current.Content, ProfileSystem.ProfileManager.Instance.CurrentArena?.MapID ?? 0);
        var map = MapDatabase.Instance.allMaps[arena].mapReference;
        PreloadTask = Task.WhenAll(content.Download("Battle").Task, content.Download(map.Key).Task);
    }

    /// <summary>A server has been found. Nobody knows yet what the opponent brings: it may be any card.</summary>
    public static void PreloadDeckAssetsClient() => PreloadTask = Load(PreloadTask);

    static async Task Load(Task? fetched)
    {
        try
        {
            if (fetched is not null) await fetched;
            await BattleScene.LoadCards(AllCardsList.Instance?.AllCards ?? []);
        }
        catch (Exception error)
        {
            Log.Error($"ClientAssetPreloader: Preload decks error. {error.Message}");
        }
    }
}

namespace PoolSystem;

/// <summary>Which pool packs a scene has.</summary>
public sealed class PoolProfile : Asset
{
    const string Folder = "ScriptableObjects/Pools/PoolProfiles/";

    public List<string> poolPackNames = [];

    /// <summary>The profile named after a scene, or else the one that serves all others.</summary>
    public static PoolProfile? Of(string sceneName)
    {
        if (World.Current.Settings.Load<PoolProfile>(Folder + sceneName) is { } own) return own;
        World.Current.Logger.Warning("Scene doesnt have a PoolProfile Using FallbackPoolProfile");
        return World.Current.Settings.Load<PoolProfile>(Folder + "FallbackPoolProfile");
    }

    public List<PoolPack> LoadReferenceFromInGameResources()
    {
        var found = new List<PoolPack>();
        foreach (var name in poolPackNames)
        {
            if (InGameResources.Instance?.poolPacks.Find(pack => pack.Name == name) is { } pack) found.Add(pack);
            else World.Current.Logger.Error($"Pool Pack Reference cant be found in InGameResources: {name}");
        }
        return found;
    }
}

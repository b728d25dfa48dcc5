using System.Diagnostics.CodeAnalysis;

namespace GameCore.AdressableManagement;

/// <summary>
/// Loads assets for scenes and gives them back when the scene is left. "SplashScreen" stands for the whole run.
/// </summary>
public sealed partial class AddressableManager : PersistentAutoGlobalEventListenerSingleton<AddressableManager>
{
    /// <summary>
    /// Starts a load. When it succeeds, the asset is held for the scene; no name means the active one.
    /// </summary>
    public static ContentHandle<T> LoadAssetAsync<T>(AssetReference key, string sceneName) where T : Asset
    {
        var loading = Now.ReferencesCurrentlyLoading;
        var load = key.Load<T>();
        loading[key] = load.Task;
        load.Completed += _ =>
        {
            if (loading.GetValueOrDefault(key) == load.Task) loading.Remove(key);
            if (load.Result is { } asset) AddAssetToDictionary(new(key, asset, key.Key, sceneName), sceneName);
        };
        return load;
    }

    /// <summary>Loads an asset that no scene holds yet, after whoever is loading it already.</summary>
    public static async Task<T?> LoadAssetAsyncTask<T>(AssetReference key, string sceneName) where T : Asset
    {
        while (Now.ReferencesCurrentlyLoading.TryGetValue(key, out var running)) await running;
        return TryGetLoadedAssetFromMemory(key, out var entry) && entry.Object is T known
            ? known
            : await LoadAssetAsync<T>(key, sceneName);
    }

    /// <summary>
    /// Loads an asset into a table, and has the next scene switch wait for it. What is in the table already is not
    /// loaded again; the task is then that of the load under way.
    /// </summary>
    public static Task LoadInto<T>(Dictionary<AssetReference, T?> table, AssetReference reference, string sceneName,
        List<Task>? tasks = null, Action<T?>? loaded = null) where T : Asset
    {
        if (!table.TryAdd(reference, null))
            return Now.ReferencesCurrentlyLoading.GetValueOrDefault(reference) ?? Task.CompletedTask;
        var load = LoadAssetAsync<T>(reference, sceneName);
        load.Completed += _ =>
        {
            table[reference] = load.Result;
            loaded?.Invoke(load.Result);
        };
        (tasks ?? LoadTasks).Add(load.Task);
        return load.Task;
    }

    public static void AddAssetToDictionary(AddressableObjectInMemory entry, string sceneName)
    {
        if (sceneName.Length == 0) sceneName = World.Current.Scenes.Active.Name;
        if (!Now.LoadedSceneObjects.TryGetValue(sceneName, out var held)) Now.LoadedSceneObjects[sceneName] = held = [];
        held.Add(entry);
    }

    /// <summary>What is held for a scene, in the order of its loading.</summary>
    public static IReadOnlyList<AddressableObjectInMemory> HeldFor(string sceneName) =>
        Now.LoadedSceneObjects.GetValueOrDefault(sceneName) ?? [];

    public static bool TryGetLoadedAssetFromMemory(AssetReference reference,
        [NotNullWhen(true)] out AddressableObjectInMemory? entry)
    {
        entry = Now.LoadedSceneObjects.Values.SelectMany(held => held)
            .FirstOrDefault(e => e.AddressableReference == reference);
        return entry is not null;
    }

    /// <summary>Forgets all entries of an asset and tells how many there were.</summary>
    public static int RemoveAssetFromDictionary(Asset asset) =>
        Now.LoadedSceneObjects.Values.Sum(held => held.RemoveAll(entry => ReferenceEquals(entry.Object, asset)));

    /// <summary>Gives an asset back before its scene is left.</summary>
    public static void ReleaseSingleAsset(Asset asset)
    {
        for (var claims = RemoveAssetFromDictionary(asset); claims > 0; claims--) World.Current.Content.Release(asset);
    }

    /// <summary>Gives back all assets of a table and empties it.</summary>
    public static void ReleaseAssetsInDictionary<TKey, TAsset>(Dictionary<TKey, TAsset?> table)
        where TKey : notnull where TAsset : Asset
    {
        foreach (var asset in table.Values)
            if (asset.Exists()) World.Current.Content.Release(asset);
        table.Clear();
    }

    /// <summary>
    /// Gives back all that is held for a scene. What some object still uses stays in memory until it is done.
    /// </summary>
    public static void ReleaseReferencesForScene(string sceneName)
    {
        if (sceneName == BattleScene.Name)
        {
            AddressableMapDictionary.Clear();
            ZarnPrefabDictionary.Clear();
            PopupPrefabDictionary.Clear();
        }
        UIAtlases.Clear();
        AddressableBackgroundDictionary.Clear();
        ChestSprites.Clear();
        LoadedAudioClips.Clear();
        AddressableSpriteDictionary.Clear();

        if (Now.LoadedSceneObjects.Remove(sceneName, out var held))
            foreach (var entry in held) World.Current.Content.Release(entry.Object);
        World.Current.Content.UnloadUnused();
    }

    /// <summary>Leaves one scene, as far as assets are concerned, and starts the loads of the next.</summary>
    public static void OnActiveSceneChanged(string current, string next)
    {
        if (current != next)
        {
            if (current is not ("" or SplashScreen.Name)) ReleaseReferencesForScene(current);
            if (current == BattleScene.Lesson) ReleaseReferencesForScene(BattleScene.Name); // under which its match was loaded
            Now.ReleaseComplete?.Invoke(current);
            LastReleasedSceneName = current;
            var callback = OnSceneReleasedCallback;
            OnSceneReleasedCallback = null;
            callback?.Invoke();
            LoadAssetsForScene(next);
        }
        Now.CurrentSceneName = next;
    }
}

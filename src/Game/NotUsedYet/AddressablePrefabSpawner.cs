using static GameCore.SceneLoaderManager;

namespace GameCore.AdressableManagement;

/// <summary>Loads a template and places a copy of it when its object comes alive.</summary>
public sealed class AddressablePrefabSpawner : Scenelet
{
    public enum AssetType { UnitAsset, SceneAsset }

    public enum SpawnType { Awake, Start, OnEnable, Delayed }

    /// <summary>Units are placed below the spawner, what belongs to the scene at its root.</summary>
    public AssetType assetType;
    public required AssetReference AddressableReference { get; set; }
    public SceneNames sceneName = SceneNames.GameScene;
    public SpawnType spawnTime;
    public float delay = 1;

    Template? _loadedObject;

    /// <summary>The running or finished load; none before the first.</summary>
    public Task? LoadTask { get; private set; }

    public bool LoadsSceneAsset => assetType == AssetType.SceneAsset;

    protected override void OnCreated()
    {
        if (spawnTime == SpawnType.Awake) SpawnAsset();
    }

    protected override void OnEnabled()
    {
        if (spawnTime == SpawnType.OnEnable) SpawnAsset();
    }

    protected override void OnStart()
    {
        if (spawnTime == SpawnType.Start) SpawnAsset();
        if (spawnTime == SpawnType.Delayed) Delay(delay, SpawnAsset);
    }

    protected override void OnDestroyed()
    {
        if (_loadedObject.Exists()) AddressableManager.ReleaseSingleAsset(_loadedObject);
    }

    public void SpawnAsset() => LoadTask = Spawn();

    async Task Spawn()
    {
        var template = await AddressableReference.LoadAssetAsyncTaskIM<Template>(sceneName.ToString());
        if (template is null || IsDestroyed) return; // the load has said why
        _loadedObject = template;
        template.InstantiateIn(LoadsSceneAsset ? null : Self);
    }
}

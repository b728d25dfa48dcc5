namespace GameCore.AdressableManagement;

/// <summary>What each scene needs beyond its own objects.</summary>
public sealed partial class AddressableManager
{
    static void LogLoaded(string text)
    {
        if (AddressableAssetDownloader.AllowLogs) Engine.Log.Info($"[AddressableAssetDownloader] Loaded {text}");
    }

    public static void LoadAssetsForScene(string scene)
    {
        if (Architecture.IsStandaloneServer) return;
        _ = LoadChestSprites(scene);
        LoadUnitSounds(scene);
        if (scene == MainScene.Name) LoadCardSprites(scene);
    }

    /// <summary>What the whole run needs.</summary>
    public static void LoadCommonAssets()
    {
        if (Architecture.IsStandaloneServer) return;
        UISounds.Instance?.LoadSounds();
        LoadTextures();
    }

    /// <summary>Starts the next scene's loads while the present one is still shown.</summary>
    public static void PreloadSceneAssets(string nextScene) => OnActiveSceneChanged(Now.CurrentSceneName, nextScene);

    public static Task LoadSingleMap(int mapIndex) => LoadSingleMapServer(mapIndex, GameModeManager.CurrentGameMode);

    /// <summary>Ends when the map is there, also when somebody else asked for it first.</summary>
    public static Task LoadSingleMapServer(int mapIndex, GameMode mode)
    {
        if (mode == GameMode.CaptureArea) mapIndex = CaptureAreaSceneSetupManager.Instance._staticMapId ?? mapIndex;
        var map = MapDatabase.Instance.allMaps[mapIndex];
        return LoadInto(AddressableMapDictionary, map.mapReference, BattleScene.Name, loaded: _ =>
        {
            LogLoaded($"Map : {map.mapName}");
            if (AddressableAssetDownloader.AllowLogs)
                CustomServerLogger.Log($"[AddressableAssetDownloader] Loaded Map : {map.mapName}");
            CustomServerLogger.Log("AdressableAssetDownloader: LoadMapsDone()");
        });
    }

    public static void LoadTextures()
    {
        foreach (var background in BackgroundDatabase.Instance.Textures)
            LoadInto(AddressableTextureDictionary, background.backgroundReference, SplashScreen.Name,
                loaded: _ => LogLoaded($"Texture : {background.backgroundName}"));
    }

    public static void LoadAtlasesForScene(string scene)
    {
        foreach (var item in SpriteDatabase.Instance.GetSpriteDatabaseItemsBySceneName(scene))
            LoadInto(UIAtlases, item.Reference, scene, loaded: _ => LogLoaded($"Atlas : {item}"));
    }

    /// <summary>Loads the small pictures of some cards, or of all. Who shows a card large brings its other one.</summary>
    public static void LoadCardSprites(string scene, IEnumerable<Card?>? cards = null)
    {
        foreach (var card in cards ?? AllCardsList.Instance?.AllCards ?? [])
            if (card?.ArtReference is { IsValid: true } art)
                LoadInto(AddressableSpriteDictionary, art, scene, loaded: _ => LogLoaded($"art sprite : {card.Name}"));
    }

    public static void LoadUnitSounds(string scene)
    {
        if (scene is not (BattleScene.Name or BattleScene.Lesson)) return;
        LoadTurretsSounds();
        foreach (var card in AllCardsList.Instance?.AllCards ?? []) card.unitAudioProfile?.LoadAllSounds();
    }

    public static void LoadTurretsSounds()
    {
        const string folder = "ScriptableObjects/Audio/UnitAudioProfiles";
        foreach (var tower in (string[])["TowerBlue", "BaseBlue", "FlamethrowerTower"])
            World.Current.Settings.Load<UnitAudioProfile>($"{folder}/{tower}")?.LoadAllSounds();
    }

    /// <summary>Ends when the chests show their pictures.</summary>
    public static async Task LoadChestSprites(string scene)
    {
        if (scene != MainScene.Name || ChestData.Instance is not { } chests) return;
        await chests.LoadChestSprites(LoadTasks);
        await Task.WhenAll([.. LoadTasks]);
        chests.SetChestDatas();
    }

    void OnAllCardDataLoaded()
    {
        if (Now.CommonAssetsLoaded) return;
        Now.CommonAssetsLoaded = true;
        LoadCommonAssets();
    }

    /// <summary>
    /// A player who skips the tutorial comes to the menu next: its assets load while the splash is shown.
    /// </summary>
    void OnTutorialChecked(bool enterTutorial)
    {
        if (!Now.TutorialChecked && !enterTutorial) PreloadSceneAssets(MainScene.Name);
        Now.TutorialChecked = true;
    }
}

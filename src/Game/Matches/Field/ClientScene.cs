using _Scripts.GameCore.Multiplayer;
using CameraSystem;
using ChestSystem;
using Engine.Graphics;
using Engine.Interface;
using Game.Presentation;
using GameCore.Tutorial;
using GameStateSystem;
using Models;
using PoolSystem;

namespace GameCore.Multiplayer;

/// <summary>What a player's battle scene has beyond the field itself: a view of it, a display, and a hand.</summary>
static class ClientScene
{
    /// <summary>The whole field stands between the clock and the hand.</summary>
    static readonly Vector3 viewpoint = new(0, 44, -33.1f), angles = new(57, 0, 0);

    /// <summary>The place on the ground in the middle of that view.</summary>
    static readonly Vector3 gaze = new(0, 0, viewpoint.Z + viewpoint.Y / MathF.Tan(angles.X * MathF.PI / 180));

    static readonly List<FOVSelection> views = [new(0.45f, 51.5f), new(0.5f, 46.7f), new(0.56f, 42.2f)];

    /// <summary>All that the display shows; the scene claims it.</summary>
    public static IEnumerable<string> Needs(World world) => world.Options.IsHeadless ? []
        :
        [
            "pictures/icons", .. TutorialSheet.Needs, .. BattleSounds.Needs, .. BackgroundDatabase.Faces(world),
            .. ChestPictures.All, .. UnitMaterials.Keys, .. EffectFiles.Needs(world), .. CoinDropper.Needs,
        ];

    /// <summary>The map of the match, and the cards that its player can hold or build.</summary>
    public static Task LoadPictures() => Task.WhenAll(ClientPlayerManager.Deck
        .Concat(ConstructableTowers.Of(AllCardsList.Instance).ConstructableTowerList.Select(static tower => tower.TowerCard))
        .Select(static card => card.ArtReference).OfType<AssetReference>().Distinct()
        .Select(static art => (Task)AddressableManager.LoadAssetAsyncTask<Sprite>(art, BattleScene.Name))
        .Append(AddressableManager.LoadSingleMap(SceneSetupManager.MapIndex)));

    /// <summary>Nobody waits for sounds: who comes before them is silent.</summary>
    public static void LoadSounds()
    {
        foreach (var unit in World.Current.Settings.LoadAll<UnitAudioProfile>(UnitSounds.Folder)) unit.LoadAllSounds();
    }

    public static IEnumerable<SceneObject> Build(SceneSetupManager setup)
    {
        var hud = new BattleHud();
        var display = hud.Build();
        var aim = new SceneObject("Aim") { new CameraAimManager() }.At(gaze);
        var view = new VirtualCamera { FieldOfView = 42, LookAt = aim, LookAtShare = 0.15f };
        var (camera, haze) = (new Camera(), new SunHaze());
        var home = new SceneObject("Home").At(viewpoint, angles);
        var track = new DollyTrack { Points = [viewpoint, viewpoint + new Vector3(0, -0.6f, 0.9f), viewpoint + new Vector3(0, -1.4f, 1.9f)] };
        var rig = new SceneObject("CameraSetup")
        {
            home, new StartGameCameraAnimation { Home = home }.Self, new SceneObject("Track") { track }, aim,
            new SceneObject("Follow") { new CameraFollowManager { worldZeroTransform = setup.Self } },
            new SceneObject("Camera") { camera, new PostProcessing(), haze, new ClientQualitySettings { ppLayer = haze } },
            new SceneObject("View")
            {
                view, new TrackedDolly { Track = track, Speed = 0.8f },
                new CameraUnitFollowManager { cameraDefaultPosition = home, worldZeroTransform = setup.Self },
            }.At(viewpoint, angles),
            new SceneObject("CameraManager")
            {
                new CameraManager { mainCamera = camera, mainVirtualCamera = view, fovSelectionList = views }, new AdvertyInitializer(),
            },
        };
        var (map, overlay) = (new SceneObject("Map"), Elements.Sheet("Overlay", 1, new BattleOverlay(), new GhostLabel()));
        if (GameModeManager.CurrentGameMode == GameMode.CaptureArea && setup.towersList is { } towers)
        {
            display.Add(new TowerSpawner { blockCanvas = hud.Canvas, Menu = new(towers) }.Self);
            overlay.With(Elements.Layer("BuildSigns", new BuildSigns { Cost = towers.ConstructableTowerList.Min(static tower => tower.TowerCard.manaCost) }));
        }
        (setup.cameraSetupTransform, setup.mapParentTransform) = (rig, map);
        (setup.clientCanvas, setup.cardSlots, setup.nextCardSlot) = (hud.Canvas, hud.Slots, hud.Next);
        return
        [
            new SceneObject("State")
            {
                new GameStateChanger { newState = GameState.LevelState }, new GameSceneAnalyticsEvent(), new TotalMatchAnalyticsEvent()
            },
            rig,
            map,
            new SceneObject("Evening") { new EveningLight() }.At(new(0, 11, 0)),
            new SceneObject("Events") { new GlobalEntityEventListener() },
            new SceneObject("Pools") { new ObjectPooler { extraPools = [CoinDropper.Coins] } },
            new SceneObject("StandIns") { new StandIns() },
            new PlacementGrid().Self,
            overlay,
            display,
            hud.EndSheet,
            .. TutorialManager.IsTutorialActive ? [TutorialSheet.InBattle(hud.Hand)] : Array.Empty<SceneObject>(),
            new SceneObject("Hand") { new CardController(), new UnitSpawner { blockCanvas = hud.Canvas } },
        ];
    }
}

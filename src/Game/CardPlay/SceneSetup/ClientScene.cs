using CameraSystem;
using Engine.Graphics;
using Engine.Interface;
using Game.Presentation;
using GameCore.Audio;
using GameCore.UI;
using Units;

namespace GameCore.Multiplayer;

/// <summary>What a player's battle scene has beyond the field itself: a view of it, a display, and a hand.</summary>
static class ClientScene
{
    /// <summary>The whole field stands between the clock and the hand.</summary>
    static readonly Vector3 viewpoint = new(0, 44, -33.1f), angles = new(57, 0, 0);

    static readonly List<FOVSelection> views = [new(0.45f, 51.5f), new(0.5f, 46.7f), new(0.56f, 42.2f)];

    /// <summary>All that the display shows; the scene claims it.</summary>
    public static IEnumerable<string> Needs(World world) => world.Options.IsHeadless ? []
        :
        [
            "pictures/icons", .. BattleSounds.Needs, .. CardFaces.All(world),
            .. UnitMaterials.Keys, .. EffectFiles.Needs(world),
            .. world.Content.Keys.Where(key => key.StartsWith("maps/", StringComparison.Ordinal)),
        ];

    /// <summary>Nobody waits for sounds: who comes before them is silent.</summary>
    public static void LoadSounds()
    {
        foreach (var unit in World.Current.Assets.LoadAll<UnitAudioProfile>(UnitSounds.Folder)) unit.LoadAllSounds();
    }

    public static IEnumerable<SceneObject> Build(SceneSetupManager setup)
    {
        var hud = new BattleHud();
        var display = hud.Build();
        var view = new VirtualCamera { FieldOfView = 42 };
        var camera = new Camera();
        var rig = new SceneObject("CameraSetup")
        {
            new SceneObject("Camera") { camera, new PostProcessing() },
            new SceneObject("View") { view }.At(viewpoint, angles),
            new SceneObject("CameraManager")
            {
                new CameraManager { mainCamera = camera, mainVirtualCamera = view, fovSelectionList = views },
            },
        };
        var map = new SceneObject("Map");
        (setup.cameraSetupTransform, setup.mapParentTransform) = (rig, map);
        (setup.clientCanvas, setup.cardSlots, setup.nextCardSlot) = (hud.Canvas, hud.Slots, hud.Next);
        return
        [
            rig, map, new SceneObject("Events") { new GlobalEntityEventListener() },
            new SceneObject("StandIns") { new StandIns() }, new PlacementGrid().Self,
            Elements.Sheet("Overlay", 1, new BattleOverlay(), new GhostLabel()),
            display, new SceneObject("Hand") { new CardController(), new UnitSpawner { blockCanvas = hud.Canvas } },
        ];
    }
}

using Engine.Graphics;
using Engine.Sound;

namespace GameCore.AdressableManagement;

/// <summary>
/// What is loaded, for code that needs it at once. A key is in its table from the moment its load starts, its value
/// from the moment it is there.
/// </summary>
public sealed partial class AddressableManager
{
    sealed class State
    {
        public readonly Dictionary<string, List<AddressableObjectInMemory>> LoadedSceneObjects = [];
        public readonly Dictionary<AssetReference, Task> ReferencesCurrentlyLoading = [];
        public readonly Dictionary<AssetReference, Template?> Maps = [], Popups = [];
        public readonly Dictionary<AssetReference, Sprite?> Sprites = [], Backgrounds = [], Chests = [];
        public readonly Dictionary<AssetReference, Texture?> Textures = [];
        public readonly Dictionary<AssetReference, AudioClip?> AudioClips = [], UISounds = [];
        public readonly Dictionary<AssetReference, SpriteAtlas?> Atlases = [];
        public readonly Dictionary<int, Template> ZarnPrefabs = [];
        public readonly List<Task> LoadTasks = [];
        public string CurrentSceneName = SplashScreen.Name, LastReleasedSceneName = "", QueuedZarnSceneName = "";
        public Action<string>? ReleaseComplete;
        public Action? OnSceneReleased;
        public bool CommonAssetsLoaded, TutorialChecked;

        public Task LastSwitch = Task.CompletedTask;
        public string Target = "";
        public SwitchKind Switching;
        public SceneLoad? SceneLoad;
        public TaskCompletionSource ZarnSceneLoaded = new();
    }

    // The tables are there whether or not the manager's scene object is: a match server has none.
    static State Now => World.Current.Slot<State>();

    // Emptied when "GameScene" is released.
    public static Dictionary<AssetReference, Template?> AddressableMapDictionary => Now.Maps;
    public static Dictionary<AssetReference, Template?> PopupPrefabDictionary => Now.Popups;

    /// <summary>Networked templates by their id.</summary>
    public static Dictionary<int, Template> ZarnPrefabDictionary => Now.ZarnPrefabs;

    // Emptied when any scene is released.
    public static Dictionary<AssetReference, Sprite?> AddressableSpriteDictionary => Now.Sprites;
    public static Dictionary<AssetReference, Sprite?> AddressableBackgroundDictionary => Now.Backgrounds;
    public static Dictionary<AssetReference, Sprite?> ChestSprites => Now.Chests;
    public static Dictionary<AssetReference, AudioClip?> LoadedAudioClips => Now.AudioClips;
    public static Dictionary<AssetReference, SpriteAtlas?> UIAtlases => Now.Atlases;

    // Never emptied.
    public static Dictionary<AssetReference, Texture?> AddressableTextureDictionary => Now.Textures;
    public static Dictionary<AssetReference, AudioClip?> LoadedUISounds => Now.UISounds;

    /// <summary>The loads that the next scene switch waits for.</summary>
    public static List<Task> LoadTasks => Now.LoadTasks;

    public static string LastReleasedSceneName
    {
        get => Now.LastReleasedSceneName;
        set => Now.LastReleasedSceneName = value;
    }

    /// <summary>Called once, after the next release.</summary>
    public static Action? OnSceneReleasedCallback
    {
        get => Now.OnSceneReleased;
        set => Now.OnSceneReleased = value;
    }

    /// <summary>A scene was left and its assets are released.</summary>
    public static event Action<string> ReleaseCompleteEvent
    {
        add => Now.ReleaseComplete += value;
        remove => Now.ReleaseComplete -= value;
    }
}

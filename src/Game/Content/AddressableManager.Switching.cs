using _Utilities;
using Engine.Sound;
using GameCore.Tutorial;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using static System.Threading.Tasks.ConfigureAwaitOptions;

namespace GameCore.AdressableManagement;

/// <summary>
/// Changes of the main scene. The loading scene is shown while the old assets go and the new ones come. One switch runs
/// at a time, and one that fails never leaves the player on the loading scene without a way on.
/// </summary>
public sealed partial class AddressableManager
{
    enum SwitchKind { None, Scene, Network }

    /// <summary>For so many seconds a loading scene would only flash up.</summary>
    const double NearlyThere = 1;

    protected override async void OnCreated()
    {
        if (CommandLine.Current.IsDedicatedServer)
        {
            Self.Destroy();
            return;
        }
        base.OnCreated();
        if (Self.IsDestroyed) return; // a second one
        SetCallbacks();
        await AsyncHelper.WaitWhile(() => !ThirdPartyServiceManager.InstanceAwake);
        await ThirdPartyServiceManager.ServiceCheckingTask;
        LoadAddressableScene(MainScene.Name, preloaded: true);
    }

    protected override void OnStart()
    {
        AllCardsList.AllCardsLoaded += OnAllCardDataLoaded;
        TutorialManager.TutorialChecked += OnTutorialChecked;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        AllCardsList.AllCardsLoaded -= OnAllCardDataLoaded;
        TutorialManager.TutorialChecked -= OnTutorialChecked;
    }

    /// <summary>Lends loads to those who can't know this class.</summary>
    public static void SetCallbacks()
    {
        GameStateAudioController.AddressableLoaderCallback = LoadAssetAsyncTask<AudioClip>;
        _ = SceneLoaderManager.Instance; // it knows the scene of each state
        WalletConnect.MainSceneLoaderCallback += () => LoadAddressableScene(MainScene.Name);
        WalletConnect.WalletSceneLoaderCallback += () => LoadAddressableScene(Game.Wallet.WalletScenes.Choice);
    }

    /// <summary>
    /// Goes to a scene. With <paramref name="preloaded"/> its assets are on their way already; when they have arrived,
    /// there is nothing to show a loading scene for.
    /// </summary>
    public static async void LoadAddressableScene(string nextSceneName, bool preloaded = false)
    {
        if (!Now.LastSwitch.IsCompleted && Now.Target == nextSceneName) return;
        try
        {
            await Switch(SwitchKind.Scene, nextSceneName, async () =>
            {
                if (preloaded) await Task.WhenAny(PendingLoads(), World.Current.Scheduler.Delay(NearlyThere, realTime: true));
                if (!preloaded || LoadTasks.Exists(static task => !task.IsCompleted)) await World.Current.Scenes.Load(LoadingScene.Name);
                if (!preloaded) OnActiveSceneChanged(Now.CurrentSceneName, nextSceneName);
                if (nextSceneName == MainScene.Name) InventoryManager.Instance?.UpdateInventory();
                await PendingLoads();
                await Enter(nextSceneName);
            });
        }
        catch (Exception error)
        {
            Engine.Log.Exception(error);
            if (nextSceneName != MainScene.Name) LoadAddressableScene(MainScene.Name);
            else
            {
                if (LoadingSceneController.Instance is null) await World.Current.Scenes.Load(LoadingScene.Name); // so far none was needed
                LoadingSceneController.Instance?.OfferRetry(() => LoadAddressableScene(MainScene.Name));
            }
        }
    }

    public static void LoadScene(string nextSceneName) => LoadAddressableScene(nextSceneName);

    /// <summary>Takes all peers to a scene. Ends when this one has loaded it.</summary>
    public static async Task LoadZarnScene(string nextSceneName, bool loadWithoutAssets = false)
    {
        try
        {
            await Switch(SwitchKind.Network, nextSceneName, async () =>
            {
                OnActiveSceneChanged(Now.CurrentSceneName, nextSceneName);
                var loading = World.Current.Scenes.Load(LoadingScene.Name);
                if (!loadWithoutAssets)
                {
                    await loading;
                    await PendingLoads();
                }
                var loaded = ZarnSceneLoadTask(nextSceneName);
                if (await Network.Current.LoadScene(nextSceneName) is null) throw Failed(nextSceneName);
                await loaded;
            });
        }
        catch
        {
            LoadAddressableScene(MainScene.Name);
            throw;
        }
    }

    /// <summary>Ends when the network layer tells that this peer has loaded a scene.</summary>
    public static Task ZarnSceneLoadTask(string sceneName)
    {
        Now.ZarnSceneLoaded = new();
        Now.QueuedZarnSceneName = sceneName;
        return Now.ZarnSceneLoaded.Task;
    }

    /// <summary>A peer that enters the matchmaking scene leaves its menu: the match's assets come next.</summary>
    protected override void OnSceneLoadLocalBegin(string scene)
    {
        base.OnSceneLoadLocalBegin(scene);
        if (scene == VersusScreen.Name) OnActiveSceneChanged(Now.CurrentSceneName, BattleScene.Name);
    }

    protected override void OnSceneLoadLocalDone(string scene)
    {
        base.OnSceneLoadLocalDone(scene);
        if (Now.QueuedZarnSceneName != scene) return;
        Now.QueuedZarnSceneName = "";
        Now.ZarnSceneLoaded.TrySetResult();
    }

    static async Task Switch(SwitchKind kind, string target, Func<Task> steps)
    {
        var (last, ended) = (Now.LastSwitch, new TaskCompletionSource());
        (Now.LastSwitch, Now.Target) = (ended.Task, target);
        await last;
        Now.Switching = kind;
        try
        {
            await steps();
        }
        finally
        {
            Now.Switching = SwitchKind.None;
            Now.SceneLoad = null;
            ended.SetResult();
        }
    }

    /// <summary>Waits for everything that is loading, however it ends, and for what it starts in turn.</summary>
    static async Task PendingLoads()
    {
        while (LoadTasks.Find(task => !task.IsCompleted) is { } task)
            await task.ConfigureAwait(ContinueOnCapturedContext | SuppressThrowing);
        LoadTasks.Clear();
    }

    static async Task Enter(string sceneName)
    {
        Now.SceneLoad = World.Current.Scenes.Load(sceneName);
        if (await Now.SceneLoad is null) throw Failed(sceneName);
    }

    static InvalidOperationException Failed(string sceneName) => new($"The switch to {sceneName} failed.");

    protected override void OnUpdate()
    {
        if (Now.Switching == SwitchKind.None || LoadingSceneController.Instance is not { SceneLoaded: true } display)
            return;
        var sceneProgress = Now.Switching == SwitchKind.Network ? 1 : Now.SceneLoad?.Progress ?? 0;
        display.SetLoadingPercentage(CalculateTotalPercentage(sceneProgress));
    }

    /// <summary>The assets fill the first 70 percent, the scene itself the rest.</summary>
    public float CalculateTotalPercentage(float sceneProgress)
    {
        var finished = LoadTasks.Count == 0 ? 1 : (float)LoadTasks.Count(task => task.IsCompleted) / LoadTasks.Count;
        return 0.7f * finished + 0.3f * (sceneProgress > 0.98f ? 1 : sceneProgress);
    }
}

using GameCore.AdressableManagement;

namespace Game.Tests.Foundation;

/// <summary>Which scene holds which asset, and for how long.</summary>
public class AddressableManagerTests : TestWorld
{
    readonly Dictionary<string, int> made = [];
    readonly List<string> released = [];

    public AddressableManagerTests() =>
        world.Run(() => AddressableManager.ReleaseCompleteEvent += released.Add);

    sealed class Note : Asset;

    AssetReference Defined(string key)
    {
        world.Content.Define(key, () =>
        {
            made[key] = made.GetValueOrDefault(key) + 1;
            return new Note();
        });
        return world.Content.Reference(key);
    }

    T In<T>(Func<T> work)
    {
        T result = default!;
        world.Run(() => result = work());
        return result;
    }

    static T Done<T>(Task<T> task)
    {
        Assert.True(task.IsCompleted);
        return task.Result;
    }

    /// <summary>The scenes under whose names an asset is held.</summary>
    string Holders(AssetReference reference)
    {
        string[] scenes = ["SplashScreen", "MainScene", "GameScene", "Empty"];
        return In(() => string.Join(' ', scenes.Where(scene =>
            AddressableManager.HeldFor(scene).Any(entry => entry.AddressableReference == reference))));
    }

    void Change(string from, string to) => world.Run(() => AddressableManager.OnActiveSceneChanged(from, to));

    [Fact]
    public void Two_awaitable_requests_in_one_frame_load_once()
    {
        var note = Defined("note");
        var first = In(() => AddressableManager.LoadAssetAsyncTask<Note>(note, "GameScene"));
        var second = In(() => note.LoadAssetAsyncTaskIM<Note>("MainScene"));
        world.Step();
        Assert.Same(Done(first), Done(second));
        Assert.Equal(1, made["note"]);
        Assert.Equal("GameScene", Holders(note));
    }

    [Fact]
    public void What_is_held_for_the_whole_run_survives_every_scene()
    {
        var note = Defined("note");
        var asset = In(() => AddressableManager.LoadAssetAsyncTask<Note>(note, "SplashScreen"));
        world.Step();
        Assert.Same(Done(asset), Done(In(() => AddressableManager.LoadAssetAsyncTask<Note>(note, "GameScene"))));
        Change("GameScene", "MainScene");
        Assert.Equal("SplashScreen", Holders(note));
    }

    [Fact]
    public void Leaving_a_scene_releases_its_assets_and_tells_so_once()
    {
        var (menu, match) = (Defined("menu"), Defined("match"));
        world.Run(() =>
        {
            menu.LoadAssetAsyncIM<Note>("MainScene");
            match.LoadAssetAsyncIM<Note>("GameScene");
            AddressableManager.OnSceneReleasedCallback = () => released.Add("callback");
        });
        world.Step();
        Change("MainScene", "GameScene");
        Change("GameScene", "GameScene");
        Assert.Equal(["MainScene", "callback"], released);
        Assert.Equal(("", "GameScene"), (Holders(menu), Holders(match)));
        Assert.Equal("MainScene", In(() => AddressableManager.LastReleasedSceneName));
        Change("TutorialScene", "MainScene"); // its match was loaded for "GameScene"
        Assert.Equal("", Holders(match));
        Assert.Equal(["MainScene", "callback", "TutorialScene"], released);
        Assert.Null(world.Content.Find<Note>("menu")); // nor is it in memory any more
    }

    [Fact]
    public void An_asset_without_a_scene_belongs_to_the_active_one_and_a_released_one_to_none()
    {
        var note = Defined("note");
        var asset = In(() => note.LoadAssetAsyncIM<Note>(""));
        In(() => note.LoadAssetAsyncIM<Note>("GameScene"));
        world.Step();
        Assert.Equal("GameScene Empty", Holders(note));
        world.Run(() => AddressableManager.ReleaseSingleAsset(asset.Result!));
        Assert.Equal("", Holders(note));
    }

    [Fact]
    public void A_failed_load_holds_nothing_and_the_next_request_tries_again()
    {
        var missing = world.Content.Reference("missing");
        var first = In(() => missing.LoadAssetAsyncTaskIM<Note>("GameScene"));
        world.Step();
        Assert.Null(Done(first));
        Defined("missing");
        var second = In(() => missing.LoadAssetAsyncTaskIM<Note>("GameScene"));
        world.Step();
        Assert.NotNull(Done(second));
    }
}

using Engine.Graphics;
using GameCore;
using GameCore.AdressableManagement;
using GameCore.Multiplayer;
using VelnorHttpService;

namespace Game.Tests.Foundation;

/// <summary>What is loaded for which scene.</summary>
public class SceneLoaderTests : TestWorld
{
    readonly List<Card> cards = [];

    public SceneLoaderTests()
    {
        for (var i = 0; i < 3; i++)
            cards.Add(new Card
            {
                Name = $"Card{i}", ArtReference = Picture($"art{i}"), ArtInfoReference = Picture($"info{i}"),
            });
        Settings(new MapDatabase { allMaps = [new("Meadow", Map("meadow")), new("Harbour", Map("harbour"))] });
        Settings(new ChestData { sprites = [Picture("chest")] });
        Settings(new BackgroundDatabase { textures = [new("Sky", Picture("sky"))] });
        Settings(new GameCore.Audio.UISounds());
        world.Run(() => AllCardsList.Instance = new AllCardsList { AllCards = cards });
    }

    void Settings<T>(T asset) where T : Asset =>
        world.Settings.Define($"ScriptableObjects/Singletons/{typeof(T).Name}", () => asset);

    AssetReference Picture(string key)
    {
        world.Content.Define(key, () => new Texture(1, 1, new byte[4]));
        return world.Content.Reference(key);
    }

    AssetReference Map(string key)
    {
        world.Content.Define(key, () => new SceneObject());
        return world.Content.Reference(key);
    }

    void Run(Action work)
    {
        world.Run(work);
        world.Step();
    }

    string Loaded<T>(Func<Dictionary<AssetReference, T?>> table) where T : class
    {
        var text = "";
        world.Run(() => text = string.Join(" ",
            table().Where(pair => pair.Value is not null).Select(pair => pair.Key.Key).Order()));
        return text;
    }

    [Fact]
    public void The_menu_gets_the_small_art_of_all_cards_and_a_match_that_of_its_decks()
    {
        Run(() => AddressableManager.OnActiveSceneChanged("SplashScreen", "MainScene"));
        Assert.Equal("art0 art1 art2", Loaded(() => AddressableManager.AddressableSpriteDictionary));
        Assert.Equal("chest", Loaded(() => AddressableManager.ChestSprites));
        Run(() => AddressableManager.OnActiveSceneChanged("MainScene", "GameScene"));
        Assert.Equal("", Loaded(() => AddressableManager.AddressableSpriteDictionary));
        Run(() => AddressableManager.LoadCardSprites("GameScene", [cards[1], cards[2], cards[1]]));
        Assert.Equal("art1 art2", Loaded(() => AddressableManager.AddressableSpriteDictionary));
    }

    [Fact]
    public void A_map_loads_once_and_every_caller_waits_for_it()
    {
        Task first = Task.CompletedTask, second = first;
        world.Run(() => (first, second) = (AddressableManager.LoadSingleMap(1), AddressableManager.LoadSingleMap(1)));
        Assert.False(first.IsCompleted || second.IsCompleted);
        world.Step();
        Assert.True(first.IsCompleted && second.IsCompleted);
        Assert.Equal("harbour", Loaded(() => AddressableManager.AddressableMapDictionary));
        Assert.Contains(log, line => line.Text == "[AddressableAssetDownloader] Loaded Map : Harbour");
        Run(() => AddressableManager.OnActiveSceneChanged("GameScene", "MainScene"));
        Assert.Equal("", Loaded(() => AddressableManager.AddressableMapDictionary));
    }

    [Fact]
    public void The_capture_area_mode_may_have_one_map_only()
    {
        Run(() =>
        {
            CaptureAreaSceneSetupManager.Instance._staticMapId = 0;
            AddressableManager.LoadSingleMapServer(1, GameMode.CaptureArea);
        });
        Assert.Equal("meadow", Loaded(() => AddressableManager.AddressableMapDictionary));
    }

    [Theory]
    [InlineData(false, "art0 art1 art2")]
    [InlineData(true, "")]
    public void A_player_who_skips_the_tutorial_gets_the_menu_loaded_behind_the_splash(bool entersTutorial,
        string expected)
    {
        world.Spawn(new SceneObject("Content") { new AddressableManager() });
        world.Step();
        Run(() => GameCore.Tutorial.TutorialManager.OnTutorialChecked(entersTutorial));
        Run(() => GameCore.Tutorial.TutorialManager.OnTutorialChecked(false));
        Assert.Equal(expected, Loaded(() => AddressableManager.AddressableSpriteDictionary));
    }

    [Fact]
    public void What_the_whole_run_needs_is_loaded_once_when_the_cards_are_known()
    {
        world.Spawn(new SceneObject("Content") { new AddressableManager() });
        world.Step();
        Run(AllCardsList.OnAllCardsLoaded);
        Assert.Equal("sky", Loaded(() => AddressableManager.AddressableTextureDictionary));
        Run(() => AddressableManager.AddressableTextureDictionary.Clear());
        Run(AllCardsList.OnAllCardsLoaded);
        Assert.Equal("", Loaded(() => AddressableManager.AddressableTextureDictionary));
    }
}

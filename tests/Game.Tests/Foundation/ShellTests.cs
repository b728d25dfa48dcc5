using Engine.Interface;
using Game.Analytics;
using GameCore;
using GameCore.AdressableManagement;
using GameCore.PanelComponents;
using PoolSystem;

namespace Game.Tests.Foundation;

/// <summary>Databases, and the small behaviours of menus and developers.</summary>
public class ShellTests : TestWorld
{
    AssetReference Reference(string key) => world.Content.Reference(key);

    [Fact]
    public void Atlases_are_found_by_scene_and_by_name()
    {
        var database = new SpriteDatabase
        {
            Items =
            [
                new("Emotes", ["GameScene", "MainScene"], Reference("emotes")),
                new("Menu", ["MainScene"], Reference("menu")),
                new("Units", ["GameScene"], Reference("units")),
            ],
        };
        Assert.Equal("Emotes Units", string.Join(' ', database.GetSpriteDatabaseItemsBySceneName("GameScene")));
        Assert.Empty(database.GetSpriteDatabaseItemsBySceneName("Game"));
        Assert.Same(Reference("menu"), database.GetAtlasReferenceByItemName("Menu"));
        Assert.Null(database.GetAtlasReferenceByItemName("menu"));
    }

    [Fact]
    public void The_map_viewer_goes_around_in_both_directions()
    {
        var maps = Enumerable.Range(0, 4).Select(i => new MapData($"Map{i}", Reference($"map{i}"))).ToList();
        world.Settings.Define("ScriptableObjects/Singletons/MapDatabase", () => new MapDatabase { allMaps = maps });
        foreach (var map in maps.Skip(1)) world.Content.Define(map.mapReference.Key, () => new SceneObject());
        world.Run(() =>
        {
            for (var i = 1; i < 4; i++) AddressableManager.LoadSingleMap(i);
        });
        world.Step();
        var viewer = world.Spawn(new SceneObject("Viewer")).Add(new ModelTestController());
        world.Step();
        Assert.Contains(log, line => line.Text.Contains("Map cannot be found"));
        var shown = new List<string>();
        foreach (var forwards in (bool[])[false, true, true])
        {
            world.Run(() => viewer.ChangeMap(forwards));
            shown.Add(string.Join(' ', viewer.maps.Where(map => map.MapObject.Active).Select(map => map.MapIndex)));
        }
        Assert.Equal(["3", "", "1"], shown);
    }

    [Fact]
    public void The_chosen_tab_is_marked_once()
    {
        var clicks = new List<string>();
        Text[] texts = [new(), new(), new()];
        var tabs = new ToggleButtonImages
        {
            texts = texts, chosenTextColor = "#FF0000", notChosenTextColor = "#00FF00",
            footerPosition = [new SceneObject(), new SceneObject(), new SceneObject()],
        };
        world.Spawn(new SceneObject("Footer")
        {
            tabs, new SceneObject { texts[0] }, new SceneObject { texts[1] }, new SceneObject { texts[2] },
        });
        world.Run(() =>
        {
            tabs.OnButtonClicked(0); // is chosen already
            Assert.Equal(Color.White, texts[0].Color);
            tabs.OnButtonClicked(1);
            tabs.OnButtonClicked(1);
            tabs.AnalyticEventDecksIndex(2);
            tabs.AnalyticEventDecksIndex(2);
            clicks.AddRange(AnalyticsQueue.Current.Waiting.Where(one => one.Service == "game").Select(one => one.Name));
        });
        Assert.Equal(["#00FF00", "#FF0000", "#00FF00"], texts.Select(text => text.Color));
        Assert.Equal(["btn_vevovu_battledecks_2"], clicks);
    }

    [Fact]
    public void Server_buttons_and_development_objects_follow_the_preferences()
    {
        var (button, tool) = (new SceneObject("Button"), new SceneObject("Tool") { Active = false });
        world.Run(() =>
        {
            Preferences.Current.Set("srvbtn", 1);
            Preferences.Current.Set("currentServerListingMode", 2);
        });
        world.Spawn(new SceneObject("Menu")
        {
            button, tool, new DebuggerUIReferences { serverTestButtons = [button] },
            new DevelopmentModeObjectActivator { objectsToEnableInDevMode = [tool] },
        });
        world.Step();
        Assert.True(button.Active && tool.Active);
        world.Run(() => DebuggerUIReferences.Instance.OpenTestButtons(false));
        world.Run(() => Assert.False(button.Active || DebuggerUIReferences.ShowServerButtons));
    }

    [Fact]
    public void Pooled_objects_appear_one_after_another_each_with_a_crater()
    {
        world.Content.Define("effects/Crater", () => new SceneObject { new PoolObject() });
        world.Content.Load<Template>("effects/Crater");
        world.Step();
        var rocks = new[] { new SceneObject("1"), new SceneObject("2"), new SceneObject("3") };
        foreach (var rock in rocks) rock.Active = false;
        var shower = new ActivateObjectsWithDelay
        {
            objectsToActivate = [.. rocks], delayRange = new(0.5f, 0.5f),
            crater = world.Content.Get<Template>("effects/Crater"),
        };
        world.Spawn(new SceneObject("Shower") { shower, rocks[0], rocks[1], rocks[2] });
        var pools = new ObjectPooler { extraPools = [new() { prefab = Reference("effects/Crater") }] };
        world.Spawn(new SceneObject("Pools") { pools });
        rocks[1].Position = new(3, 0, 0);
        world.Run(shower.OnPoolSpawn);
        Assert.Equal([true, false, false], rocks.Select(rock => rock.Active));
        world.Advance(0.6);
        Assert.Equal([true, true, false], rocks.Select(rock => rock.Active));
        Assert.Equal(new Vector3(3, 0.05f, 0), world.Scenes.Find("Pools/Crater/Crater 1")!.Position);
        world.Run(shower.OnGoToPool);
        Assert.DoesNotContain(rocks, rock => rock.Active);
    }

    [Fact]
    public void Hints_go_around()
    {
        var text = new Text();
        var hints = new ChangeInfoTexts { infoText = text, infoStrings = ["a", "b", "c"] };
        world.Spawn(new SceneObject("Hint") { text, hints });
        var shown = "";
        for (var i = 0; i < 4; i++)
            world.Run(() =>
            {
                hints.ChangeInfoText();
                shown += text.Value;
            });
        Assert.Equal("bcab", shown);
    }

    [Theory]
    [InlineData("picture", true, "")]
    [InlineData("missing", false, "Sprite load failed. GUID: $")]
    public void An_image_shows_itself_once_its_picture_is_there(string key, bool expected, string error)
    {
        world.Content.Define("picture", () => new Engine.Graphics.Texture(1, 1, new byte[4]));
        var image = new Image();
        var loader = new AddressableImageLoader { BackgroundImageReference = Reference(key) };
        world.Spawn(new SceneObject("Image") { image, loader });
        world.Advance(0.1);
        Assert.Equal(expected, image.Enabled && image.Sprite.Exists());
        if (expected) Assert.Empty(log);
        else Assert.Contains(log, line => line.Text.StartsWith(error, StringComparison.Ordinal));
    }

    [Fact]
    public void A_list_begins_at_its_beginning_when_its_panel_opens()
    {
        var list = Elements.Scroll(Elements.Column(new SceneObject("Long").Sized(500, 4000)));
        var reset = new ScrollAreaReseter();
        world.Spawn(Elements.Sheet("Panel", 0, reset, list));
        world.Step();
        list.VerticalPosition = 0.2f;
        world.Run(reset.OnOpenPanel);
        Assert.Equal(1, list.VerticalPosition, 3);
    }
}

using GameCore.AdressableManagement;
using PopupSystem;

namespace Game.Tests.Foundation;

public class ContentBehaviourTests : TestWorld
{
    int made;

    AssetReference Template(string key)
    {
        world.Content.Define(key, () =>
        {
            made++;
            return new Template("Thing", () => new SceneObject());
        });
        return world.Content.Reference(key);
    }

    int Copies(SceneObject? parent) =>
        (parent?.AsEnumerable() ?? [.. world.Scenes.Active.Roots]).Count(o => o.Name == "Thing(Clone)");

    [Theory]
    [InlineData(AddressablePrefabSpawner.SpawnType.Awake, AddressablePrefabSpawner.AssetType.UnitAsset, 1, 1)]
    [InlineData(AddressablePrefabSpawner.SpawnType.OnEnable, AddressablePrefabSpawner.AssetType.UnitAsset, 3, 3)]
    [InlineData(AddressablePrefabSpawner.SpawnType.Start, AddressablePrefabSpawner.AssetType.SceneAsset, 1, 1)]
    [InlineData(AddressablePrefabSpawner.SpawnType.Delayed, AddressablePrefabSpawner.AssetType.SceneAsset, 0, 1)]
    public void A_spawner_loads_once_and_places_copies_at_its_time(
        AddressablePrefabSpawner.SpawnType when, AddressablePrefabSpawner.AssetType type, int soon, int later)
    {
        var spawner = new AddressablePrefabSpawner
        {
            AddressableReference = Template("thing"), spawnTime = when, assetType = type,
        };
        var place = world.Spawn(new SceneObject("Spawner") { spawner });
        for (var i = 0; i < 2; i++)
        {
            world.Advance(0.1);
            world.Run(() => (place.Active, place.Active) = (false, true));
        }
        world.Advance(0.1);
        var parent = spawner.LoadsSceneAsset ? null : place;
        Assert.Equal(soon, Copies(parent));
        world.Advance(1);
        Assert.Equal(later, Copies(parent));
        Assert.Equal(1, made);
        Assert.True(spawner.LoadTask!.IsCompletedSuccessfully);
        place.Destroy();
        world.Run(() => Assert.Empty(AddressableManager.HeldFor("GameScene")));
    }

    [Fact]
    public void A_popup_loads_its_template_once_until_it_is_given_back()
    {
        var item = new PopupPanelItem { AddressablePopupPrefab = Template("popup") };
        var manager = new PopupManager();
        var popups = world.Spawn(new SceneObject("Popups") { manager, new AddressablePopupLoader() });
        Task<Template?> first = null!, second = null!;
        world.Run(() => (first, second) = (PopupManager.PopupGetterMethod!(item),
            PopupManager.PopupGetterMethod(item)));
        world.Step();
        Assert.True(first.IsCompleted && second.IsCompleted);
        Assert.Equal(1, made);
        world.Run(() =>
        {
            Assert.Contains(item.AddressablePopupPrefab, AddressableManager.PopupPrefabDictionary);
            manager.ReleasePopupAction!(item);
            manager.ReleasePopupAction(item); // changes nothing
            Assert.Empty(AddressableManager.PopupPrefabDictionary);
            Assert.Empty(AddressableManager.HeldFor("GameScene"));
            popups.Active = false;
            Assert.Null(PopupManager.PopupGetterMethod);
        });
    }
}

using Engine.Graphics;
using Engine.Interface;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A place where makers look at one battle map after the other.</summary>
static class MapViewer
{
    public const string Name = "Maps";

    public static void Define(World world) => world.Scenes.Define(new(Name, Build) { Needs = ["pictures/icons"] });

    static IEnumerable<SceneObject> Build()
    {
        var maps = new Maps();
        yield return new SceneObject("Eye") { new Camera { FieldOfView = 50 } }.At(new(0, 44, -33), new(57, 0, 0));
        yield return new SceneObject(Name) { maps };
        yield return Sheet("Ways", 0, Row(24,
            IconButton("sign_left", Looks.Sky, () => maps.Turn(false)).Named("Previous"),
            Button("Menu", Looks.Pale, static () => AddressableManager.LoadAddressableScene(MainScene.Name)).Sized(300, 112),
            IconButton("sign_right", Looks.Sky, () => maps.Turn(true)).Named("Next")).Pin(new(0.5f, 0), 0, 80));
    }

    /// <summary>The viewer shows what is loaded, so all maps are.</summary>
    sealed class Maps : Scenelet
    {
        ModelTestController? viewer;

        protected override async void OnStart()
        {
            await Task.WhenAll(Enumerable.Range(0, MapDatabase.Instance.Count).Select(AddressableManager.LoadSingleMap));
            if (!IsDestroyed) viewer = Self.Add(new ModelTestController());
        }

        public void Turn(bool forwards) => viewer?.ChangeMap(forwards);
    }
}

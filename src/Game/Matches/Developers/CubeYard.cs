using Engine.Graphics;
using Engine.Interface;
using PoolSystem;
using static Engine.Interface.Elements;
using static Game.Look.Widgets;

namespace GameCore.UI;

/// <summary>A place where makers drive a cube about, to see the network carry an entity without any battle.</summary>
public static class CubeYard
{
    public const string Name = "Cubes";
    const string Cube = "developers/Cube", Mark = "developers/Mark";

    /// <summary>Beyond the ids of all templates that a battle has.</summary>
    const int CubeId = 1000;

    public static void Define(World world)
    {
        world.Content.Define(Cube, static () => new SceneObject("Cube")
        {
            new NetworkEntity(UnitState_Meta.Instance), new OwnerColorSetter(), new CubeBehavior(), new Trail(),
            new MeshRenderer { Mesh = World.Current.Slot<Shapes>().Box, SharedMaterial = new(Shader.Diffuse) },
        }, []);
        world.Content.Define(Mark, static () =>
        {
            var picture = new SpriteRenderer { Sprite = Icons.Get("star") };
            return new SceneObject("Mark")
            {
                new PoolObject { poolAfterDelay = true, delay = 2 },
                new FadeObject { renderer = picture, delay = 1, fadeOutIn = 1 },
                picture,
            };
        }, ["pictures/icons"]);
        world.Scenes.Define(new(Name, Build) { Needs = ["pictures/icons", Cube, Mark] });
    }

    public static void Open()
    {
        if (Network.Current.IsRunning) return;
        Network.Current.StartSinglePlayer();
        Network.Current.LoadScene(Name);
    }

    static IEnumerable<SceneObject> Build()
    {
        var content = World.Current.Content;
        AddressableManager.ZarnPrefabDictionary[CubeId] = content.Get<Template>(Cube);
        yield return new SceneObject("Eye") { new Camera { FieldOfView = 50 }, new FollowOwner { offset = new(-9, 6) } }.At(default, new(28, 0, 0));
        yield return new SceneObject("Ground")
        {
            new MeshRenderer { Mesh = World.Current.Slot<Shapes>().Box, SharedMaterial = new(Shader.Diffuse, "#7CB84A") },
        }.At(new(0, -1, 0), default, 1).Stretched(new(40, 1, 40));
        yield return new SceneObject("Pools")
        {
            new ObjectPooler { poolProfile = new(), extraPools = [new() { prefab = content.Reference(Mark), startingQuantity = 4 }] },
        };
        yield return new SceneObject("Templates") { new NonEntityPrefabManager { nonEntityPrefabs = [content.Get<Template>(Mark)] } };
        yield return new SceneObject("Spawner") { new InteractiveSpawner { prefabEntity = CubeId } }.At(new(0, 0.5f, 0));
        yield return Sheet("Ways", 0, Button("Menu", Looks.Pale, static () =>
        {
            Network.Current.ShutdownNow();
            AddressableManager.LoadAddressableScene(MainScene.Name);
        }).Pin(new(0.5f, 0), 0, 80, 300, 112));
    }

    static SceneObject Stretched(this SceneObject thing, Vector3 size)
    {
        thing.LocalScale = size;
        return thing;
    }

    /// <summary>Marks the cube's way.</summary>
    sealed class Trail : Scenelet
    {
        const float Step = 1;

        Vector3 last;

        protected override void OnUpdate()
        {
            if (Vector3.Distance(last, Self.Position) < Step) return;
            last = Self.Position;
            var templates = NonEntityPrefabManager.Instance;
            ObjectPooler.Instance.Spawn(templates.GetPrefabFromIndex(templates.GetIndexOfPrefab("Mark")).Name, last, Quaternion.Identity);
        }
    }
}

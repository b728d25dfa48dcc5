using PoolSystem;

namespace GameCore.UI;

/// <summary>Rains coins around itself, one after another, from a place that circles it.</summary>
public sealed class CoinDropper : Scenelet
{
    const string Key = "battle/CoinDropper", Coin = "battle/DropCoin";

    /// <summary>One more falls.</summary>
    public int CountOfCoinsToDrop = 15;
    public float Distance = 1;
    public string CoinPrefabName = "DropCoin";

    /// <summary>Degrees a second.</summary>
    public float RotationSpeed = 10;

    /// <summary>Seconds from coin to coin.</summary>
    public float DropFrequency = 2;

    readonly SceneObject _spawnerGo = new("Spawner");
    int _spawnedCount;
    double _lastDropTime;

    public bool DropAnimationFinished { get; private set; }

    public static readonly string[] Needs = [Key, Coin];

    /// <summary>The coins that a battle begins with.</summary>
    public static Pool Coins => new() { prefab = World.Current.Content.Reference(Coin), startingQuantity = 32 };

    public static void Define(World world)
    {
        // All have fallen, and are gone, before the result covers the field. Each is a good third of a turn from the last.
        world.Content.Define(Key, static () => new SceneObject
        {
            new CoinDropper { CountOfCoinsToDrop = 31, Distance = 2.7f, RotationSpeed = 4000, DropFrequency = 0.034f },
        });
        world.Content.Define(Coin, CoinAnimationController.Build, CoinAnimationController.Needs);
    }

    /// <summary>Lets it rain at a place of the world.</summary>
    public static void Drop(Vector3 place) => World.Current.Content.Get<Template>(Key).Instantiate(place);

    protected override void OnStart()
    {
        Self.Add(_spawnerGo);
        _spawnerGo.Position = Self.Position + new Vector3(Distance, 0, 0);
        _spawnerGo.LocalPosition = _spawnerGo.LocalPosition with { Y = 0 };
    }

    protected override void OnUpdate()
    {
        if (DropAnimationFinished) return;
        Self.Turn(new(0, RotationSpeed * World.Time.Delta, 0));
        if (World.Time.Now < _lastDropTime + DropFrequency) return;
        ObjectPooler.Instance.Spawn(CoinPrefabName, _spawnerGo.Position, Quaternion.Identity);
        _lastDropTime = World.Time.Now;
        DropAnimationFinished = ++_spawnedCount > CountOfCoinsToDrop;
    }
}

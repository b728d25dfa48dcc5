using PoolSystem;

namespace Game.Tests.Foundation;

public class ObjectPoolerTests : TestWorld
{
    const string Profiles = "ScriptableObjects/Pools/PoolProfiles/", Packs = "ScriptableObjects/Pools/PoolPacks/";

    public ObjectPoolerTests()
    {
        foreach (var name in (string[])["Spark", "Coin"])
        {
            world.Content.Define($"effects/{name}",
                () => new SceneObject { new PoolObject { resetScaleOnPool = name == "Coin" }, new Notes() });
            world.Content.Load<Template>($"effects/{name}");
        }
        world.Step();
        Define(Packs, "Sparks", new PoolPack { pools = [Of("Spark", 2)] });
        Define(Packs, "Coins", new PoolPack { pools = [Of("Coin", 1), Of("Spark", 5)] });
        Define(Profiles, "FallbackPoolProfile", new PoolProfile { poolPackNames = ["Sparks", "Smoke", "Coins"] });
    }

    void Define<T>(string folder, string name, T asset) where T : Asset =>
        world.Settings.Define(folder + name, () => asset);

    Pool Of(string name, int quantity) =>
        new() { prefab = world.Content.Reference($"effects/{name}"), startingQuantity = quantity };

    SceneObject Spawn(string name, Vector3 at = default, SceneObject? parent = null)
    {
        SceneObject? copy = null;
        world.Run(() => copy = ObjectPooler.Instance.Spawn(name, at, default, parent));
        return copy!;
    }

    [Fact]
    public void A_scene_without_a_profile_uses_the_fallback_and_skips_packs_that_do_not_exist()
    {
        Assert.Equal("Spark 0", Spawn("Spark").Name);
        Assert.Equal("Coin 0", Spawn("Coin").Name);
        Assert.Equal(["Scene doesnt have a PoolProfile Using FallbackPoolProfile",
            "Pool Pack Reference cant be found in InGameResources: Smoke"], log.Select(line => line.Text));
        Assert.Null(Spawn("Smoke"));
        Assert.Equal("There's no pool named \"Smoke\"! Check the spelling or add a new pool with that name.",
            log[^1].Text);
    }

    [Fact]
    public void A_pool_grows_when_all_copies_are_out_and_reuses_the_first_that_came_back()
    {
        var copies = new[] { Spawn("Spark"), Spawn("Spark"), Spawn("Spark") };
        Assert.Equal(["Spark 0", "Spark 1", "Spark 3"], copies.Select(copy => copy.Name));
        copies[2].Require<PoolObject>().GoToPool();
        copies[1].Require<PoolObject>().GoToPool();
        Assert.Same(copies[1], Spawn("Spark", new(1, 2, 3)));
        Assert.Equal(new Vector3(1, 2, 3), copies[1].Position);
        Assert.Same(copies[2], Spawn("Spark"));
        Assert.Equal("out back out", copies[1].Require<Notes>().Text);
    }

    [Fact]
    public void A_copy_that_died_with_its_parent_is_forgotten()
    {
        var tank = world.Spawn(new SceneObject("Tank") { LocalPosition = new(5, 0, 0) });
        var lost = Spawn("Spark", new(0, 1, 0), tank);
        Assert.Equal(new Vector3(5, 1, 0), lost.Position);
        tank.Destroy();
        var next = Spawn("Spark");
        Assert.True(next.Exists());
        Assert.NotSame(lost, next);
    }

    [Fact]
    public void Copies_return_after_their_delay_unless_they_were_brought_back_before()
    {
        var spark = Spawn("Spark").Require<PoolObject>();
        spark.GoToPool(1);
        spark.GoToPool();
        Spawn("Spark");
        world.Advance(2);
        Assert.True(spark.Self.Active);
        spark.GoToPool(5);
        spark.ManuelPoolAfterDelay(1);
        world.Time.Scale = 0;
        world.Advance(2);
        Assert.True(spark.Self.Active);
        world.Time.Scale = 1;
        world.Advance(1.1);
        Assert.False(spark.Self.Active);
    }

    [Theory]
    [InlineData("Spark", 3)]
    [InlineData("Coin", 1)]
    public void Only_a_template_that_asks_for_it_gets_its_size_back(string name, float expected)
    {
        var copy = Spawn(name);
        copy.LocalScale = new(3);
        copy.Require<PoolObject>().GoToPool();
        Assert.Equal(expected, Spawn(name).LocalScale.X);
    }

    sealed class Notes : Scenelet, IPoolable
    {
        public string Text = "";

        public void OnPoolSpawn() => Text = $"{Text} out".Trim();
        public void OnGoToPool() => Text += " back";
    }
}

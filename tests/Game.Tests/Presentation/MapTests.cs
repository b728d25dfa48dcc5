using Engine.Graphics;
using GameCore;
using GameCore.Multiplayer;
using VelnorHttpService;

namespace Game.Tests.Presentation;

public sealed class MapTests : IDisposable
{
    public static TheoryData<string> Maps => ["tokyo", "brazil", "dungeon", "courtyard", "training"];

    readonly World world = new(new() { IsHeadless = false });

    public void Dispose() => world.Dispose();

    SceneObject Show(string map)
    {
        world.Run(() => GameProgram.Define(world));
        world.Scenes.Define(new("Field", () => [MapTemplates.Build(map)]) { Needs = [.. MapTemplates.Needs(map)] });
        world.Scenes.Load("Field");
        while (world.Scenes.Active.Name != "Field") world.Step();
        world.Step();
        world.Step();
        return world.Scenes.Active.Roots[0];
    }

    [Theory]
    [MemberData(nameof(Maps))]
    public void Both_players_see_the_same(string map)
    {
        var arena = Show(map);
        SceneObject[] parts = [.. arena.Children, .. arena.Find("clash")!.Children];
        // What is one piece for both stands in the middle.
        var places = parts.Select(static part => part.LocalPosition).Where(static at => at.Length() > 0.1f).ToList();
        var known = places.ConvertAll(Place).ToHashSet();
        Assert.True(places.Count > 100);
        Assert.All(places, at => Assert.Contains(Place(at with { X = -at.X, Z = -at.Z }), known));

        static (int, int, int) Place(Vector3 at) =>
            ((int)MathF.Round(at.X * 100), (int)MathF.Round(at.Y * 100), (int)MathF.Round(at.Z * 100));
    }

    [Theory]
    [InlineData(QualityType.Low, GameMode.Clash, "Diffuse", false)]
    [InlineData(QualityType.Medium, GameMode.Clash, "Water", true)]
    [InlineData(QualityType.High, GameMode.CaptureArea, null, true)] // there is no river
    public void A_map_suits_mode_and_device(QualityType quality, GameMode mode, string? water, bool hasEffects)
    {
        world.Run(() =>
        {
            GameModeManager.CurrentGameMode = mode;
            world.DefineSettings<QualityManager>();
            QualityManager.Instance.CurrentQuality = quality;
        });
        var map = Show("tokyo");
        var (clash, capture) = (map.Find("clash")!, map.Find("capture")!);
        Assert.Equal((water is not null, water is null), (clash.Active, capture.Active));
        if (water is not null) Assert.Equal(water, clash.Find("water")!.Require<Renderer>().SharedMaterial!.Shader.Name);
        Assert.Equal(hasEffects, map.Find("effect_Petals_1")!.Active);
    }

    [Fact]
    public void The_light_of_a_map_goes_with_it()
    {
        var day = world.Slot<Stage>().Daylight.Sky;
        Show("tokyo");
        world.Run(() => MapDatabase.Instance.SetRenderSettings(0));
        Assert.NotEqual(day, Stage.Of(world).Daylight.Sky);
        world.Scenes.Define("Menu", () => []);
        world.Scenes.Load("Menu");
        world.Step();
        Assert.Equal(day, Stage.Of(world).Daylight.Sky);
    }
}

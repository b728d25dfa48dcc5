namespace Game.Tests;

public class GameProgramTests
{
    [Theory]
    [InlineData("SplashScreen")]
    [InlineData("AutoStartServer", "-batchmode", "-nographics")]
    public void The_game_starts_in_the_scene_of_its_role_without_a_fault(string scene, params string[] arguments)
    {
        using var world = new World(new() { Arguments = arguments });
        var log = new List<LogLine>();
        world.Logger.Written += log.Add;
        GameProgram.Start(world);
        for (var i = 0; i < 5 && world.Scenes.Active.Name != scene; i++) world.Step(); // then it misses the backend
        Assert.Equal(scene, world.Scenes.Active.Name);
        Assert.DoesNotContain(log, line => line.Level != LogLevel.Info);
        world.Run(() => Assert.NotNull(GeneralSettingsData.Data.currentLanguage));
    }
}

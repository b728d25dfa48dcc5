using Engine.Interface;
using Game.Wallet;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;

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

    [Theory]
    [InlineData(1)]
    [InlineData(0, "-clearplayerprefs")]
    public void A_part_that_fails_to_start_keeps_no_other_from_it_and_only_a_maker_begins_anew(int kept, params string[] arguments)
    {
        using var world = new World(new() { Arguments = arguments });
        world.Run(() =>
        {
            GameProgram.Define(world);
            Preferences.Current.Set("kept", 1);
            ThirdPartyServiceManager.Instance.OnServiceStartedAction = static () => throw new InvalidOperationException();
        });
        GameProgram.Start(world);
        for (var i = 0; i < 5; i++) world.Step();
        world.Run(() => Assert.Equal((kept, true), (Preferences.Current.GetInt("kept"), GeneralSettingsData.Data.currentLanguage is not null)));
    }

    [Fact]
    public void A_wallet_speaks_as_the_game_that_has_opened_it()
    {
        Environment.SetEnvironmentVariable(WalletApp.LanguageVariable, "tr-TR");
        using var world = new World();
        GameProgram.StartWallet(world);
        for (var i = 0; i < 5; i++) world.Step();
        Environment.SetEnvironmentVariable(WalletApp.LanguageVariable, null);
        Assert.Equal("tr-TR", world.Run(static () => Texts.Current.Locale));
    }
}

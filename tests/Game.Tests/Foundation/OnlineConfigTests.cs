using GameData;

namespace Game.Tests.Foundation;

public class OnlineConfigTests : TestWorld
{
    [Fact]
    public void Only_another_configuration_than_the_built_in_one_is_fetched_and_kept()
    {
        world.DefineSettings<OnlineConfigManager>();
        world.Run(static () => OnlineConfigManager.Instance.Init());
        world.Advance(3);
        world.Run(() =>
        {
            Assert.False(OnlineConfigManager.Instance.FetchCompleted);
            OnlineConfigManager.Instance.OnFetchSuccess(BuiltInTexts.Configuration(GameTables.Current));
            Assert.True(OnlineConfigManager.Instance.FetchCompleted);
            Assert.NotNull(RemoteGeneralData.Data.GeneralData);
            Assert.NotNull(RemoteUnitStatData.Data("Knight").StatConfig);
        });
    }
}

namespace Game.Tests.Foundation;

public class OnlineConfigTests : TestWorld
{
    [Fact]
    public void Another_configuration_than_the_built_in_one_is_kept()
    {
        world.DefineSettings<OnlineConfigManager>();
        world.Run(static () => OnlineConfigManager.Instance.Init());
        world.Advance(3);
        world.Run(() =>
        {
            Assert.True(OnlineConfigManager.Instance.FetchCompleted);
            Assert.NotNull(RemoteGeneralData.Data.GeneralData);
            Assert.NotNull(RemoteUnitStatData.Data("Knight").StatConfig);
        });
    }
}

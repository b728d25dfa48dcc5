using Engine.Graphics;

namespace Game.Tests.Presentation;

/// <summary>The picture quality that a player has chosen comes back with the next start.</summary>
public sealed class QualityTests : TestWorld
{
    [Theory]
    [InlineData(-1, 2, QualityType.High)] // the first run shows all
    [InlineData(0, 0, QualityType.Low)]
    [InlineData(1, 1, QualityType.Medium)]
    [InlineData(2, 2, QualityType.Medium)]
    public void A_start_brings_back_what_was_chosen(int saved, int remembered, QualityType runs) => world.Run(() =>
    {
        world.DefineSettings<QualityManager>();
        GeneralSettingsData.Data.QualityLevel = saved;
        SettingsInitializer.InitializeSettings();
        Assert.Equal((remembered, runs, (QualityTier)runs),
            (GeneralSettingsData.Data.QualityLevel, QualityManager.Instance.CurrentQuality, Stage.Of(world).Quality));
    });
}

using GameCore;
using PopupSystem;
using Saveables;
using VersionSystem;

namespace Foundation;

public sealed class MatchMemory : SaveableWithKey<MatchMemory>
{
    public int crowns;
    public JsonDateTime ended;
}

public class SavedRecordTests : IDisposable
{
    public sealed class Inner : Saveable<Inner>;

    readonly string folder = Directory.CreateTempSubdirectory("profile").FullName;
    readonly List<LogLine> log = [];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>One run of the program.</summary>
    void Process(Action work, params string[] arguments)
    {
        using var world = new World(new() { ProfileFolder = folder, Arguments = arguments });
        world.Logger.Written += log.Add;
        world.DefineSettings<CommonSettingsManager>();
        world.DefineSettings<GeneralSettings>();
        world.DefineSettings<VersionSettings>();
        world.Run(work);
    }

    [Fact]
    public void Settings_start_with_defaults_and_keep_what_was_saved()
    {
        Process(() =>
        {
            var settings = GeneralSettingsData.Data;
            Assert.Equal((true, true, 0.55f, 0.85f, -1), (settings.MusicIsOn, settings.OtherSoundsIsOn,
                settings.MusicVolume, settings.OtherSoundVolume, settings.QualityLevel));
            Assert.Equal("No Data of Type: GeneralSettingsData found. Creating default Data", Assert.Single(log).Text);
            Assert.Empty(Directory.GetFileSystemEntries(folder));
            Assert.Same(settings, GeneralSettingsData.Data);
            settings.QualityLevel = 1;
            settings.Save();
        });
        Process(() =>
        {
            Assert.Equal(QualityType.Medium, GeneralSettingsData.Data.QualityType);
            GeneralSettingsData.DeleteSave();
            Assert.Equal(-1, GeneralSettingsData.Data.QualityLevel);
            Assert.False(SaveStore.Current.Exists("GeneralSettingsData"));
        });
    }

    [Fact]
    public void Who_has_allowed_downloads_is_not_asked_again()
    {
        Process(static () => new DownloaderInfoPanel().DownloadPermission());
        Process(static () => Assert.True(CommonSettingsManager.CommonSettingsInstance.AllowDownloads));
    }

    [Fact]
    public void Records_lie_under_the_full_names_of_their_types() => Process(() =>
    {
        UserLoginData.Data.Save();
        Inner.Data.Save();
        Assert.True(SaveStore.Current.Exists("Saveables.UserLoginData"));
        Assert.True(SaveStore.Current.Exists("Foundation.SavedRecordTests+Inner"));
    });

    [Fact]
    public void Each_key_has_a_record_of_its_own()
    {
        var end = new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        Process(() =>
        {
            MatchMemory.Data("Ada").crowns = 1;
            MatchMemory.Data("ada").crowns = 2;
            MatchMemory.Data("ada").ended = end;
            MatchMemory.Save("Ada");
            MatchMemory.Save("ada");
            Assert.True(SaveStore.Current.Exists("Foundation.MatchMemory-ada"));
        });
        Process(() => MatchMemory.DeleteSave("Ada"));
        Process(() =>
        {
            Assert.Equal((0, 2), (MatchMemory.Data("Ada").crowns, MatchMemory.Data("ada").crowns));
            Assert.Equal(end, MatchMemory.Data("ada").ended);
            MatchMemory.DeleteSave("ada");
            Assert.Equal(0, MatchMemory.Data("ada").crowns);
        });
    }

    [Fact]
    public void Common_settings_are_written_at_first_use_and_kept()
    {
        Process(() =>
        {
            var defaults = CommonSettingsManager.Instance.defaultSettings;
            Assert.NotSame(defaults, CommonSettingsManager.CommonSettingsInstance);
            Assert.Equal(0.85f, SaveStore.Current.Load<CommonSettings>("CommonSettings")!.otherVolume);
            CommonSettingsManager.CommonSettingsInstance.AllowDownloads = true;
            CommonSettingsManager.Instance.SaveCommonSettings();
        });
        Process(() => Assert.True(CommonSettingsManager.CommonSettingsInstance.AllowDownloads));
    }

    [Fact]
    public void Settings_assets_come_from_their_files()
    {
        Process(() =>
        {
            Assert.Equal(180, GeneralSettings.Instance.MainRoundTime);
            Assert.Equal("MainScene", GeneralSettings.Instance.MainSceneName);
            var versions = VersionSettings.Instance;
            Assert.Equal(10, versions.CurrentReleaseCycle!.Timeout);
            versions.ReleaseCycles.Add(new() { Type = versions.CurrentBuildType });
            Assert.NotSame(versions.ReleaseCycles[^1], versions.CurrentReleaseCycle);
            versions.CurrentBuildType = ReleaseCycleType.Alpha;
            Assert.Null(versions.CurrentReleaseCycle);
        });
        void Served() => Assert.Equal("AutoStartServer", GeneralSettings.Instance.MainSceneName);
        Process(Served, "-batchmode", "-nographics");
    }
}

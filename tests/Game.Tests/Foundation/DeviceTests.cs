using System.Globalization;
using _Scripts.GameCore;
using Vibration;

namespace Foundation;

public class DeviceTests : TestWorld
{
    public DeviceTests()
    {
        world.DefineSettings<DeviceManager>();
        world.DefineSettings<LocalizationManager>();
    }

    [Theory]
    [InlineData(1920, 1080, 400, 5.51, false)]
    [InlineData(2048, 1536, 264, 9.70, true)]
    [InlineData(3840, 2160, 100, 44.06, true)]
    [InlineData(1080, 2400, 376, 7.00, false)]
    [InlineData(1080, 1920, 0, float.PositiveInfinity, true)]
    public void A_tablet_is_large_and_not_slim(int width, int height, float dpi, float inches, bool isTablet) => world.Run(() =>
    {
        Screen.Current.Size = new(width, height);
        Screen.Current.Dpi = dpi;
        DeviceManager.FirstInitialize();
        var device = DeviceManager.Instance;
        Assert.Equal((isTablet, true, 60), (device.IsTablet, Screen.Current.NeverSleeps, Screen.Current.TargetFrameRate));
        Assert.Equal(inches, device.DeviceInches, 0.01f);
    });

    [Fact]
    public void Only_another_landscape_orientation_is_news()
    {
        var turns = new List<DeviceOrientation>();
        world.Run(() =>
        {
            DeviceManager.FirstInitialize();
            DeviceManager.Instance.DeviceOrientationChanged += () => turns.Add(DeviceManager.Instance.DeviceOrientate);
        });
        DeviceOrientation[] held = [DeviceOrientation.Portrait, DeviceOrientation.LandscapeLeft, DeviceOrientation.FaceUp,
            DeviceOrientation.LandscapeLeft, DeviceOrientation.LandscapeRight];
        foreach (var orientation in held)
        {
            world.Slot<Screen>().Orientation = orientation;
            world.Step();
        }
        Assert.Equal([DeviceOrientation.LandscapeLeft, DeviceOrientation.LandscapeRight], turns);
    }

    [Theory]
    [InlineData("tr-TR", "tr", "tr", "tr", "tr-TR")]
    [InlineData("en", "en", "en", "en", "en-US")]
    [InlineData("fil-PH", "fi", "fil", "ph", "en-US")]
    [InlineData("", "en", "en-US", "en", "en-US")]
    public void The_device_tells_its_language(string culture, string brief, string full, string country, string spoken) => world.Run(() =>
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("tr-TR"); // where a capital I has no dot
        Device.Current.Language = CultureInfo.GetCultureInfo(culture);
        Assert.Equal((brief, full, country), (NativeLocale.GetLanguage(), NativeLocale.GetLanguage(true), NativeLocale.GetCountryCode()));
        DeviceManager.FirstInitialize();
        LocalizationManager.Initialize();
        Assert.Equal((spoken, spoken), (Texts.Current.Locale, GeneralSettingsData.Data.currentLanguage));
    });

    [Fact]
    public void The_players_language_goes_before_the_devices() => world.Run(() =>
    {
        DeviceManager.FirstInitialize();
        LocalizationManager.Instance.ChangeLanguage("tr-TR");
        LocalizationManager.Instance.ChangeLanguage("xx-XX");
        LocalizationManager.Initialize();
        Assert.Equal("tr-TR", GeneralSettingsData.Data.currentLanguage);
        Assert.Equal("Tamam", LocalizationManager.Instance.GetLocalizedValue("Common.Ok"));
    });

    [Fact]
    public void Each_vibration_is_the_haptic_of_its_name() => world.Run(() =>
    {
        var played = new List<string>();
        Haptics.Current.Played += kind => played.Add(kind.ToString());
        foreach (var type in Enum.GetValues<VibrationType>()) VibrationManager.TriggerHaptic(type);
        VibrationManager.SetHaptic(false);
        VibrationManager.TriggerHaptic(VibrationType.Heavy);
        Assert.Equal(Enum.GetNames<VibrationType>(), played);
        Assert.Equal("type", Assert.Throws<ArgumentOutOfRangeException>(() => VibrationManager.TriggerHaptic((VibrationType)9)).ParamName);
    });
}

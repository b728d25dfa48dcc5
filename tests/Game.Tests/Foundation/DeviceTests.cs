using System.Globalization;
using _Scripts.GameCore;
using Engine.Interface;
using FontContainer;
using Vibration;
using static Engine.DeviceOrientation;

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
    public void A_tablet_is_large_and_not_slim(int width, int height, float dpi, float inches, bool isTablet)
    {
        Become(width, height, dpi);
        world.Run(() => Assert.Equal(isTablet, DeviceManager.Instance.IsTablet));
        world.Run(() => Assert.Equal(inches, DeviceManager.Instance.DeviceInches, 0.01f));
        Assert.Equal((true, 60), (world.Slot<Screen>().NeverSleeps, world.Slot<Screen>().TargetFrameRate));
    }

    [Fact]
    public void Only_another_landscape_orientation_is_news()
    {
        var turns = new List<DeviceOrientation>();
        world.Run(() =>
        {
            DeviceManager.FirstInitialize();
            DeviceManager.Instance.DeviceOrientationChanged += () => turns.Add(DeviceManager.Instance.DeviceOrientate);
        });
        DeviceOrientation[] held = [Portrait, LandscapeLeft, FaceUp, LandscapeLeft, LandscapeRight];
        foreach (var orientation in held)
        {
            world.Slot<Screen>().Orientation = orientation;
            world.Step();
        }
        Assert.Equal([LandscapeLeft, LandscapeRight], turns);
    }

    [Theory]
    [InlineData("tr-TR", "tr", "tr", "tr", "tr-TR")]
    [InlineData("en", "en", "en", "en", "en-US")]
    [InlineData("fil-PH", "fi", "fil", "ph", "en-US")]
    [InlineData("", "en", "en-US", "en", "en-US")]
    public void The_device_tells_its_language(string culture, string brief, string full, string country, string spoken)
        => world.Run(() =>
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("tr-TR"); // where a capital I has no dot
        Device.Current.Language = CultureInfo.GetCultureInfo(culture);
        Assert.Equal((brief, full), (NativeLocale.GetLanguage(), NativeLocale.GetLanguage(true)));
        Assert.Equal(country, NativeLocale.GetCountryCode());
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
        Assert.Throws<ArgumentOutOfRangeException>("type", () => VibrationManager.TriggerHaptic((VibrationType)9));
    });

    void Become(int width, int height, float dpi, float zoom = 1) => world.Run(() =>
    {
        (Screen.Current.Size, Screen.Current.Dpi, Screen.Current.Zoom) = (new(width, height), dpi, zoom);
        DeviceManager.FirstInitialize();
    });

    [Theory]
    [InlineData(1080, 1920, 420, 1, 1080)]
    [InlineData(2048, 1536, 264, 1, 2048 / 1.16)]
    [InlineData(3840, 2160, 100, 1, 1920)]
    [InlineData(1024, 768, 132, 0.5f, 2048 / 1.16)] // the same tablet in a window of half its size
    public void A_tablet_shows_more_not_larger(int width, int height, float dpi, float zoom, float units)
    {
        Become(width, height, dpi, zoom);
        var canvas = new Canvas();
        world.Spawn(new SceneObject { canvas, new TabletCanvasChecker() });
        world.Step();
        Assert.Equal(units, canvas.Box.Width, 0.5f);
    }

    [Theory]
    [InlineData(400, 0.045f, 0, 1)]
    [InlineData(100, 0.05f, 5, 2)]
    public void Elements_keep_clear_of_the_notch_and_move_on_tablets(float dpi, float edge, float moved, float scaled)
    {
        world.Slot<Screen>().SafeArea = new(0, 100, 1500, 1800);
        Become(1500, 2000, dpi);
        var safe = new SceneObject { new SafeArea { useOffset = true, offset = new(0, 10) } };
        var element = new SceneObject { new TabletUIAdjuster { offset = new(5, 0), scaleMultiplier = new(2, 1) } };
        element.Sized(80, 80);
        world.Spawn(new SceneObject { new Canvas(), safe, element });
        world.Step();
        Assert.Equal((new Vector2(0, edge), new Vector2(1, 1 - edge)), (safe.Box().AnchorMin, safe.Box().AnchorMax));
        Assert.Equal((moved, scaled), (element.Box().AnchoredPosition.X, element.LocalScale.X));
    }

    [Fact]
    public void A_font_asset_sets_font_and_size()
    {
        var (text, setter) = (new Text { FontSize = 10 }, new FontSetter());
        world.Spawn(new SceneObject { new Canvas(), new SceneObject { text, setter } });
        setter.SetFont();
        Assert.Equal("Font Container Is Missing !", Assert.Single(log).Text);
        setter.fontContainer = new() { fontAsset = "Baloo2_700Bold", fontSize = 40 };
        setter.SetFont();
        Assert.Equal(("Baloo2_700Bold", "Baloo2_700Bold", 40), (text.Font, setter.fontName, text.FontSize));
    }
}

/// <summary>
/// What the game knows about the screen in the player's hand, measured once before anything is shown. Only the
/// orientation changes later.
/// </summary>
public sealed class DeviceManager : ScriptableSingleton<DeviceManager>
{
    const float LargestPhone = 6.5f;

    DeviceOrientation _lastOrientation;

    public DeviceOrientation DeviceOrientate { get; private set; }
    public string DeviceModel { get; private set; } = "";

    /// <summary>How many times the short side fits into the long one, a whole number.</summary>
    public float DeviceAspectRatio { get; private set; }

    public float DeviceInches { get; private set; }
    public bool IsTablet { get; private set; }
    public bool HasNotch { get; private set; }

    /// <summary>The language to start in when the player has not chosen one.</summary>
    public string DeviceLanguage { get; private set; } = "";

    public event Action? DeviceOrientationChanged;

    /// <summary>Runs before the first picture, once the screen is known.</summary>
    public static void FirstInitialize()
    {
        var device = Instance;
        device.GetInches();
        device.GetRatio();
        device.GetIfTablet();
        device.GetDeviceModel();
        device.GetIfHasNotch();
        device.InstantiateUpdater();
        device.SetMaxFramerate();
        device.SetNeverSleep();
        device.SetDeviceLanguage();
    }

    public void GetInches() => DeviceInches = Screen.Current.Size.Length() / Screen.Current.Dpi;

    public void GetRatio()
    {
        var (width, height) = ((int)Screen.Current.Size.X, (int)Screen.Current.Size.Y);
        DeviceAspectRatio = Math.Max(width, height) / Math.Min(width, height);
    }

    public void GetIfTablet() => IsTablet = DeviceInches > LargestPhone && DeviceAspectRatio < 2;

    public void GetDeviceModel() => DeviceModel = Device.Current.Model;

    public void GetIfHasNotch() => HasNotch = false;

    public void InstantiateUpdater() =>
        World.Current.Spawn(new SceneObject("Device Manager Updater") { new DeviceManagerUpdate() }).KeepAcrossScenes();

    public void SetMaxFramerate() => SetMaxFramerate(60);

    public void SetMaxFramerate(int frameRate) => Screen.Current.TargetFrameRate = frameRate;

    public void SetNeverSleep() => Screen.Current.NeverSleeps = true;

    public void SetDeviceLanguage() => DeviceLanguage = NativeLocale.GetLanguage() == "tr" ? "tr-TR" : "en-US";

    /// <summary>Only the two landscape orientations count: upright or lying flat changes nothing.</summary>
    public void CheckOrientation()
    {
        var orientation = Screen.Current.Orientation;
        if (orientation is not (DeviceOrientation.LandscapeLeft or DeviceOrientation.LandscapeRight)) return;
        if (orientation != _lastOrientation)
        {
            DeviceOrientate = orientation;
            DeviceOrientationChanged?.Invoke();
        }
        _lastOrientation = orientation;
    }
}

/// <summary>Watches the orientation for the whole run.</summary>
public sealed class DeviceManagerUpdate : Scenelet
{
    DeviceManager cachedInstance = null!;

    protected override void OnCreated() => cachedInstance = DeviceManager.Instance;

    protected override void OnUpdate() => cachedInstance.CheckOrientation();
}

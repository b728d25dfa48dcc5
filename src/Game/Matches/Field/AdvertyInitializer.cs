using CameraSystem;
using Engine.Graphics;

namespace GameCore;

/// <summary>
/// Whoever shows advertisements within the arenas. This build has nobody: it only says what it would have begun with.
/// </summary>
public sealed class AdvertisingService
{
    public static AdvertisingService Current => World.Current.Slot<AdvertisingService>();

    /// <summary>The camera by which an advertisement is seen.</summary>
    public Camera? Camera { get; set; }

    public void Start(bool isMobile) => Log.Info($"Advertising: no service, {(isMobile ? "mobile" : "desktop")} mode");
}

/// <summary>Begins the advertising of a battle, on players' devices only.</summary>
public sealed class AdvertyInitializer : Scenelet
{
    protected override void OnStart()
    {
        if (!Architecture.IsClient) return;
        AdvertisingService.Current.Start(isMobile: true);
        AdvertisingService.Current.Camera = CameraManager.Instance?.MainCamera;
    }

    protected override void OnDestroyed() => AdvertisingService.Current.Camera = null;
}

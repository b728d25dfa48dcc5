using WeaponSystem;

namespace Workbench.Gallery;

/// <summary>The shooting range, to be played with the mouse: R reloads, E changes the mode of fire, Q the weapon.</summary>
static class RangePage
{
    public static void Fill(World world) => _ = Open(world);

    /// <summary>In the middle of something, for pictures.</summary>
    public static Action<World> At(Action<PlayerController> act) => async world =>
    {
        await Open(world);
        await world.Scheduler.Delay(0.3);
        act(PlayerController.Instance);
    };

    static async Task Open(World world)
    {
        GameProgram.Define(world);
        await world.Scenes.Load(ShootingRange.Name);
    }

    public static void FireGun(PlayerController player)
    {
        player.SwapToQueuedWeapon();
        player.PullTrig();
    }

    public static void Zoom(PlayerController player) => player.ToggleZoom();

    public static void ZoomGun(PlayerController player)
    {
        player.SwapToQueuedWeapon();
        player.ToggleZoom();
    }

    public static void Ride(PlayerController player)
    {
        player.ToggleZoom();
        player.World.Scheduler.After(0.5, player.PullTrig);
    }
}

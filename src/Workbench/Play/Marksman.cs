using CameraSystem;
using WeaponSystem;

namespace Workbench.Play;

/// <summary>Aims at one target after the other and fires until it falls, by what a player can ask of a weapon.</summary>
sealed class Marksman(World world)
{
    const double LongestTry = 12;

    public Action? Stepped { get; set; }

    public void Enter(double rate)
    {
        world.Run(() =>
        {
            GameProgram.Define(world);
            world.Scenes.Load(ShootingRange.Name);
        });
        for (var i = 0; i < 30; i++) Step(1 / Math.Max(30, rate));
    }

    void Step(double seconds)
    {
        world.Frame(seconds);
        world.Slot<Input>().EndFrame();
        Stepped?.Invoke();
    }

    public void Wait(double seconds, double frame)
    {
        for (var end = world.Time.RealNow + seconds; world.Time.RealNow < end;) Step(frame);
    }

    /// <summary>How many targets are left in the end.</summary>
    public int Clear(string weapon, double frame, int most = int.MaxValue)
    {
        var player = world.Run(() => PlayerController.Instance);
        while (world.Run(() => player.CurrentWeaponComponent.weaponName) != weapon)
        {
            world.Run(player.SwapToQueuedWeapon);
            Step(frame);
        }
        var targets = world.Run(() => Targets(most));
        if (weapon == "MosinNagart") world.Run(player.ToggleZoom);
        return targets.Count(target => !Fell(target, player, frame));
    }

    List<RangeTarget> Targets(int most)
    {
        var found = new List<RangeTarget>();
        foreach (var root in world.Scenes.Active.Roots) found.AddRange(root.GetAll<RangeTarget>());
        return found[..Math.Min(most, found.Count)];
    }

    bool Fell(RangeTarget target, PlayerController player, double frame)
    {
        var (falls, end) = (target.Falls, world.Time.RealNow + LongestTry);
        while (target.Falls == falls && world.Time.RealNow < end)
        {
            world.Run(() => Aim(target, player));
            if (world.Run(() => Math.Abs(Off(target)) < 0.4f)) world.Run(player.PullTrig);
            Step(frame);
            if (world.Run(() => player.CurrentWeaponComponent is SniperRifle)) world.Run(player.ReleaseTrig);
        }
        world.Run(player.ReleaseTrig);
        Wait(0.4, frame);
        return target.Falls > falls;
    }

    static Vector3 Middle(RangeTarget target) => target.Self.ToWorld(new(0, target.Body is null ? 1 : 1.3f, 0));

    static Vector3 Way(RangeTarget target) => Middle(target) - CameraManager.Instance.MainCamera!.Self.Position;

    /// <summary>Degrees between the view's middle and the target.</summary>
    static float Off(RangeTarget target) => MathF.Acos(Math.Clamp(
        Vector3.Dot(Vector3.Normalize(Way(target)), CameraManager.Instance.MainCamera!.Self.Forward), -1, 1)) * 180 / MathF.PI;

    /// <summary>A hand that turns the weapon by what is missing.</summary>
    static void Aim(RangeTarget target, PlayerController player)
    {
        if (player.ActiveWeaponTransform is not { } weapon || World.Current.Time.Scale < 1) return;
        var (wanted, now) = (Angles.Of(Angles.Look(Way(target))), Angles.Of(CameraManager.Instance.MainCamera!.Self.Rotation));
        weapon.LocalAngles += new Vector3(Angles.Difference(now.X, wanted.X), Angles.Difference(now.Y, wanted.Y), 0);
    }

    public int CountShots(double frame)
    {
        var player = world.Run(() => PlayerController.Instance);
        var gun = (AutomaticWeapon)player.CurrentWeaponComponent;
        gun.UsedWeaponStatTemplate.MagazineSize = int.MaxValue;
        gun.UsedWeaponStatTemplate.OverheatTime = 1e6f;
        Wait(4, frame);
        world.Run(() => gun.Initialize());
        world.Run(player.PullTrig);
        var before = gun.Magazine.CurrentAmmoInClip;
        Wait(60 - frame / 2, frame);
        var count = before - gun.Magazine.CurrentAmmoInClip;
        world.Run(player.ReleaseTrig);
        return count;
    }
}

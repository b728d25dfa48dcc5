/*
 * Keeps track of which weapon of the loadout is chosen, turns its name into a template and holds
 * the state that others read or listen to. The names come from WeaponLoadoutSaveData and go
 * through WeaponDatabase; the index wraps around the list. Choosing and placing are apart:
 * NextWeapon only changes CurrentWeaponPrefab, and PlayerController then puts the weapon into the
 * scene and reports it back through CurrentWeapon. The screen's buttons also arrive here and are
 * passed to PlayerController.
 */
using Engine.Interface;

namespace WeaponSystem;

/// <summary>Which weapons the player has with him, and what others may want to hear of them.</summary>
public sealed class WeaponManager : AutoSingleton<WeaponManager>
{
    public Cooldown sniperBulletCamCooldown = new(8);

    public event Action? OnReloadStart, OnReloadEnd, OnZoomEnter, OnZoomExit, OnOverHeatStart, OnOverHeatEnd, OnAmmoCountsChanged;

    /// <summary>Offered to listeners; the weapons themselves raise neither.</summary>
    public Action? OnWeaponChange, OnShoot;

    public Weapon? CurrentWeapon { get; set; }
    public Template? CurrentWeaponPrefab { get; private set; }
    public float OverHeatPercentage { get; set; }
    public bool IsReloading { get; set; }
    public bool IsZoomed { get; set; }
    public bool IsOverHeated { get; set; }
    /// <summary>
    /// Gives an empty list, not null, while no weapon is in hand.
    /// </summary>
    public List<DamageType> CurrentDamageTypes => CurrentWeapon?.DamageTypes ?? [];

    int _currentWeaponIndex;

    static List<string> Loadout => WeaponLoadoutSaveData.Data.WeaponsChosen;

    /// <summary>
    /// An event can be invoked only inside its own class, so the weapons announce their changes
    /// through these methods.
    /// </summary>
    internal void RaiseReloadStart() => OnReloadStart?.Invoke();
    internal void RaiseReloadEnd() => OnReloadEnd?.Invoke();
    internal void RaiseZoomEnter() => OnZoomEnter?.Invoke();
    internal void RaiseZoomExit() => OnZoomExit?.Invoke();
    internal void RaiseOverHeatStart() => OnOverHeatStart?.Invoke();
    internal void RaiseOverHeatEnd() => OnOverHeatEnd?.Invoke();
    internal void RaiseAmmoCountsChanged() => OnAmmoCountsChanged?.Invoke();

    /// <summary>
    /// The template has to be chosen first, because Initialize places a weapon only if it finds
    /// one.
    /// </summary>
    protected override void OnStart()
    {
        GetWeaponPrefab();
        AddButtonListeners();
        PlayerController.Instance.Initialize();
    }

    protected override void OnFixedStep() => sniperBulletCamCooldown.Step(Clock.FixedStep);

    public void GetWeaponPrefab() => CurrentWeaponPrefab = Template(_currentWeaponIndex);

    /// <summary>
    /// Null if the resources, the database or the name is missing. The index must lie within the
    /// loadout, or the list throws.
    /// </summary>
    static Template? Template(int index) => InGameResources.Instance?.weaponDatabase?.GetWeaponByName(Loadout[index]);

    /// <summary>What a switch would bring.</summary>
    public string QueuedWeapon => Loadout[(_currentWeaponIndex + 1) % Loadout.Count];

    public void NextWeapon()
    {
        // With two weapons the index goes 0, 1, 0; with one it stays. The loadout must not be
        // empty, as a remainder by zero throws.
        _currentWeaponIndex = (_currentWeaponIndex + 1) % Loadout.Count;
        GetWeaponPrefab();
    }

    public void AddButtonListeners()
    {
        var buttons = WeaponButtons.Instance;
        // Shooting needs both press and release, since fire may go on while the button is held;
        // the others act on a click.
        buttons.ShootButton.OnButtonDown.Add(ShootButtonDown);
        buttons.ShootButton.OnButtonUp.Add(ShootButtonUp);
        buttons.ZoomButton.Clicked.Add(ZoomButtonClick);
        buttons.ReloadButton.Clicked.Add(ReloadButtonClick);
        buttons.SwitchWeaponButton.Clicked.Add(WeaponSwitchButtonClick);
    }

    public void ShootButtonDown() => PlayerController.Instance.PullTrig();
    public void ShootButtonUp() => PlayerController.Instance.ReleaseTrig();
    public void ZoomButtonClick() => PlayerController.Instance.ToggleZoom();
    public void ReloadButtonClick() => PlayerController.Instance.Reload();
    public void WeaponSwitchButtonClick() => PlayerController.Instance.SwapToQueuedWeapon();
}

/// <summary>The buttons on the screen, and the canvas on which a finger does not turn the weapon.</summary>
public sealed class WeaponButtons : AutoSingleton<WeaponButtons>
{
    /// <summary>
    /// PlayerController takes this over in Initialize, so it must be set by then. Null means that
    /// no canvas blocks a drag.
    /// </summary>
    public Canvas? ScreenDragCanvasToAvoid;
    public ModifiedButton ShootButton = null!, ReloadButton = null!, ZoomButton = null!, SwitchWeaponButton = null!;
}

/// <summary>The weapons that the player has chosen, in the order of switching.</summary>
public sealed class WeaponLoadoutSaveData : Saveable<WeaponLoadoutSaveData>
{
    /// <summary>
    /// Each name must equal a WeaponPrefab's Name, including upper and lower case.
    /// </summary>
    public List<string> WeaponsChosen = ["MosinNagart", "MG42"];
}

/// <summary>Which template a weapon's name stands for.</summary>
public sealed class WeaponDatabase : Asset
{
    public sealed record WeaponPrefab(string Name, AssetReference Prefab);

    public List<WeaponPrefab> weaponPrefabs = [];

    public Template? GetWeaponByName(string weaponName)
    {
        // If a name occurs twice, the first entry wins.
        if (weaponPrefabs.Find(entry => entry.Name == weaponName) is { } found) return found.Prefab.Find<Template>();
        Log.Error($"No Weapons Named {weaponName} in the weapon database");
        return null;
    }
}

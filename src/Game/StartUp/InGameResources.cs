using PoolSystem;
using PopupSystem;
using WeaponSystem;

/// <summary>What menus and pools of every scene look up.</summary>
public sealed class InGameResources : PersistentAutoSingleton<InGameResources>
{
    public List<PoolPack> poolPacks = World.Current.Settings.LoadAll<PoolPack>("ScriptableObjects/Pools/PoolPacks");

    public static PopupPanels popupPanels => PopupPanels.Instance;

    public WeaponDatabase? weaponDatabase = World.Current.Settings.Load<WeaponDatabase>(ShootingRange.Weapons);
}

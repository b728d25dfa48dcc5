namespace WeaponSystem;

/// <summary>What a player asks of a weapon.</summary>
public interface IWeapon
{
    /// <summary>Who wants a reload: the player, or the empty magazine.</summary>
    public enum ReloadType { Self, Automatic }

    /// <summary>How far it turns from where it stood, in degrees: sideways and up.</summary>
    Vector2 TurningAngleLimits { get; set; }

    void PullTrigger();
    void ReleaseTrigger();
    void Reload(ReloadType type);

    /// <summary>Whether the weapon is zoomed afterwards.</summary>
    bool ToggleZoom();

    void SwitchShootMode();
    void WeaponTurned(Quaternion quar);
}

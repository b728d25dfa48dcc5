namespace WeaponSystem;

/// <summary>Each shot throws the weapon up; a share of it comes back by itself, the rest when the trigger is let go.</summary>
public abstract partial class Weapon
{
    const float LargestReturn = 6;

    /// <summary>Shares of the recoil that go sideways and up.</summary>
    public Vector2 recoilDirection = new(0, 1);

    /// <summary>Whether a shot may throw it to either side.</summary>
    public bool multiDirectionalXRecoil;

    /// <summary>The share that comes back by itself after each shot.</summary>
    public float recoilReturn = 0.5f;

    public float RecoilDuration { get; protected set; }
    float _effectiveRecoil, _totalRecoilAngleApplied;

    /// <summary>Turns that add to each other and to the player's aim, about an axis of the view.</summary>
    void TurnAbout(Vector3 axis, float degrees, float seconds, Action? then = null)
    {
        if (degrees == 0 || MainCamera is null) return;
        var own = Vector3.Transform(axis, Quaternion.Inverse(Self.Rotation));
        var turn = Self.TurnBy(own, degrees, seconds).RealTime();
        if (then is not null) turn.Then(then);
    }

    protected virtual void ApplyRecoil()
    {
        RecoilDuration = RPMtoRate(FireRate) / 3;
        _totalRecoilAngleApplied -= _effectiveRecoil;
        var side = multiDirectionalXRecoil ? World.Random.Range(-1, 2) : 1;
        TurnAbout(MainCamera!.Self.Up, side * _effectiveRecoil * recoilDirection.X, RecoilDuration);
        TurnAbout(MainCamera.Self.Right, -_effectiveRecoil * recoilDirection.Y, RecoilDuration, RemoveRecoil);
    }

    void RemoveRecoil()
    {
        var back = _effectiveRecoil * recoilDirection.Y * recoilReturn;
        TurnAbout(MainCamera!.Self.Right, back, 2 * RecoilDuration);
        _totalRecoilAngleApplied += back;
    }

    protected void RemoveAllRecoil()
    {
        TurnAbout(MainCamera!.Self.Right, -Math.Max(_totalRecoilAngleApplied, -LargestReturn), 8 * RecoilDuration);
        _totalRecoilAngleApplied = 0;
    }
}

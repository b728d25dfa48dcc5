namespace WeaponSystem;

/// <summary>
/// Counts what is due at even intervals, however long frames take: what falls between two frames is made up for in the
/// next one, so a minute has as many shots at 30 frames a second as at 144.
/// </summary>
struct Beat(double interval)
{
    double next;

    public void Start(double now) => next = now;

    /// <summary>Asked until it says no; each yes is one beat.</summary>
    public bool IsDue(double now)
    {
        if (now + 1e-6 < next) return false;
        next += interval;
        return true;
    }
}

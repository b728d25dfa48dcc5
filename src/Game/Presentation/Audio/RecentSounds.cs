using Engine.Sound;

namespace GameCore.Audio;

/// <summary>
/// Of equal sounds that begin together one is enough: nine that land at once would only be louder, and hollow.
/// </summary>
public sealed class RecentSounds
{
    /// <summary>Up to which the field's sounds are heard in full, from the ears above it.</summary>
    public const float FullDistance = 9;

    const double Apart = 0.06;

    readonly Dictionary<AudioClip, double> begun = [];

    public bool IsNew(AudioClip? clip)
    {
        if (!clip.Exists()) return false;
        var now = World.Current.Time.RealNow;
        if (begun.TryGetValue(clip, out var last) && now - last < Apart) return false;
        begun[clip] = now;
        return true;
    }
}

using System.Runtime.CompilerServices;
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

    /// <summary>When each clip was last heard, for as long as somebody else has it.</summary>
    readonly ConditionalWeakTable<AudioClip, StrongBox<double>> begun = [];

    public bool IsNew(AudioClip? clip)
    {
        if (!clip.Exists()) return false;
        var now = World.Current.Time.RealNow;
        var last = begun.GetValue(clip, static _ => new(double.NegativeInfinity));
        if (now - last.Value < Apart) return false;
        last.Value = now;
        return true;
    }
}

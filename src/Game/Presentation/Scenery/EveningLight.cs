using Engine.Graphics;

namespace Game.Presentation;

/// <summary>
/// When half a minute is left the sun sinks: the field turns gold and violet, all that shines does so more, and light
/// falls from the sky until the match is decided.
/// </summary>
public sealed class EveningLight : Scenelet
{
    const float Seconds = 5;

    /// <summary>What is left of each colour of the day's light.</summary>
    static readonly Vector3 sunLeft = new(1.32f, 0.88f, 0.55f), skyLeft = new(1, 0.84f, 1.12f), rimLeft = new(1.5f, 0.95f, 0.75f);

    (Vector3 Sun, Vector3 Sky, Vector3 Ground, Vector3 Rim) day;
    double begin = double.MaxValue;

    protected override void OnEnabled() => MatchTimer.Last30Seconds += Begin;
    protected override void OnDisabled() => MatchTimer.Last30Seconds -= Begin;

    void Begin()
    {
        if (begin < double.MaxValue) return; // it is evening in the overtime too
        begin = World.Time.Now;
        var light = Stage.Of(this).Daylight;
        day = (light.Sun, light.Sky, light.Ground, light.Rim);
        Self.Add(EffectFiles.Trail("FallingLight").Self);
    }

    protected override void OnUpdate()
    {
        var share = (float)((World.Time.Now - begin) / Seconds);
        if (share is <= 0 or > 1.1f) return;
        share = Math.Min(share, 1);
        var light = Stage.Of(this).Daylight;
        light.Sun = day.Sun * Vector3.Lerp(Vector3.One, sunLeft, share);
        light.Sky = day.Sky * Vector3.Lerp(Vector3.One, skyLeft, share);
        light.Ground = day.Ground * Vector3.Lerp(Vector3.One, skyLeft, share);
        light.Rim = day.Rim * Vector3.Lerp(Vector3.One, rimLeft, share);
        if (Camera.Main.OrNone()?.Get<PostProcessing>() is { } finish)
            (finish.Saturation, finish.Contrast) = (1 + 0.1f * share, 1 + 0.04f * share);
    }
}

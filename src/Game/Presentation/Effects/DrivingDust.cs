using Engine.Graphics;

namespace Game.Presentation;

/// <summary>A vehicle stirs up dust where it drives.</summary>
public sealed class DrivingDust : Scenelet
{
    const float Apart = 0.45f;

    ParticleSystem? dust;
    Vector3 last;

    protected override void OnStart()
    {
        last = Self.Position;
        if (QualityManager.Instance is { CurrentQuality: QualityType.Low }) return;
        dust = EffectFiles.Trail("DrivingDust");
        Self.Add(dust.Self.At(new(0, 0.1f, -0.8f)));
    }

    protected override void OnUpdate()
    {
        if (dust is null || Vector3.DistanceSquared(Self.Position, last) < Apart * Apart) return;
        last = Self.Position;
        dust.Emit(3);
    }
}

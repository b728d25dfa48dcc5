using Engine.Interface;

namespace Game.Look;

/// <summary>Fades to and fro.</summary>
public sealed class GlitchFadeInOut : Scenelet
{
    const float Faintest = 0.3f;

    public float Duration { get; init; } = 0.7f;
    public Ease EaseType { get; init; } = Ease.InOutSine;

    protected override void OnEnabled()
    {
        var group = Get<CanvasGroup>() ?? Self.Add(new CanvasGroup());
        group.Alpha = 1;
        Self.FadeGroupTo(Faintest, Duration, EaseType).Repeat(back: true).RealTime();
    }

    protected override void OnDisabled() => Self.KillTweens();
}

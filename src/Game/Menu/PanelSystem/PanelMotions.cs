using Engine.Interface;

namespace PanelSystem;

/// <summary>How panels come and go. Each state is named like the value of the enumeration that asks for it.</summary>
static class PanelMotions
{
    const float In = 0.24f, Out = 0.14f;

    static readonly Aspect alpha = InterfaceAspects.Alpha;

    public static readonly AnimatorController Controller = new()
    {
        States =
        [
            // As it was built: visible.
            new(nameof(UIPanel.CloseAnimationType.NoneClose)),
            new(new(nameof(UIPanel.OpenAnimationType.Open)) { { alpha, (0, 1) } }),
            new(new(nameof(UIPanel.CloseAnimationType.Close)) { { alpha, (0, 0) } }),
            new(new(nameof(UIPanel.OpenAnimationType.FadeIn)) { { alpha, (0, 0), (0.16f, 1) } }),
            new(new(nameof(UIPanel.CloseAnimationType.FadeOut)) { { alpha, (0, 1), (Out, 0) } }),
            Growing(nameof(UIPanel.OpenAnimationType.ScaleFadeIn75), 0.75f),
            Shrinking(nameof(UIPanel.CloseAnimationType.ScaleFadeOut75), 0.75f),
            Growing(nameof(UIPanel.OpenAnimationType.ScaleFadeIn0), 0),
            Shrinking(nameof(UIPanel.CloseAnimationType.ScaleFadeOut0), 0),
            new(new(nameof(UIPanel.OpenAnimationType.ScaleFlipFadeIn0))
            {
                { alpha, (0, 0), (0.12f, 1) },
                { Aspect.Scale, Axis.X, (0, -0.6f), (In + 0.08f, 1, Ease.OutBack) },
                { Aspect.Scale, Axis.Y, (0, 0), (In, 1, Ease.OutBack) },
            }),
            new(new(nameof(UIPanel.CloseAnimationType.ScaleFlipFadeOut0))
            {
                { alpha, (0, 1), (Out, 0, Ease.InCubic) },
                { Aspect.Scale, Axis.X, (0, 1), (Out, -0.4f, Ease.InCubic) },
                { Aspect.Scale, Axis.Y, (0, 1), (Out, 0, Ease.InCubic) },
            }),
            new(new(nameof(UIPanel.OpenAnimationType.OpenWithScaleUpAndDown))
            {
                { alpha, (0, 1) }, { Aspect.Scale, (0, 1), (0.1f, 1.06f), (In, 1) },
            }),
        ],
    };

    static AnimatorState Growing(string name, float from) =>
        new(new(name) { { alpha, (0, 0), (0.12f, 1) }, { Aspect.Scale, (0, from), (In, 1, Ease.OutBack) } });

    static AnimatorState Shrinking(string name, float to) =>
        new(new(name) { { alpha, (0, 1), (Out, 0, Ease.InCubic) }, { Aspect.Scale, (0, 1), (Out, to, Ease.InCubic) } });
}

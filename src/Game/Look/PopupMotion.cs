using Engine.Interface;

namespace Game.Look;

/// <summary>How a popup comes and goes, in real time. It opens by itself when it is switched on.</summary>
public sealed class PopupMotion : Scenelet
{
    public required SceneObject Paper { get; init; }
    public required Shape Dimming { get; init; }

    protected override void OnEnabled() => Open();

    public Tween Open()
    {
        var group = Paper.Get<CanvasGroup>() ?? Paper.Add(new CanvasGroup());
        (group.Alpha, Dimming.Color, Paper.LocalScale) = (0, Color.Clear, new(0.75f));
        return Paper.ScaleTo(1, 0.24f, Ease.OutBack).FadeGroupTo(1, 0.12f).On(Dimming).FadeTo(1, 0.16f).RealTime();
    }

    /// <summary>Ends with the popup switched off.</summary>
    public Tween Close() => Paper.ScaleTo(0.75f, 0.14f, Ease.InCubic).FadeGroupTo(0, 0.14f, Ease.InCubic)
        .On(Dimming).FadeTo(0, 0.14f).RealTime().OnEnd(() => Self.Active = false);
}

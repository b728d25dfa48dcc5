using Engine.Interface;
using Engine.Sound;
using TagSystem;
using Vibration;

namespace Game.Look;

/// <summary>What a tap closes for a moment, so that it can't do two things.</summary>
public enum ButtonCloseType { CloseSelf, CloseByGroup, CloseAll, None }

/// <summary>Whether what was closed opens again by itself.</summary>
public enum ButtonOpenType { Timed, None }

public enum ButtonAnimType { None, ScaleAnim }

/// <summary>The button of all screens: no second tap, and none while the pages of the menu slide.</summary>
public sealed class ModifiedButton : Button
{
    public ButtonCloseType closeType = ButtonCloseType.CloseAll;
    public ButtonTag? buttonGroup;
    public ButtonOpenType openType;
    public float openDelay = 0.2f;
    public bool playsAnimation;
    public ButtonAnimType buttonAnimType;
    public float duration = 0.1f;

    /// <summary>One more sound, besides that of <see cref="UIObjectSoundSetter"/>.</summary>
    public AudioClip? buttonSound;

    /// <summary>Also hears a tap that ends while the pages slide.</summary>
    public bool ignoreSlideClick;

    bool isSlideClick;

    public Signal OnButtonDown { get; } = new();
    public Signal OnButtonUp { get; } = new();

    /// <summary>Locked by code, or closed by a tap. The next tap anywhere ends both: see <see cref="IsAvailable"/>.</summary>
    public bool NotClickable { get; set; }

    /// <summary>Whether what it does is possible now. Otherwise it is grey, whatever is tapped elsewhere.</summary>
    public bool IsAvailable { get; set; } = true;

    /// <summary>Waits for an answer.</summary>
    public bool IsBusy { get; set; }

    /// <summary>Closed for a moment by a tap: it keeps its colour.</summary>
    public bool IsResting { get; internal set; }

    public override bool IsUsable => base.IsUsable && !NotClickable && IsAvailable && !IsBusy;

    protected override void OnCreated() => ButtonManager.Find()?.Subscribe(this);
    protected override void OnDestroyed() => ButtonManager.Find()?.UnSubscribe(this);

    public override void OnPress(Pointer pointer)
    {
        base.OnPress(pointer);
        if (!IsUsable) return;
        isSlideClick = false;
        OnButtonDown.Raise();
    }

    /// <summary>A finger is counted out in any case, or the button would stay down.</summary>
    public override void OnRelease(Pointer pointer)
    {
        var isUsable = IsUsable;
        if (isUsable && !ignoreSlideClick && ButtonManager.Find() is { IsSliding: true }) isSlideClick = true;
        base.OnRelease(pointer);
        if (isUsable) OnButtonUp.Raise();
    }

    public override void OnClick(Pointer pointer)
    {
        if (!IsUsable || isSlideClick) return;
        if (playsAnimation) PlayAnim();
        base.OnClick(pointer);
        VibrationManager.TriggerHaptic(VibrationType.Selection);
        if (buttonSound is not null)
            AudioManager.Instance?.PlayAudio(buttonSound, AudioManager.PlayMode.Single, 1, 1, AudioManager.AudioMixerType.UISfx);
        if (ButtonManager.Find() is not { } manager) return;
        if (closeType == ButtonCloseType.CloseSelf) manager.CloseSelf(this, openType, openDelay);
        else if (closeType == ButtonCloseType.CloseByGroup) manager.CloseButtonByGroup(buttonGroup, openType, openDelay);
        else if (closeType == ButtonCloseType.CloseAll) manager.CloseAllButtons(openType, openDelay);
    }

    public void PlayAnim()
    {
        if (buttonAnimType == ButtonAnimType.None) return;
        Self.CompleteTweens(calls: false);
        Self.PunchScale(0.1f, duration, 0, 0);
    }
}

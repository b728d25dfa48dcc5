using Engine.Interface;

namespace Game.Look;

/// <summary>Shakes every now and then, until it is told to stop.</summary>
public sealed class UIShaker : Scenelet
{
    const float Seconds = 1, Rest = 2;

    public float shakeStrength = 10;
    bool _shakeActive;

    public void StartShaking()
    {
        _shakeActive = true;
        StartRoutine(Shake());
    }

    public void StopShaking() => _shakeActive = false;

    IEnumerator<Wait> Shake()
    {
        while (_shakeActive)
        {
            Self.ShakePlace(new(shakeStrength, shakeStrength), Seconds);
            yield return Wait.Seconds(Rest);
        }
    }
}

/// <summary>Swells and shrinks, as long as it is there.</summary>
public sealed class ScaleInOutAnimation : Scenelet
{
    public float animMultiplier = 1.1f, increaseTime = 0.6f, normalizeTime = 0.6f;

    protected override void OnStart() => AnimateScale(Self.LocalScale);

    void AnimateScale(Vector3 initial) => Self.ScaleTo(initial * animMultiplier, increaseTime, Ease.InOutSine)
        .Then().ScaleTo(initial, normalizeTime, Ease.InOutSine).Then(() => AnimateScale(initial));
}

/// <summary>As broad as a share of what it lies in, with all that is on it.</summary>
public sealed class RectScaler : Scenelet
{
    /// <summary>In percent.</summary>
    public float ScalingPercentage
    {
        get;
        set
        {
            field = value;
            if (IsStarted) ScaleRect();
        }
    } = 100;

    bool IsStarted { get; set; }

    protected override void OnStart()
    {
        IsStarted = true;
        ScaleRect();
    }

    void ScaleRect() => Self.LocalScale = new(Self.Parent!.Box().Size.X * ScalingPercentage / 100 / Self.Box().Size.X);
}

namespace GameCore;

/// <summary>Something that happens a while after its object has appeared.</summary>
public sealed class DelayEvent : Scenelet
{
    public float delay;
    public Action? events;

    protected override void OnStart() => Delay(delay, () => events?.Invoke());
}

/// <summary>Switches its object off after a while, once.</summary>
public sealed class DisableAfterDelay : Scenelet
{
    public bool workOnStart;
    public float delay;

    protected override void OnStart()
    {
        if (workOnStart) DisableAfter(delay);
    }

    public void DisableAfter(float delay) => Delay(delay, () =>
    {
        Self.Active = false;
        Destroy();
    });
}

/// <summary>Shrinks its object along a curve, in a time of its own.</summary>
public sealed class ScaleWithTime : Scenelet
{
    /// <summary>The shortest and the longest time, in seconds.</summary>
    public Vector2 timeRange;

    /// <summary>How much is gone, from 0 to 1, over the share of the time that has passed.</summary>
    public Curve shrinkCurve = new((0, 0), (1, 1));

    Vector3 originalScale;
    float counter, time;

    public bool IsEnabled { get; set; }

    public void SetTimeRange(Vector2 range) => timeRange = range;

    protected override void OnStart()
    {
        time = World.ShowRandom.Range(timeRange.X, timeRange.Y);
        originalScale = Self.LocalScale;
    }

    protected override void OnFixedStep()
    {
        if (!IsEnabled) return;
        counter += Clock.FixedStep;
        Self.LocalScale = originalScale * (1 - shrinkCurve.At(counter / time));
    }
}

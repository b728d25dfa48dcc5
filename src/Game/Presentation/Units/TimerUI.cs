using Engine.Interface;

/// <summary>A ring that empties while something takes its time, and then goes.</summary>
public sealed class TimerUI : Scenelet
{
    public required Image timerRotate;

    /// <summary>In seconds.</summary>
    public float duration, currentTime;

    protected override void OnStart() => currentTime = duration;

    protected override void OnUpdate() => CountDown(duration);

    public void CountDown(float seconds)
    {
        if (currentTime > 0)
        {
            timerRotate.Fill = seconds > 0 ? currentTime / seconds : 0;
            currentTime -= World.Time.Delta;
        }
        if (currentTime <= 0) Self.Active = false;
    }

    /// <summary>What is running goes on from where it is.</summary>
    public void StartTimer(float dur) => duration = dur;
}

/*
 * Counts down to the next life, or to the end of infinite lives, and gives lives back as the time
 * runs out. While the game runs, the callback provider feeds real seconds into stepRecoveryTime,
 * which works on countdowns in memory. The start times in Data are what outlasts a pause:
 * initTimer rebuilds the countdowns from them and the UTC clock, and must have run before any step
 * counts.
 */
namespace Solvane.Common.TimeBasedLifeSystem;

/// <summary>The clock by which lives come back.</summary>
public sealed partial class LivesManager
{
    double secondsToNextLife, remainingSecondsWithInfiniteLives;
    bool calculateSteps, applicationWasPaused;
    /// <summary>
    /// The whole second listeners last heard of, so that a step within the same second stays
    /// silent.
    /// </summary>
    long toldSeconds;

    static DateTime Now => World.Current.Time.UtcNow;

    double SecondsToRecover => BaseSettings.MinutesToRecover * 60;

    public double SecondsToNextLife => secondsToNextLife;
    /// <summary>
    /// The running countdown covers one missing life, hence the -1: with 2 of 5 lives, 30 minutes
    /// each and 600 seconds left, 600 + 1800 * 2 = 4200.
    /// </summary>
    public double SecondsToFullLives => HasMaxLives ? 0 : secondsToNextLife + SecondsToRecover * (MaxLives - Lives - 1);
    public TimeSpan RemainingTimeSpan => TimeSpan.FromSeconds(HasInfiniteLives ? remainingSecondsWithInfiniteLives : secondsToNextLife);

    /// <summary>"29:59", "01:30:00" or ">2 hr", and a word when nothing is missing.</summary>
    public string RemainingTimeString
    {
        get
        {
            if (!HasInfiniteLives && HasMaxLives && AdvancedSettings.CustomTexts.FullLives is { Length: > 0 } full) return full;
            var left = RemainingTimeSpan;
            // Total hours keep days from being lost: 25 hours read "25:00:00".
            return left < TimeSpan.FromHours(1) ? $@"{left:mm\:ss}"
                : AdvancedSettings.SimpleHourFormat ? $">{Math.Round(left.TotalHours)} hr" : $@"{(int)left.TotalHours:00}:{left:mm\:ss}";
        }
    }

    void RestartRecovery()
    {
        Data.RecoveryStartTime = Now;
        secondsToNextLife = SecondsToRecover;
        notifyRecoveryTimeChanged();
    }

    /// <summary>Time went on while the program was closed or put away.</summary>
    void initTimer()
    {
        // Somebody may have put the clock back: then the time begins anew.
        if (Data.RecoveryStartTime > Now) Data.RecoveryStartTime = Now;
        if (Data.InfiniteLivesStartTime > Now) Data.InfiniteLivesStartTime = Now;
        remainingSecondsWithInfiniteLives = Math.Max(0, (Data.InfiniteLivesStartTime.AddMinutes(Data.InfiniteLivesMinutes) - Now).TotalSeconds);
        if (!HasInfiniteLives) secondsToNextLife = calculateLifeRecovery();
        calculateSteps = true;
        notifyAll();
    }

    /// <summary>Gives what has come back since. Tells how many seconds the next life still takes.</summary>
    double calculateLifeRecovery()
    {
        if (!IsRecovering) return 0;
        var seconds = (Now - Data.RecoveryStartTime).TotalSeconds;
        if (seconds < SecondsToRecover) return SecondsToRecover - seconds;
        if (AdvancedSettings.AllOrNothing) Lives = MaxLives;
        for (; seconds >= SecondsToRecover && !HasMaxLives; seconds -= SecondsToRecover) Recover();
        SaveLivesData();
        return HasMaxLives ? 0 : SecondsToRecover - seconds;
    }

    /// <summary>
    /// All-or-nothing waits until the last life is spent; otherwise any missing life starts the
    /// clock.
    /// </summary>
    bool IsRecovering => AdvancedSettings.AllOrNothing ? Lives == 0 : !HasMaxLives;

    /// <summary>The next life begins where this one ended, so no time counts twice.</summary>
    void Recover()
    {
        Lives++;
        Data.RecoveryStartTime = Data.RecoveryStartTime.AddSeconds(SecondsToRecover);
    }

    internal void stepRecoveryTime(double seconds)
    {
        if (!calculateSteps) return;
        if (HasInfiniteLives)
        {
            remainingSecondsWithInfiniteLives -= seconds;
            if (remainingSecondsWithInfiniteLives <= 0) EndInfinite();
        }
        else
        {
            if (!IsRecovering) return;
            secondsToNextLife -= seconds;
            if (secondsToNextLife <= 0) GiveRecovered();
        }
        if (toldSeconds == (long)RemainingTimeSpan.TotalSeconds) return;
        toldSeconds = (long)RemainingTimeSpan.TotalSeconds;
        notifyRecoveryTimeChanged();
    }

    void EndInfinite()
    {
        remainingSecondsWithInfiniteLives = 0;
        (Data.InfiniteLivesMinutes, Data.InfiniteLivesStartTime) = (0, default);
        notifyAll();
    }

    void GiveRecovered()
    {
        if (AdvancedSettings.AllOrNothing) Lives = MaxLives;
        else Recover();
        // The countdown is zero or below here, so adding carries the overshoot on: -0.2 becomes
        // 1799.8.
        secondsToNextLife = HasMaxLives ? 0 : secondsToNextLife + SecondsToRecover;
        SaveLivesData();
        notifyAll();
    }

    /// <summary>
    /// Steps stop while paused, and resuming reckons the absence from the stored start times. A
    /// resume without a pause before it does nothing.
    /// </summary>
    internal void Pause(bool paused)
    {
        if (paused)
        {
            (calculateSteps, applicationWasPaused) = (false, true);
            SaveLivesData();
        }
        else if (applicationWasPaused)
        {
            applicationWasPaused = false;
            initTimer();
        }
    }
}

/// <summary>Lets the time run, frame by frame.</summary>
public sealed class LivesManagerCallbackProvider : Scenelet
{
    LivesManager manager = null!;

    protected override void OnCreated() => manager = LivesManager.Instance;
    protected override void OnUpdate() => manager.stepRecoveryTime(World.Time.RealDelta);
    protected override void OnPause(bool paused) => manager.Pause(paused);

    protected override void OnDestroyed()
    {
        World.Logger.Info("OnDestroy lives manager callback provider");
        LivesManager.SaveLivesData();
    }
}

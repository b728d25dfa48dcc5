namespace Engine;

/// <summary>
/// The world's clocks. Game time is scaled and stands still at scale 0; real time runs on. All of them derive from the
/// frames that the world was given, so a world that is stepped by hand has no other time.
/// </summary>
public sealed class Clock(DateTime startUtc)
{
    /// <summary>Seconds of a fixed step, which is also the network's tick.</summary>
    public const float FixedStep = 0.02f;

    double scale = 1;

    /// <summary>How fast game time runs; 0 freezes the game.</summary>
    public double Scale
    {
        get => scale;
        set => scale = double.IsFinite(value) ? Math.Max(0, value) : throw new ArgumentOutOfRangeException(nameof(value));
    }

    /// <summary>Game seconds that this frame took.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds that this frame took.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Game seconds since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public double RealNow { get; private set; }

    /// <summary>Game seconds that the fixed steps have simulated.</summary>
    public double FixedNow => FixedSteps * 0.02;

    public long FixedSteps { get; internal set; }

    public long Frame { get; private set; }

    /// <summary>The date and time, as far as this world is concerned.</summary>
    public DateTime UtcNow => startUtc.AddSeconds(RealNow);

    public DateTime LocalNow => UtcNow.ToLocalTime();

    internal void Sleep(double seconds) => RealNow += seconds;

    internal void Advance(double seconds)
    {
        Frame++;
        RealDelta = (float)seconds;
        Delta = (float)(seconds * scale);
        RealNow += seconds;
        Now += seconds * scale;
    }
}

namespace Engine.Network;

/// <summary>
/// What a client knows of the server's time: each packet tells it, and the average outweighs the jitter.
/// </summary>
sealed class ServerClock
{
    const double Weight = 0.05, Leap = 0.25;

    double offset;
    bool isSet;

    public static double Seconds(int ticks) => ticks * 0.02;

    public void Hear(int ticks, double now)
    {
        var heard = Seconds(ticks) - now;
        offset = isSet && Math.Abs(heard - offset) < Leap ? offset + (heard - offset) * Weight : heard;
        isSet = true;
    }

    /// <summary>The server's time as its packets tell it on their arrival.</summary>
    public double At(double now) => now + offset;
}

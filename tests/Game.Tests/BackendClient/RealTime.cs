namespace Game.Tests.BackendClient;

/// <summary>For worlds that a test steps, while servers and sockets answer them in real time.</summary>
static class RealTime
{
    public static void Until(this World world, Func<bool> isSo, double seconds = 30)
    {
        for (var end = DateTime.UtcNow.AddSeconds(seconds); !world.Run(isSo); Thread.Sleep(1))
        {
            Assert.True(DateTime.UtcNow < end);
            world.Step();
        }
    }
}

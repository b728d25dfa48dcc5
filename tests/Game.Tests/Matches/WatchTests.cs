using VelnorHttpService;
using Workbench.Battle;

namespace Game.Tests.Matches;

public sealed class WatchTests
{
    [Theory]
    [InlineData(GameMode.Clash)]
    [InlineData(GameMode.CaptureArea)]
    public void Matches_break_no_law_whatever_is_played(GameMode mode)
    {
        var breaches = Enumerable.Range(1, 36).AsParallel().SelectMany(seed => Watch.Over((ulong)seed, mode)).ToList();
        Assert.True(breaches.Count == 0, string.Join('\n', breaches));
    }
}

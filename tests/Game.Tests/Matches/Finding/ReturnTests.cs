using GameCore;
using GameCore.Multiplayer;

namespace Game.Tests.Matches.Finding;

public sealed class ReturnTests : IDisposable
{
    readonly World world = new(new() { StartUtc = DateTime.UnixEpoch.AddDays(1) });

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(null, true)] // whoever can't tell may try
    public void A_match_is_worth_returning_to_as_long_as_it_can_last(int? secondsTooLate, bool isWorthIt) => world.Run(() =>
    {
        GameProgram.Define(world);
        var longest = GeneralSettings.Instance.MainRoundTime + GeneralSettings.Instance.Overtime;
        Preferences.Current.Set("LastGameStartTime", $"{86400 - longest - secondsTooLate}");
        Assert.Equal(isWorthIt, MatchmakingManager.IsWithinReconnectTimeLimit);
    });
}

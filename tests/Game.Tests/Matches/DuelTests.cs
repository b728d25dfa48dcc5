using VelnorHttpService;
using Workbench.Battle;

namespace Game.Tests.Matches;

public sealed class DuelTests
{
    static string Tale(ulong seed, GameMode mode)
    {
        using var duel = new Duel(seed, mode);
        var (tale, errors) = (new List<string>(), new List<string>());
        duel.Happened += (time, text) => tale.Add($"{time:0.00} {text}");
        duel.World.Logger.Written += line =>
        {
            if (line.Level == LogLevel.Error) errors.Add($"{line.Text} {line.Error}");
        };
        duel.Play();
        Assert.Empty(errors);
        Assert.NotNull(duel.Winner);
        Assert.NotNull(duel.Result);
        return string.Join('\n', tale);
    }

    [Theory]
    [InlineData(GameMode.Clash)]
    [InlineData(GameMode.CaptureArea)]
    public async Task The_same_seed_gives_the_same_match(GameMode mode)
    {
        var matches = await Task.WhenAll(Task.Run(() => Tale(3, mode)), Task.Run(() => Tale(3, mode)),
            Task.Run(() => Tale(4, mode)));
        Assert.Equal(matches[0], matches[1]);
        Assert.NotEqual(matches[0], matches[2]);
    }
}

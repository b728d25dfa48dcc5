using StatisticsSystem;

namespace Game.Tests.Analytics;

public sealed class StatisticsTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("brightfall-statistics-").FullName;

    public void Dispose() => Directory.Delete(profile, recursive: true);

    /// <summary>A run of the game that counts something, and what it has said.</summary>
    List<string> Play(Action<StatisticsManager> count)
    {
        using var world = new World(new() { ProfileFolder = profile });
        var log = new List<string>();
        world.Logger.Written += line => log.Add(line.Text);
        world.DefineSettings<StatisticsManager>();
        world.Run(() => count(StatisticsManager.Instance));
        return log;
    }

    [Fact]
    public void Values_outlive_the_game_with_their_kind()
    {
        var log = Play(store =>
        {
            Assert.Equal(2, store.GetInteger("SessionCycle"));
            store.ChangeDeltaInteger("DailyLogins", 3);
            store.SetFloat("share", 2);
            store.SetString("word", "7");
            store.SetInteger("share", 5);
            store.SetInteger("SessionCycle", 7);
        });
        Assert.Equal(2, log.Count(line => line.EndsWith("Please add it.")));
        Play(store =>
        {
            Assert.Equal((8, 3, 2f, "7"), (store.GetInteger("SessionCycle"),
                store.GetInteger("DailyLogins"), store.GetFloat("share"), store.GetString("word")));
            Assert.Equal((0, null), (store.GetInteger("word"), store.GetString("DailyLogins")));
        });
    }

    [Fact]
    public void Each_scope_begins_anew_by_itself() => Play(store =>
    {
        foreach (var key in (string[])["DailyLogins", "WeeklyLogins", "TotalLogins", "levelScore"]) store.SetInteger(key, 4);
        store.ResetDailyStatistics();
        store.ResetLevelStatistics();
        Assert.Equal([0, 4, 4, 0], new[] { "DailyLogins", "WeeklyLogins", "TotalLogins", "levelScore" }.Select(store.GetInteger));
    });
}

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
        store.ResetWeeklyStatistics();
        Assert.Equal((0, 4), (store.GetInteger("WeeklyLogins"), store.GetInteger("TotalLogins")));
    });

    [Fact]
    public void What_becomes_daily_with_a_new_build_does_so_for_those_who_have_played_before()
    {
        Play(static store =>
        {
            store.SetInteger("DailyLogins", 4);
            store.SaveStatistics(false);
            StatisticsManagerSaveData.Data._statistics!.Find(static pair => pair.Key == "DailyLogins")!.sType = StatisticsType.AllTime;
        });
        Play(static store =>
        {
            Assert.Equal(4, store.GetInteger("DailyLogins"));
            store.ResetDailyStatistics();
            Assert.Equal(0, store.GetInteger("DailyLogins"));
        });
    }

    [Fact]
    public void A_crash_costs_only_what_was_counted_since_the_last_scene()
    {
        using var world = new World(new() { ProfileFolder = profile });
        world.DefineSettings<StatisticsManager>();
        world.Scenes.Define("MainScene", static () => []);
        world.Run(static () => StatisticsManager.Instance.SetInteger("TotalLogins", 4));
        world.Scenes.Load("MainScene");
        world.Step();
        Play(static store => Assert.Equal(4, store.GetInteger("TotalLogins"))); // the first one has never ended
    }
}

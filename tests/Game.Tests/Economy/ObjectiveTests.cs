using Game.Tests.BackendClient;
using GameStateSystem;
using Models;
using ObjectiveSystem;
using StatisticsSystem;
using VelnorHttpService;
using ValueType = ObjectiveSystem.ValueType;

namespace Game.Tests.Economy;

public sealed class ObjectiveTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("brightfall-objectives-").FullName;
    readonly ScriptedServer server = new();
    readonly DateTime start = DateTime.UtcNow;
    OnlineWorld game = null!;
    DateTime serverTime;

    public ObjectiveTests()
    {
        server.Answer = _ => ScriptedServer.Ok($$$"""{"result":{"ServerTime":"{{{serverTime:O}}}"}}""");
        StartGame();
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
        Directory.Delete(profile, recursive: true);
    }

    void StartGame()
    {
        game = new(profile, []);
        game.world.Run(() =>
        {
            HttpUtils.VEVOVU_BASE_URL = server.Url;
            HttpUtils.SetToken("secret");
            ObjectiveManager.FirstInitialize();
        });
    }

    void Restart()
    {
        game.world.Run(() => StatisticsManager.Instance.SaveStatistics(true));
        game.Dispose();
        StartGame();
    }

    /// <summary>The player comes to the menu, so many hours after the first start.</summary>
    void Visit(double hours)
    {
        serverTime = start.AddHours(hours);
        var looked = Looks();
        game.world.Run(static () => GameStateManager.Instance!.ChangeGameState(GameState.MenuState));
        if (hours > 0) game.Until(() => Looks() > looked);
    }

    /// <summary>How often the game has known which day it is.</summary>
    int Looks()
    {
        lock (game.log) return game.log.Count(static line => line.Text.StartsWith("Daily rewards opening"));
    }

    static ObjectiveManager Objectives => ObjectiveManager.Instance;
    static StatisticsManager Statistics => StatisticsManager.Instance;

    string Daily() => game.world.Run(static () => string.Join(" ",
        Objectives.DailyObjectives.Select(static goal => $"{goal.id}:{goal.completedSteps}/{goal.totalSteps}")));

    [Fact]
    public void What_was_reached_today_is_open_again_tomorrow()
    {
        Visit(0);
        Assert.Equal("1:0/3 2:0/2 3:0/5", Daily());
        Restart();
        game.world.Run(static () =>
        {
            Statistics.ChangeDeltaInteger("DailyBattles", 3);
            Statistics.ChangeDeltaInteger("DailyWins", 1);
        });
        Visit(1);
        Assert.Equal("1:3/3 2:1/2 3:1/5", Daily());
        Assert.Equal(1, game.world.Run(static () => Objectives.CountOfUnCollectedRewards));
        game.world.Run(static () => Objectives.SaveCollectedObjectives(1, ObjectiveType.Daily));

        Restart();
        Visit(23);
        Assert.Equal("1:3/3 2:1/2 3:1/5", Daily());
        Assert.True(game.world.Run(static () => Objectives.DailyObjectives[0] is { isCompleted: true, isCollected: true }));
        Assert.Equal(0, game.world.Run(static () => Objectives.CountOfUnCollectedRewards));

        Visit(25); // the second day: no third objective
        Assert.Equal("1:0/3 2:0/2", Daily());
        Restart();
        Visit(26);
        Assert.Equal("1:0/3 2:0/2", Daily());
        Assert.False(game.world.Run(static () => Objectives.DailyObjectives[0].isCompleted));
        Assert.Equal((1, 4), game.world.Run(static () => (Statistics.GetInteger("TotalDaysLoggedIn"), Statistics.GetInteger("TotalAppLogins"))));
    }

    [Fact]
    public void A_week_ends_after_seven_days_and_only_once()
    {
        Visit(0);
        Restart();
        var logins = new List<int>();
        foreach (var hours in (int[])[25, 50, 169])
        {
            Visit(hours);
            logins.Add(game.world.Run(static () => Statistics.GetInteger("WeeklyLogins")));
        }
        Assert.Equal([1, 2, 1], logins);
        game.world.Run(static () => Statistics.SetInteger("WeeklyLoginRewardsReceived", 1));
        Restart();
        Visit(170);
        Assert.Equal(1, game.world.Run(static () => ObjectiveManager.ReceivedDailyRewardCount));
    }

    [Fact]
    public void What_visits_in_a_row_bring_begins_anew_after_the_last_reward()
    {
        var rewards = new DailyReward { rewardsList = [new("coins", 50), new("gems", 5)] };
        Assert.Equal([null, "coins", "gems", "coins"], Enumerable.Range(0, 4).Select(visit => rewards.ReceiveReward(visit)?.itemName));
    }

    [Theory]
    [InlineData(ValueType.Int, "10", 7, false)]
    [InlineData(ValueType.Int, "10", 10, true)]
    [InlineData(ValueType.Float, "10", 10, true)]
    [InlineData(ValueType.Float, "10.5", 10, false)]
    [InlineData(ValueType.String, "10", 10, true)]
    [InlineData(ValueType.String, "1", 10, false)]
    [InlineData(ValueType.Int, "many", 10, false)]
    public void Numbers_must_be_reached_and_words_must_be_equal(ValueType kind, string needed, int has, bool isReached) => game.world.Run(() =>
    {
        if (kind == ValueType.Int) Statistics.SetInteger("some", has);
        else if (kind == ValueType.Float) Statistics.SetFloat("some", has);
        else Statistics.SetString("some", $"{has}");
        var told = new List<Objective>();
        ObjectiveManager.ObjectiveCompleted += told.Add;
        var objective = new Objective(9, false, false, 12, ObjectiveType.Main)
        {
            objectiveRequirements = [new() { Key = "some", Value = needed, valueType = kind }],
        };
        Objectives.CheckObjectiveCompletion(objective);
        Objectives.CheckObjectiveCompletion(objective);
        Assert.Equal(isReached ? [objective] : [], told);
        Assert.Equal((isReached, isReached ? 12 : kind == ValueType.Int ? has : 0), (objective.isCompleted, objective.completedSteps));
        Assert.Equal(isReached, ObjectiveManager.CheckObjectiveCompleted(9, ObjectiveType.Main));
    });

    [Fact]
    public void A_main_objective_waits_to_be_collected_once()
    {
        Visit(0);
        Restart();
        Visit(1);
        game.world.Run(static () => Statistics.ChangeDeltaInteger("TotalWins", 10));
        Visit(2); // back from the battle
        Assert.Equal(1, game.world.Run(static () => Objectives.CountOfUnCollectedRewards));
        game.world.Run(static () => Objectives.SaveCollectedObjectives(1, ObjectiveType.Main));
        Restart();
        Visit(3);
        Assert.Equal(0, game.world.Run(static () => Objectives.CountOfUnCollectedRewards));
    }

    [Fact]
    public void Main_objectives_follow_one_another()
    {
        Visit(0);
        game.world.Run(static () =>
        {
            Assert.Equal([1, 4], Objectives.MainObjectives.Select(static objective => objective.id));
            var first = Objectives.MainObjectives[0];
            Assert.Equal("Objectives.Victories", Objectives.GetMainObjectiveGroupName(first));
            foreach (var next in (int[])[2, 3, 4])
            {
                Objectives.MarkNextGroupObjectiveActive(Objectives.MainObjectives[0]);
                Assert.Equal(next, Objectives.MainObjectives[0].id);
            }
            Assert.Throws<ArgumentOutOfRangeException>("type", static () => ObjectiveManager.CheckObjectiveCollected(1, (ObjectiveType)7));
        });
    }
}

using Engine.Interface;
using Solvane.Common.TimeBasedLifeSystem;
using Solvane.Common.TimeBasedLifeSystem.Display;
using static Solvane.Common.TimeBasedLifeSystem.LivesManager.EnergyGainType;

namespace Game.Tests.Economy;

public sealed class LivesTests : IDisposable
{
    readonly string profile = Directory.CreateTempSubdirectory("brightfall-lives-").FullName;
    DateTime now = new(2026, 3, 1, 12, 0, 0, DateTimeKind.Utc);

    public void Dispose() => Directory.Delete(profile, recursive: true);

    /// <summary>A run of the program, some minutes after the last one.</summary>
    void Run(double minutesLater, Action<LivesManager, World> play, Action<LivesManager>? settings = null)
    {
        now = now.AddMinutes(minutesLater);
        using var world = new World(new() { ProfileFolder = profile, StartUtc = now });
        world.DefineSettings<LivesManager>();
        world.Run(() =>
        {
            settings?.Invoke(LivesManager.Instance);
            LivesManager.FirstInitialize();
            play(LivesManager.Instance, world);
        });
    }

    /// <summary>Lives come back every 30 minutes, counted from the last one that was taken.</summary>
    [Theory]
    [InlineData(1, 29, 4, "01:00")]
    [InlineData(2, 95, 5, "Full")]
    [InlineData(4, 95, 4, "25:00")]
    [InlineData(5, -20, 0, "30:00")] // the clock was put back
    public void Lives_come_back_while_the_program_is_closed(int taken, double minutes, int lives, string next)
    {
        Run(0, (manager, _) =>
        {
            Assert.Equal((4, "Full"), (manager.Lives, manager.RemainingTimeString));
            manager.AddLifeSlots(1, fillLives: true);
            for (var i = 0; i < taken; i++) Assert.True(manager.ConsumeLife());
            if (taken == 5) Assert.False(manager.ConsumeLife());
        });
        Run(minutes, (manager, _) => Assert.Equal((lives, next), (manager.Lives, manager.RemainingTimeString)));
    }

    [Fact]
    public void Who_puts_the_clock_back_neither_waits_nor_plays_for_longer()
    {
        Run(0, static (manager, _) => manager.ConsumeLife());
        Run(-24 * 60, static (manager, _) => Assert.Equal((3, "30:00"), (manager.Lives, manager.RemainingTimeString)));
        Run(30, static (manager, _) =>
        {
            Assert.Equal(4, manager.Lives);
            manager.GiveInifinite(5);
        });
        Run(-24 * 60, static (manager, _) => Assert.Equal(("∞", "05:00"), (manager.LivesText, manager.RemainingTimeString)));
        Run(5, static (manager, _) => Assert.Equal("4", manager.LivesText));
    }

    [Fact]
    public void No_time_counts_twice()
    {
        Run(0, static (manager, world) =>
        {
            for (var i = 0; i < 3; i++) manager.ConsumeLife();
            world.Advance(31 * 60);
            Assert.Equal((2, "29:00"), (manager.Lives, manager.RemainingTimeString));
        });
        Run(31, static (manager, _) => Assert.Equal((2, "29:00"), (manager.Lives, manager.RemainingTimeString)));
        Run(30, static (manager, _) => Assert.Equal((3, "29:00"), (manager.Lives, manager.RemainingTimeString)));
    }

    [Fact]
    public void A_new_place_fills_after_its_time_also_while_the_game_is_put_away()
    {
        Run(0, static (_, _) => { });
        Run(600, static (manager, world) =>
        {
            manager.AddLifeSlots(1, fillLives: false);
            Assert.Equal((4, "30:00"), (manager.Lives, manager.RemainingTimeString));
            world.Pause(true);
            world.Advance(31 * 60);
            world.Pause(false);
            Assert.Equal((5, "Full"), (manager.Lives, manager.RemainingTimeString));
        });
    }

    [Fact]
    public void With_all_or_nothing_only_the_last_life_starts_the_clock()
    {
        void AllOrNothing(LivesManager manager) => manager.AdvancedSettings.AllOrNothing = true;
        Run(0, static (manager, _) => manager.ConsumeLife(), AllOrNothing);
        Run(600, static (manager, world) =>
        {
            Assert.Equal(3, manager.Lives);
            while (manager.ConsumeLife()) { }
            world.Advance(29 * 60);
            Assert.Equal(0, manager.Lives);
            world.Advance(2 * 60);
            Assert.Equal(4, manager.Lives);
        }, AllOrNothing);
    }

    [Fact]
    public void Gifts_stop_at_their_own_maximum_and_endless_lives_cost_nothing() => Run(0, static (manager, world) =>
    {
        var told = new List<string>();
        manager.ConsumeLife();
        manager.GiveLives(3, Normal);
        Assert.Equal(4, manager.Lives);
        manager.GiveLives(3, Overload);
        Assert.Equal(7, manager.Lives);
        manager.GiveLives(9, Overload);
        Assert.Equal(10, manager.Lives);

        manager.OnLivesChanged += status => told.Add(status.LivesText);
        manager.GiveInifinite(1);
        manager.GiveInifinite(1);
        Assert.True(manager.ConsumeLife());
        Assert.Equal((10, "02:00"), (manager.Lives, manager.RemainingTimeString));
        world.Advance(121);
        Assert.Equal(["∞", "∞", "10"], told);
        Assert.False(manager.HasInfiniteLives);
    });

    [Fact]
    public void Endless_lives_end_when_all_their_minutes_are_over()
    {
        Run(0, static (manager, _) =>
        {
            manager.GiveInifinite(60);
            manager.GiveInifinite(30);
        });
        Run(80, static (manager, _) => Assert.Equal(("∞", "10:00"), (manager.LivesText, manager.RemainingTimeString)));
        Run(10, static (manager, _) => Assert.Equal(("4", "Full"), (manager.LivesText, manager.RemainingTimeString)));
    }

    /// <summary>Also while the game itself stands still.</summary>
    [Fact]
    public void Who_looks_at_the_lives_sees_them_go_and_come_back() => Run(0, static (manager, world) =>
    {
        var (lives, time) = (new Text(), new Text());
        var place = world.Spawn(new SceneObject("Lives") { lives, new LivesNumberTextDisplay() });
        world.Spawn(new SceneObject("Time") { time, new TimeToNextLifeTextDisplay() });
        world.Step();
        Assert.Equal(("4", "Full"), (lives.Value, time.Value));
        manager.ConsumeLife();
        world.Step();
        Assert.Equal(("3", "29:59"), (lives.Value, time.Value));
        world.Time.Scale = 0;
        world.Advance(30 * 60 + 1);
        Assert.Equal(("4", "Full"), (lives.Value, time.Value));
        place.Destroy();
        manager.ConsumeLife();
        world.Step();
        Assert.Equal(("4", "29:59"), (lives.Value, time.Value));
    });

    [Theory]
    [InlineData(90, false, "01:30:00")]
    [InlineData(90, true, ">2 hr")]
    [InlineData(150, true, ">2 hr")]
    [InlineData(59, true, "59:00")]
    public void The_way_to_the_next_life_reads_well(double minutes, bool isSimple, string words) => Run(0, (manager, _) =>
    {
        (manager.BaseSettings.MinutesToRecover, manager.AdvancedSettings.SimpleHourFormat) = (minutes, isSimple);
        manager.ConsumeLife();
        Assert.Equal(words, manager.RemainingTimeString);
    });

    [Fact]
    public void A_record_from_elsewhere_takes_the_place_of_this_one() => Run(0, (manager, _) =>
    {
        manager.CloudLoadLivesData(new() { MaxLives = 6, MaxOverloadLives = 12, Lives = 2, RecoveryStartTime = now.AddMinutes(-40) });
        Assert.Equal((3, 6, "20:00"), (manager.Lives, manager.MaxLives, manager.RemainingTimeString));
        manager.CloudLoadLivesData(new() { MaxLives = 6, MaxOverloadLives = 12, Lives = 6, InfiniteLivesStartTime = now, InfiniteLivesMinutes = 5 });
        Assert.Equal(("∞", "05:00"), (manager.LivesText, manager.RemainingTimeString));
        manager.ResetLivesSaveData();
        Assert.Equal((4, 4), (manager.Lives, manager.MaxLives));
    });
}

using GameData.Analytics;
using Microsoft.EntityFrameworkCore;

namespace Backend.Tests;

/// <summary>What games tell of their players.</summary>
public class EventTests
{
    static AnalyticsBatch Batch(params string[] ids) => new()
    {
        Build = "Live 1.0.0",
        Events = [.. ids.Select(id => new AnalyticsEvent { Id = id, Service = "game", Name = "sv_main", At = DateTime.UtcNow })],
    };

    [Fact]
    public async Task An_event_that_comes_again_is_kept_once()
    {
        await using var backend = await TestBackend.Start();
        var (one, other) = (await backend.NewPlayer(), await backend.NewPlayer());
        Assert.Equal(2, await one.Post<int>(AnalyticsBatch.Path, Batch("a-1", "a-2", "a-2")));
        Assert.Equal(1, await one.Post<int>(AnalyticsBatch.Path, Batch("a-1", "a-2", "a-3")));
        Assert.Equal(1, await other.Post<int>(AnalyticsBatch.Path, Batch("a-1"))); // nobody can take another one's place
        Assert.Equal(1, await backend.Server.Post<int>($"{AnalyticsBatch.Path}/Server", Batch("a-1")));
        Assert.Equal([("player", 4), ("server", 1)],
            (await backend.Read(db => new Reports.EventBook(db, backend.Time).Counts())).Select(one => (one.Role, one.Count)));
    }

    [Fact]
    public async Task Events_are_kept_for_some_months()
    {
        await using var backend = await TestBackend.Start();
        var player = await backend.NewPlayer();
        for (var season = 0; season < 3; season++)
        {
            for (var batch = 0; batch < 3; batch++) // more than are deleted at once
                await player.Post<int>(AnalyticsBatch.Path, Batch([.. Enumerable.Range(0, 400).Select(i => $"{season}-{batch}-{i}")]));
            backend.Time.Advance(TimeSpan.FromDays(60));
            await player.Renew();
        }
        Task<List<string>> Seasons() => backend.Read(db => db.PlayerEvents.Select(evnt => evnt.EventId.Substring(0, 1)).Distinct().ToListAsync());
        for (var patience = 0; (await Seasons()).Count > 1; patience++)
        {
            Assert.True(patience < 200);
            backend.Time.Advance(TimeSpan.FromHours(1));
            await Task.Delay(50, TestContext.Current.CancellationToken);
        }
        Assert.Equal(["2"], await Seasons());
        Assert.Equal(1200, await backend.Read(static db => db.PlayerEvents.CountAsync()));
    }

    [Fact]
    public async Task When_there_are_too_many_events_the_oldest_go_first()
    {
        await using var backend = await TestBackend.Start("--ReportMegabytes", "1");
        var player = await backend.NewPlayer();
        for (var batch = 0; batch < 15; batch++)
        {
            var events = Batch($"{batch}");
            events.Events[0].Properties = new() { ["text"] = new string('x', 100_000) };
            await player.Post<int>(AnalyticsBatch.Path, events);
        }
        Task<int> Count() => backend.Read(static db => db.PlayerEvents.CountAsync());
        await TestBackend.Until(async () =>
        {
            backend.Time.Advance(TimeSpan.FromMinutes(10));
            return await Count() < 15;
        });
        Assert.Equal(9, await Count());
        Assert.Equal("6", await backend.Read(static db => db.PlayerEvents.OrderBy(evnt => evnt.Id).Select(evnt => evnt.EventId).FirstAsync()));
    }

    [Fact]
    public async Task Many_players_at_one_address_tell_more_than_one_but_not_without_end()
    {
        await using var backend = await TestBackend.Start();
        var told = new List<int>();
        do told.Add(await TellAll(await backend.NewPlayer(inTutorial: true)));
        while (told[^1] == told[0]);
        Assert.InRange(told.Count, 30, 60);

        // Nobody says how long these are, so they count as the longest.
        static async Task<int> TellAll(Caller player)
        {
            for (var count = 0; ; count++)
            {
                using var answer = await player.Send(HttpMethod.Get, "UserStateClient/Get?");
                if (!answer.IsSuccessStatusCode) return count;
            }
        }
    }

    [Fact]
    public async Task A_flood_of_events_ends_soon_and_takes_nothing_else_from_its_player()
    {
        await using var backend = await TestBackend.Start();
        var (player, other) = (await backend.NewPlayer(), await backend.NewPlayer());
        for (var batch = 0; ; batch++)
        {
            using var answer = await player.Send(HttpMethod.Post, AnalyticsBatch.Path, Batch($"{batch}"), isPath: true);
            if (!answer.IsSuccessStatusCode) break;
            Assert.InRange(batch, 0, 100);
        }
        await player.State();
        Assert.Equal(1, await other.Post<int>(AnalyticsBatch.Path, Batch("a-1")));
    }

    [Fact]
    public async Task Only_players_and_match_servers_tell_each_for_themselves_and_not_too_much()
    {
        await using var backend = await TestBackend.Start();
        var player = await backend.NewPlayer();
        Assert.Equal(ErrorCode.NotAllowed, await player.Refused($"{AnalyticsBatch.Path}/Server", Batch("a-1")));
        Assert.Equal(ErrorCode.TooMuch, await player.Refused(AnalyticsBatch.Path, Batch([.. Enumerable.Range(0, 501).Select(i => $"{i}")])));
        Assert.Equal(ErrorCode.TooMuch, await player.Refused(AnalyticsBatch.Path, Batch(new string('a', 65))));
        var nameless = new { Events = new[] { new { Id = "a", Name = (string?)null } } };
        foreach (var nonsense in (object[])[new { Events = (object?)null }, new { Events = new object?[] { null } }, nameless])
            Assert.Equal(ErrorCode.BadRequest, await player.Refused(AnalyticsBatch.Path, nonsense));
        player.Token = null;
        Assert.Equal(ErrorCode.NotSignedIn, await player.Refused(AnalyticsBatch.Path, Batch("a-1")));
    }
}

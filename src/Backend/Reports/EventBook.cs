using System.Text.Json;
using System.Text.Json.Serialization;
using GameData.Analytics;

namespace Backend.Reports;

/// <summary>What the analytics services of all games were told. An event that is sent twice is kept once.</summary>
public sealed class EventBook(BackendDb db, TimeProvider time)
{
    const int MostInBatch = 500, LongestName = 200, LongestId = 64;

    /// <summary>Only what there is.</summary>
    static readonly JsonSerializerOptions brief = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder matchServers)
    {
        players.MapPost(AnalyticsBatch.Path, (PlayerId me, AnalyticsBatch batch, EventBook book) =>
            book.Keep("player", me, batch));
        matchServers.MapPost($"{AnalyticsBatch.Path}/Server", (AnalyticsBatch batch, EventBook book) =>
            book.Keep("server", 0, batch));
    }

    /// <summary>Tells how many of them are new.</summary>
    async Task<int> Keep(string role, long player, AnalyticsBatch batch)
    {
        if (batch.Events is not { } events || events.Exists(static evnt => evnt is not { Id.Length: > 0, Name: not null, Service: not null }))
            throw new Refusal(ErrorCode.BadRequest);
        if (events.Count > MostInBatch || batch.Build?.Length > LongestName || batch.Device?.Length > LongestName
            || events.Exists(static evnt => evnt is { Id.Length: > LongestId } or { Name.Length: > LongestName }
                or { Service.Length: > LongestName } or { Project.Length: > LongestName }))
            throw new Refusal(ErrorCode.TooMuch);
        var ids = batch.Events.Select(evnt => evnt.Id).ToHashSet();
        var known = await db.PlayerEvents.Where(evnt => evnt.PlayerId == player && ids.Contains(evnt.EventId))
            .Select(evnt => evnt.EventId).ToListAsync();
        ids.ExceptWith(known);
        var news = batch.Events.Where(evnt => ids.Remove(evnt.Id)).Select(evnt => new PlayerEvent
        {
            PlayerId = player, EventId = evnt.Id, Role = role, Build = batch.Build ?? "", Device = batch.Device ?? "",
            Service = evnt.Service, Project = evnt.Project ?? "", Name = evnt.Name, Details = DetailsOf(evnt),
            At = evnt.At, ReceivedAt = time.GetUtcNow().UtcDateTime,
        }).ToList();
        db.PlayerEvents.AddRange(news);
        return news.Count;
    }

    static string DetailsOf(AnalyticsEvent evnt) => JsonSerializer.Serialize(new
    {
        evnt.Properties, evnt.PartnerProperties, evnt.Value, evnt.Revenue, evnt.Currency, evnt.TransactionId,
    }, brief);

    public Task<List<PlayerEvent>> Latest(int count) =>
        db.PlayerEvents.AsNoTracking().OrderByDescending(evnt => evnt.Id).Take(count).ToListAsync();

    /// <summary>Match servers tell some of the same events as players, such as their start, and are counted apart.</summary>
    public async Task<List<(string Role, string Service, string Name, int Count)>> Counts()
    {
        var counts = await db.PlayerEvents.GroupBy(evnt => new { evnt.Role, evnt.Service, evnt.Name })
            .Select(group => new { group.Key.Role, group.Key.Service, group.Key.Name, Count = group.Count() }).ToListAsync();
        return [.. counts.OrderByDescending(one => one.Count).Select(one => (one.Role, one.Service, one.Name, one.Count))];
    }
}

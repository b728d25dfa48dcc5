using Microsoft.AspNetCore.Mvc;

namespace Backend.Realtime;

/// <summary>The door to the realtime channel, and the count of those who could play now.</summary>
static class Presence
{
    static readonly string[] battles = ["GameScene", "TutorialScene"];

    public static void MapSocket(IEndpointRouteBuilder app) =>
        app.Map("socket/websocket", async (
            HttpContext context, Tokens tokens, Channels channels, TimeProvider time, IHostApplicationLifetime host) =>
        {
            if (!context.WebSockets.IsWebSocketRequest) return Results.BadRequest();
            if (await tokens.Read(context.Request.Query["token"]) is not { } player) return Results.Unauthorized();
            var socket = new TextSocket(await context.WebSockets.AcceptWebSocketAsync(), time);
            await new Channel(player, socket, channels).Run(host.ApplicationStopping);
            return Results.Empty;
        });

    public static void Map(IEndpointRouteBuilder players) =>
        players.MapGet("api/info/sessions", async (
            PlayerId me, [FromQuery(Name = "min_score")] int least, [FromQuery(Name = "max_score")] int most,
            Channels channels, BackendDb db, TimeProvider time) =>
        {
            var free = channels.Joined.Where(other => other.Player != me && !battles.Contains(other.Scene))
                .Select(other => other.Player).ToList();
            return new PotentialMatchablePlayers
            {
                count = await db.Players.CountAsync(player => free.Contains(player.Id)
                    && player.HighestTrophies >= least && player.HighestTrophies <= most),
                server_time = time.GetUtcNow().UtcDateTime,
            };
        });
}

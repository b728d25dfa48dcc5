using System.Text.Json;
using Microsoft.AspNetCore.SignalR;

namespace Backend.Matchmaking;

/// <summary>The line on which players hear at once what has become of their tickets. It stands for as long as they play.</summary>
sealed class StatusHub(Tickets tickets) : Hub
{
    public static void Map(WebApplication app)
    {
        // Players show what proves them to matchmaking, and are sent on to the line.
        app.MapPost($"{MatchmakingPaths.StatusHub}/negotiate", async (HttpRequest request, Tokens tokens) =>
        {
            var token = request.Headers["X-EntityToken"].ToString();
            return await tokens.Read(token, tokens.EntityRules) is null ? Results.Unauthorized()
                : Results.Json(new PubSubResult { url = $"{request.Scheme}://{request.Host}/{MatchmakingPaths.StatusLine}", accessToken = token });
        });
        app.ForEntities().MapHub<StatusHub>(MatchmakingPaths.StatusLine);
    }

    /// <summary>A ticket may have ended while the line was down.</summary>
    public async Task<ConnectionHandleResult> StartOrRecoverSession(JsonElement _)
    {
        if (long.TryParse(Context.UserIdentifier, out var player) && tickets.LastClosed(player) is { } ticket) await Tell(Clients.Caller, ticket);
        return new() { newConnectionHandle = Context.ConnectionId };
    }

    public static Task Tell(IClientProxy player, MatchTicket ticket) =>
        player.SendAsync("ReceiveMessage", new ReceiveMessageResult
        {
            topic = $"{ticket.Queue}|{ticket.Id}",
            payload = Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(ticket.Describe(), WireFormat.Options)),
        });

    /// <summary>Players are known by the number in their tokens.</summary>
    public sealed class Names : IUserIdProvider
    {
        public string? GetUserId(HubConnectionContext connection) => connection.User.FindFirst("sub")?.Value;
    }
}

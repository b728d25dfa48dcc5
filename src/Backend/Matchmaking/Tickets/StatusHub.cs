using System.Text.Json;
using Microsoft.AspNetCore.SignalR;

namespace Backend.Matchmaking;

/// <summary>The line on which players hear at once what has become of their tickets.</summary>
sealed class StatusHub(Tickets tickets) : Hub
{
    /// <summary>A pair may be found before the line is open.</summary>
    public override Task OnConnectedAsync() =>
        long.TryParse(Context.UserIdentifier, out var player) && tickets.LastClosed(player) is { } ticket
            ? Tell(Clients.Caller, ticket) : Task.CompletedTask;

    public static Task Tell(IClientProxy player, MatchTicket ticket) =>
        player.SendAsync("ReceiveMessage", new ReceiveMessageResult
        {
            topic = $"{ticket.Queue}|{ticket.Id}",
            payload = Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(ticket.Describe(), WireFormat.Options)),
        });

    /// <summary>Players are known by the number in their access tokens.</summary>
    public sealed class Names : IUserIdProvider
    {
        public string? GetUserId(HubConnectionContext connection) => connection.User.FindFirst("sub")?.Value;
    }
}

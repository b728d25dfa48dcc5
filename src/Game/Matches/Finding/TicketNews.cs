using System.Collections.Concurrent;
using Game.BackendClient.Web;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.AspNetCore.SignalR.Client;

namespace GameCore.Multiplayer;

/// <summary>
/// The line on which the backend says at once what has become of a ticket. Whoever can't open it has to ask.
/// </summary>
public sealed class TicketNews : IDisposable
{
    readonly ConcurrentDictionary<string, TaskCompletionSource<MatchmakingPayloadDto>> ends = new();
    readonly HubConnection line;

    public TicketNews()
    {
        var (token, trusts) = (HttpUtils.GetToken(), (System.Net.Security.RemoteCertificateValidationCallback)WebConnections.Current.Trusts);
        line = new HubConnectionBuilder().WithUrl(HttpUtils.VEVOVU_BASE_URL + MatchmakingPaths.StatusHub, options =>
        {
            (options.Transports, options.SkipNegotiation) = (HttpTransportType.WebSockets, true);
            options.AccessTokenProvider = () => Task.FromResult(token);
            options.WebSocketConfiguration = socket => socket.RemoteCertificateValidationCallback = trusts;
        }).Build();
        line.On<ReceiveMessageResult>("ReceiveMessage", ReceiveMessage);
        Open();
    }

    async void Open()
    {
        try
        {
            await line.StartAsync();
            Log.Info("Succesfully Connected To Web Socket");
        }
        catch (Exception error) // whatever it is, there is another way
        {
            Log.Info($"Failed Connecting To Web Socket -> {error.Message}");
        }
    }

    void ReceiveMessage(ReceiveMessageResult message)
    {
        if (HttpUtils.ParseMatchmakingPayload(message.payload) is { ticketId: { } id } ticket) Of(id).TrySetResult(ticket);
    }

    TaskCompletionSource<MatchmakingPayloadDto> Of(string ticketId) =>
        ends.GetOrAdd(ticketId, static _ => new(TaskCreationOptions.RunContinuationsAsynchronously));

    /// <summary>Ends with the ticket.</summary>
    public Task<MatchmakingPayloadDto> EndOf(string ticketId) => Of(ticketId).Task;

    public void Dispose() => _ = line.DisposeAsync();
}

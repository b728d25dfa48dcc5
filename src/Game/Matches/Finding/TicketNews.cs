using System.Collections.Concurrent;
using Game.BackendClient.Web;
using Microsoft.AspNetCore.Http.Connections;
using Microsoft.AspNetCore.SignalR.Client;

namespace GameCore.Multiplayer;

/// <summary>
/// The line on which the backend says at once what has become of a ticket. The menu opens it anew at each visit, and it
/// stays open from then on. Whoever has none has to ask.
/// </summary>
public sealed class TicketNews : IDisposable
{
    const string MatchmakingEntityToken = nameof(MatchmakingEntityToken);

    /// <summary>Says which call this is, to those who follow calls through several services.</summary>
    static readonly object session = new { traceParent = "00-6272696768746661000000000000006c-6c696e6500000001-01" };

    readonly ConcurrentDictionary<string, TaskCompletionSource<MatchmakingPayloadDto>> ends = new();
    HubConnection? line;

    public static TicketNews Current => World.Current.Slot<TicketNews>();

    public bool IsOpen => line is { State: HubConnectionState.Connected };

    /// <summary>Whether the line stands.</summary>
    public async Task<bool> Open()
    {
        Dispose();
        try
        {
            var login = (await HttpService.PostAsync<EntityLogin>(HttpUtils.VEVOVU_BASE_URL + MatchmakingPaths.Login, ServiceCalls.Nothing)).OrRefuse();
            ProtectedStorage.Current[MatchmakingEntityToken] = login.EntityToken;
            var opening = line = Connect(login.EntityToken);
            await opening.StartAsync();
            await opening.InvokeAsync<ConnectionHandleResult>("StartOrRecoverSession", session);
            Log.Info("Succesfully Connected To Web Socket");
            return true;
        }
        catch (Exception error) // whatever it is, there is another way
        {
            Log.Info($"Failed Connecting To Web Socket -> {error.Message}");
            Log.Info("Using Old Matchmaking Method for this session");
            return false;
        }
    }

    HubConnection Connect(string entityToken)
    {
        var trusts = WebConnections.Current.Trusts;
        var made = new HubConnectionBuilder().WithUrl(HttpUtils.VEVOVU_BASE_URL + MatchmakingPaths.StatusHub, options =>
        {
            options.Transports = HttpTransportType.WebSockets;
            options.WebSocketConfiguration = socket => socket.RemoteCertificateValidationCallback = new(trusts);
            options.HttpMessageHandlerFactory = inner =>
            {
                if (inner is HttpClientHandler handler)
                    handler.ServerCertificateCustomValidationCallback = (request, certificate, chain, errors) => trusts(request, certificate, chain, errors);
                return new PlayFabAuthenticator(entityToken, inner);
            };
        }).Build();
        made.On<ReceiveMessageResult>("ReceiveMessage", ReceiveMessage);
        return made;
    }

    void ReceiveMessage(ReceiveMessageResult message)
    {
        if (HttpUtils.ParseMatchmakingPayload(message.payload) is { ticketId: { } id } ticket) Of(id).TrySetResult(ticket);
    }

    TaskCompletionSource<MatchmakingPayloadDto> Of(string ticketId) =>
        ends.GetOrAdd(ticketId, static _ => new(TaskCreationOptions.RunContinuationsAsynchronously));

    /// <summary>Ends with the ticket.</summary>
    public Task<MatchmakingPayloadDto> EndOf(string ticketId) => Of(ticketId).Task;

    public void Dispose()
    {
        _ = line?.DisposeAsync();
        line = null;
        ends.Clear();
    }
}

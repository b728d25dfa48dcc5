using System.Collections.Immutable;
using System.Net;
using System.Net.WebSockets;
using System.Text.Json;
using Game.BackendClient.Web;

namespace GameCore.Multiplayer;

/// <summary>
/// Follows the backend's list of match servers and shows it to the network layer, until it is disposed. A lost
/// connection is made anew.
/// </summary>
public sealed class SessionList : IDisposable
{
    static readonly TimeSpan pause = TimeSpan.FromSeconds(1);

    readonly Sessions sessions = Network.Current.Sessions;
    readonly CancellationTokenSource stop = new();

    public SessionList()
    {
        sessions.Show([]); // what was listed before the last match says nothing today
        Follow();
    }

    public void Dispose() => stop.Cancel();

    async void Follow()
    {
        while (!stop.IsCancellationRequested)
        {
            try
            {
                await Listen();
                await Task.Delay(pause, stop.Token);
            }
            catch (Exception error) when (error is WebSocketException or IOException or JsonException or InvalidDataException)
            {
                Log.Info($"The list of servers: {error.Message}");
                await Task.Delay(pause);
            }
            catch (OperationCanceledException) { }
        }
    }

    async Task Listen()
    {
        using var socket = new ClientWebSocket();
        socket.Options.RemoteCertificateValidationCallback = WebConnections.Current.Trusts;
        socket.Options.SetRequestHeader("Authorization", $"Bearer {HttpUtils.GetToken()}");
        socket.Options.SetRequestHeader("GameId", HttpUtils.GAME_ID);
        await socket.ConnectAsync(HttpUtils.SocketAddress(SessionPaths.Watch), stop.Token);
        while (await socket.ReceiveMessage(stop.Token) is { } message)
            sessions.Show([.. (JsonSerializer.Deserialize<List<ListedSession>>(message, WireFormat.Options) ?? []).Select(Read)]);
    }

    public static NetworkSession Read(ListedSession listed) =>
        new(listed.HostName, AddressOf(listed.Endpoint, listed.BesideBackend), KeyOf(listed))
    {
        IsOpen = listed.Open,
        IsVisible = listed.Visible,
        Connections = listed.Connections,
        MaxConnections = listed.MaxConnections,
        Source = listed.Source,
        Properties = listed.Properties.ToImmutableDictionary(static p => p.Key, static p => ValueOf(p.Value)),
    };

    /// <summary>What is beside the backend is reached as that is. The backend itself may know its machine by an address that leads nobody there.</summary>
    internal static string AddressOf(string endpoint, bool isBesideBackend)
    {
        if (!isBesideBackend || WebConnections.Current.AddressOf(HttpUtils.VEVOVU_BASE_URL) is not { } backend
            || !IPEndPoint.TryParse(endpoint, out var known)) return endpoint;
        if (IPAddress.IsLoopback(backend)) backend = IPAddress.Loopback; // a machine answers itself from there, whatever it was called
        return $"{new IPEndPoint(backend, known.Port)}";
    }

    static byte[] KeyOf(ListedSession listed)
    {
        var key = new byte[listed.PublicKey.Length];
        return Convert.TryFromBase64String(listed.PublicKey, key, out var length) ? key[..length]
            : throw new InvalidDataException($"The key of {listed.HostName} can't be read.");
    }

    /// <summary>Whoever compares a property expects its kind.</summary>
    static object ValueOf(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        JsonValueKind.Number when value.TryGetInt32(out var number) => number,
        _ => $"{value}",
    };
}

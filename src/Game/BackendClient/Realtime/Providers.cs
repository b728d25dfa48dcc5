/*
 * Wraps a Phoenix socket and the player's topic on it. SocketProvider turns the opening and
 * closing of the socket into status changes and passes itself along, so that the receiver can tell
 * which socket is speaking. ChannelProvider then joins the topic over that socket, reports how the
 * join went, and hands on the messages that arrive there.
 */
using System.Text.Json;

namespace Quorvid;

public enum ConnectionStatus { WaitConnection, Connect, Disconnect }

/// <summary>Holds the connection.</summary>
sealed class SocketProvider(string url, string token, Action<SocketProvider, ConnectionStatus> changed) : IDisposable
{
    public PhoenixSocket Socket { get; } = new($"wss://{url}/socket", token);

    public void Connect()
    {
        // The callbacks are set before Socket.Connect, so that no early event is missed. A failure
        // is only logged; the status changes on Closed.
        Socket.Opened = () => changed(this, ConnectionStatus.Connect);
        Socket.Failed = text => Log.Info($"Realtime channel: {text}");
        Socket.Closed = () => changed(this, ConnectionStatus.Disconnect);
        Socket.Connect();
    }

    public void Dispose() => Socket.Dispose();
}

/// <summary>Holds the player's own topic.</summary>
sealed class ChannelProvider(
    PhoenixSocket socket, string token, Action<ConnectionStatus> changed, Action<QVMessageDto> handleMessage)
{
    readonly string topic = $"quorvid:{HttpUtils.GetTokenData(token)?.sub}";

    public void Connect()
    {
        socket.Received = Receive;
        socket.Push(topic, "phx_join", new object(),
            (status, _) => changed(status == "ok" ? ConnectionStatus.Connect : ConnectionStatus.Disconnect));
    }

    void Receive(string from, string name, JsonElement payload)
    {
        // Drops what belongs to another topic or event, and a payload that is JSON null.
        if (from == topic && name == "message:new"
            && payload.Deserialize<QVMessageDto>(WireFormat.Options) is { } message)
            handleMessage(message);
    }

    public void Push(string name, object payload) => socket.Push(topic, name, payload);
}

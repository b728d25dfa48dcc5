using System.Net.WebSockets;

namespace Game.BackendClient.Web;

static class WebSocketMessages
{
    const int LongestMessage = 1 << 20;

    /// <summary>The next whole message; none when the other side has closed the socket.</summary>
    public static async Task<byte[]?> ReceiveMessage(this WebSocket socket, CancellationToken stop)
    {
        using var message = new MemoryStream();
        var buffer = new byte[4096];
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer, stop);
            if (part.MessageType == WebSocketMessageType.Close) return null;
            message.Write(buffer, 0, part.Count);
            if (message.Length > LongestMessage) throw new InvalidDataException("The server says too much at once.");
            if (part.EndOfMessage) return message.ToArray();
        }
    }
}

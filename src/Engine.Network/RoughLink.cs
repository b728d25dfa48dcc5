using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Engine.Network;

/// <summary>
/// A bad line between one client and its server, for tests and measurements: it loses, delays, shuffles and damages
/// packets. The client connects to the link instead of the server.
/// </summary>
public sealed class RoughLink : IDisposable
{
    readonly Socket client = Open(), server = Open();
    readonly IPEndPoint serverEndPoint;
    readonly PriorityQueue<(byte[] Bytes, bool ToServer), double> underway = new();
    readonly RandomSource random;
    readonly byte[] buffer = new byte[2048];
    EndPoint clientEndPoint = new IPEndPoint(IPAddress.Any, 0);

    public RoughLink(int serverPort, ulong seed = 1)
    {
        serverEndPoint = new(IPAddress.Loopback, serverPort);
        random = new(seed);
    }

    /// <summary>The part of all packets that gets lost, from 0 to 1.</summary>
    public double Loss { get; set; }

    /// <summary>Seconds that every packet needs for one way.</summary>
    public double Delay { get; set; }

    /// <summary>Seconds that a packet may need beyond that.</summary>
    public double Jitter { get; set; }

    /// <summary>The part of all packets to the server in which some bytes are wrong or missing.</summary>
    public double Damage { get; set; }

    public IPEndPoint EndPoint => (IPEndPoint)client.LocalEndPoint!;

    /// <summary>Passes on what is due. Call it often.</summary>
    public void Run()
    {
        var now = Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
        while (client.Available > 0) Take(client.ReceiveFrom(buffer, ref clientEndPoint), true, now);
        EndPoint from = serverEndPoint;
        while (server.Available > 0) Take(server.ReceiveFrom(buffer, ref from), false, now);
        while (underway.TryPeek(out var packet, out var due) && due <= now)
        {
            underway.Dequeue();
            if (packet.ToServer) server.SendTo(packet.Bytes, serverEndPoint);
            else client.SendTo(packet.Bytes, clientEndPoint);
        }
    }

    void Take(int length, bool toServer, double now)
    {
        if (random.Chance((float)Loss)) return;
        if (toServer && random.Chance((float)Damage))
        {
            for (var wrong = random.Range(1, 5); wrong > 0; wrong--)
                buffer[random.Range(0, length)] = (byte)random.Range(0, 256);
            if (random.Chance(0.2f)) length = random.Range(1, length + 1);
        }
        underway.Enqueue((buffer[..length], toServer), now + Delay + random.Value() * Jitter);
    }

    /// <summary>
    /// What a stranger could send to a server's port: bytes without sense behind a first one that makes some.
    /// </summary>
    public static byte[] Noise(RandomSource random)
    {
        var bytes = new byte[random.Range(1, 1400)];
        for (var i = 0; i < bytes.Length; i++) bytes[i] = (byte)random.Range(0, 256);
        bytes[0] = (byte)random.Range(0, 32); // the kinds of packet that the transport knows
        return bytes;
    }

    static Socket Open()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { Blocking = false };
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return socket;
    }

    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
    }
}

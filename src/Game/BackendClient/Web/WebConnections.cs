using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography.X509Certificates;

namespace Game.BackendClient.Web;

/// <summary>Keeps connections for the next request, and decides which servers to trust.</summary>
public sealed class WebConnections : IDisposable
{
    public static WebConnections Current => World.Current.Slot<WebConnections>();

    readonly ConcurrentDictionary<string, ConcurrentBag<WebConnection>> idle = new();
    readonly ConcurrentDictionary<string, IPAddress> reached = new();
    byte[]? onlyCertificate;

    /// <summary>
    /// The one certificate to trust, as PEM text: that of a backend which signs for itself. Without it the system
    /// decides.
    /// </summary>
    public string? OnlyCertificate
    {
        set
        {
            using var certificate = value is null ? null : X509Certificate2.CreateFromPem(value);
            onlyCertificate = certificate?.RawData;
        }
    }

    public bool Trusts(object sender, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors) =>
        onlyCertificate is { } only
            ? certificate is not null && certificate.GetRawCertData().AsSpan().SequenceEqual(only)
            : errors == SslPolicyErrors.None;

    /// <summary>The IPv4 address at which a server was reached last: its name has been looked up then. None before.</summary>
    public IPAddress? AddressOf(string url) => reached.GetValueOrDefault(ServerOf(new(url)));

    static string ServerOf(Uri address) => address.GetLeftPart(UriPartial.Authority);

    internal async Task<WebReply> Exchange(WebRequest request, Action heard, CancellationToken stop)
    {
        var address = new Uri(request.Address);
        var waiting = idle.GetOrAdd(ServerOf(address), static _ => []);
        var connection = TakeFrom(waiting) ?? await Connect(address, stop);
        try
        {
            var reply = await connection.Exchange(request, address, heard, stop);
            if (connection.IsReusable) waiting.Add(connection);
            else connection.Dispose();
            return reply;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    static WebConnection? TakeFrom(ConcurrentBag<WebConnection> waiting)
    {
        while (waiting.TryTake(out var connection))
        {
            if (connection.IsAlive) return connection;
            connection.Dispose();
        }
        return null;
    }

    async Task<WebConnection> Connect(Uri address, CancellationToken stop)
    {
        var isSecure = address.Scheme == Uri.UriSchemeHttps;
        if (!isSecure && !address.IsLoopback) throw new AuthenticationException("Tokens only travel encrypted.");
        var client = new TcpClient { NoDelay = true };
        try
        {
            await client.ConnectAsync(address.Host, address.Port, stop);
            if (client.Client.RemoteEndPoint is IPEndPoint { Address: var at } && (at.IsIPv4MappedToIPv6 || at.AddressFamily == AddressFamily.InterNetwork))
                reached[ServerOf(address)] = at.MapToIPv4();
            if (!isSecure) return new(client, client.GetStream());
            var stream = new SslStream(client.GetStream(), leaveInnerStreamOpen: false, Trusts);
            await stream.AuthenticateAsClientAsync(new() { TargetHost = address.Host }, stop);
            return new(client, stream);
        }
        catch
        {
            client.Dispose();
            throw;
        }
    }

    public void Dispose()
    {
        foreach (var waiting in idle.Values)
            while (waiting.TryTake(out var connection)) connection.Dispose();
    }
}

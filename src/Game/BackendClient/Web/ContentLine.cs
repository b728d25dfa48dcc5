using System.Net.Http.Headers;
using VersionSystem;

namespace Game.BackendClient.Web;

/// <summary>
/// The way by which packs come from the backend. It streams and goes on in the middle of a file, and trusts whom the other
/// requests trust. The address is asked for each time: a backend that was started anew has another one.
/// </summary>
public sealed class ContentLine : IDisposable
{
    readonly LocalBackend backend = LocalBackend.Current;
    readonly string? server = VersionSettings.Instance.CurrentReleaseCycle?.VlnVevovuBaseURL;
    readonly SynchronizationContext? thread = SynchronizationContext.Current;
    readonly HttpClient client;

    public ContentLine()
    {
        var connections = WebConnections.Current;
        client = new(new SocketsHttpHandler { SslOptions = { RemoteCertificateValidationCallback = connections.Trusts } })
        {
            Timeout = Timeout.InfiniteTimeSpan, // whoever reads decides how long he waits for the next bytes
        };
    }

    public static ContentLine Current => World.Current.Slot<ContentLine>();

    public async Task<Stream> Open(string name, long from, CancellationToken stop)
    {
        var address = server is { Length: > 0 } ? server : backend.Address?.Url ?? throw new IOException("There is no backend to fetch content from.");
        using var request = new HttpRequestMessage(HttpMethod.Get, $"{address}content{(name.Length > 0 ? "/" : "")}{name}");
        if (from > 0) request.Headers.Range = new RangeHeaderValue(from, null);
        var answer = await Send(request, stop);
        answer.EnsureSuccessStatusCode();
        if (from > 0 && answer.Content.Headers.ContentRange?.From != from) throw new IOException("The server began anew.");
        return await answer.Content.ReadAsStreamAsync(stop);
    }

    async Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken stop)
    {
        try
        {
            return await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop);
        }
        catch (HttpRequestException)
        {
            thread?.Post(_ => backend.FindEarly(), null); // it may have died, and the next try finds another one
            throw;
        }
    }

    public void Dispose() => client.Dispose();
}

using System.Net;

namespace Workbench.Play;

/// <summary>A line to a chain that carries all questions there, and loses each first answer to somebody who sends coins.</summary>
sealed class LossyLine : IDisposable
{
    readonly World world;
    readonly string network, chain;
    readonly HttpListener listener = new();
    readonly HttpClient web;
    readonly HashSet<string> known = [];

    public LossyLine(World world, WalletSessionInfo.Networks network)
    {
        (this.world, this.network, web) = (world, $"{network}", Browser.Open(world));
        chain = world.Run(() => WalletSessionInfo.EndpointOf(network));
        var address = $"http://localhost:{FreePort()}/";
        listener.Prefixes.Add(address);
        listener.Start();
        world.Run(() => WalletSessionInfo.Instance.BlockcahinNetworkUrls[this.network] = address);
        _ = Task.Run(Serve);
    }

    public int Lost { get; private set; }

    static int FreePort()
    {
        using var socket = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }

    async Task Serve()
    {
        while (listener.IsListening)
        {
            var context = await listener.GetContextAsync();
            using var reader = new StreamReader(context.Request.InputStream);
            var question = await reader.ReadToEndAsync();
            using var answer = await web.PostAsync(chain, new StringContent(question, System.Text.Encoding.UTF8, "application/json"));
            if (question.Contains("eth_sendRawTransaction", StringComparison.Ordinal) && known.Add(question))
            {
                Lost++;
                context.Response.Abort();
                continue;
            }
            context.Response.ContentType = "application/json";
            await context.Response.OutputStream.WriteAsync(await answer.Content.ReadAsByteArrayAsync());
            context.Response.Close();
        }
    }

    public void Dispose()
    {
        world.Run(() => WalletSessionInfo.Instance.BlockcahinNetworkUrls.Remove(network));
        listener.Close();
        web.Dispose();
    }
}

using System.Net;
using Microsoft.AspNetCore.Server.Kestrel.Core;

namespace Backend.Hosting;

/// <summary>
/// The pages that a game opens in its player's browser. Browsers don't know the backend's own certificate, and warn of it.
/// So these pages, and nothing else, are also there without it, for this machine alone.
/// </summary>
static class BrowserPages
{
    /// <summary>Marks a page on its route, and a line that is open for such pages only.</summary>
    sealed class Mark;

    static readonly Mark mark = new();

    public static void Listen(KestrelServerOptions server) => server.Listen(IPAddress.Loopback, 0, static listen =>
    {
        listen.Protocols = HttpProtocols.Http1;
        listen.Use(static next => connection =>
        {
            connection.Features.Set(mark);
            return next(connection);
        });
    });

    public static RouteHandlerBuilder ForBrowsers(this RouteHandlerBuilder page) => page.WithMetadata(mark);

    /// <summary>
    /// Turns away all else before anything has read it. A page that was called by another name may have been called by a
    /// stranger's site, which has had its name lead here.
    /// </summary>
    public static void Guard(WebApplication app) => app.Use(static (context, next) =>
    {
        if (context.Features.Get<Mark>() is null || (context.GetEndpoint()?.Metadata.GetMetadata<Mark>() is not null
            && context.Request.Host.Value == $"{IPAddress.Loopback}:{context.Connection.LocalPort}")) return next(context);
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    });
}

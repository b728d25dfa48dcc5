using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.FileProviders;

namespace Backend.Hosting;

/// <summary>
/// Serves what games fetch on demand: packs that are named by their hash, and the catalogue of them. "workbench content" makes
/// the folder.
/// </summary>
static class ContentHost
{
    const string Catalogue = "catalogue.json";

    public static void Map(WebApplication app, BackendSettings settings)
    {
        var folder = settings.Content is { } given ? Path.GetFullPath(given) : null;
        app.MapGet("content", () => folder is null ? Results.Text("[]", "application/json")
            : Results.File(Path.Combine(folder, Catalogue), "application/json"));
        if (folder is null) return;
        var narrows = new Narrows(settings.ContentSpeed);
        if (settings.ContentSpeed > 0 || settings.ContentBreaks > 0)
            app.UseWhen(static context => context.Request.Path.StartsWithSegments("/content"), part => part.Use((context, next) =>
            {
                context.Features.Set<IHttpResponseBodyFeature>(
                    new StreamResponseBodyFeature(new SlowStream(context.Response.Body, narrows, settings.ContentBreaks, context.Abort)));
                return next(context);
            }));
        app.UseStaticFiles(new StaticFileOptions
        {
            RequestPath = "/content", FileProvider = new PhysicalFileProvider(folder), ServeUnknownFileTypes = true,
            OnPrepareResponse = static file => file.Context.Response.Headers.CacheControl = "public, max-age=31536000, immutable",
        });
    }
}

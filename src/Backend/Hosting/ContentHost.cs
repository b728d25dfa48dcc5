using System.Security.Cryptography;
using Microsoft.Extensions.FileProviders;

namespace Backend.Hosting;

/// <summary>Serves the game's assets, and a list of them with sizes and hashes, to games that load on demand.</summary>
sealed class ContentHost(BackendSettings settings)
{
    public sealed record ContentEntry(string Path, long Size, string Hash);

    readonly Lazy<IReadOnlyList<ContentEntry>> entries = new(() => Read(settings.Assets));

    public static void Map(WebApplication app, BackendSettings settings)
    {
        app.UseStaticFiles(new StaticFileOptions
        {
            RequestPath = "/content",
            FileProvider = new PhysicalFileProvider(Path.GetFullPath(settings.Assets)),
            ServeUnknownFileTypes = true,
        });
        app.MapGet("content", (ContentHost content) => content.entries.Value);
    }

    static IReadOnlyList<ContentEntry> Read(string folder) =>
        [.. new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).Select(file =>
        {
            using var stream = file.OpenRead();
            var path = Path.GetRelativePath(folder, file.FullName).Replace('\\', '/');
            return new ContentEntry(path, file.Length, Convert.ToHexStringLower(SHA256.HashData(stream)));
        }).OrderBy(entry => entry.Path, StringComparer.Ordinal)];
}

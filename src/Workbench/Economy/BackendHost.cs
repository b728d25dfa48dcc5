using System.Text.Json;
using Backend;
using GameData;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.DependencyInjection;

namespace Workbench.Economy;

/// <summary>A real backend, with its own line and its own database, on a clock that the bench turns.</summary>
sealed class BackendHost : IAsyncDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("brightfall-bench-").FullName;

    /// <summary>By which games find it.</summary>
    public string AddressFile => Path.Combine(folder, BackendAddress.File);

    BackendHost() { }

    public WebApplication App { get; private set; } = null!;
    public BackendKeys Keys { get; private set; } = null!;
    public SpringClock Clock { get; } = new();

    public static async Task<BackendHost> Start(params string[] settings)
    {
        var host = new BackendHost();
        string[] all =
            ["--Folder", host.folder, "--Port", "0", "--Rivals", "0", "--RequestsAtOnce", "1000000", .. settings];
        host.App = await BackendApp.Start(all, builder => builder.Services.AddSingleton<TimeProvider>(host.Clock));
        var keys = await File.ReadAllTextAsync(Path.Combine(host.folder, BackendKeys.File));
        host.Keys = JsonSerializer.Deserialize<BackendKeys>(keys)!;
        return host;
    }

    public async ValueTask DisposeAsync()
    {
        await App.StopAsync();
        await App.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs like any clock, and can jump ahead.</summary>
    public sealed class SpringClock : TimeProvider
    {
        TimeSpan ahead;

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + ahead;
        public void JumpTo(DateTime time) => ahead += time - GetUtcNow().UtcDateTime;
    }
}

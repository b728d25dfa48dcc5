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

    readonly string[] settings;

    BackendHost(string[] settings) => this.settings = settings;

    public WebApplication App { get; private set; } = null!;
    public BackendKeys Keys { get; private set; } = null!;
    public SpringClock Clock { get; } = new();

    public static async Task<BackendHost> Start(params string[] settings)
    {
        var host = new BackendHost(settings);
        await host.Begin();
        return host;
    }

    async Task Begin()
    {
        string[] all = ["--Folder", folder, "--Port", "0", "--Rivals", "0", "--RequestsAtOnce", "1000000", .. settings];
        App = await BackendApp.Start(all, builder => builder.Services.AddSingleton<TimeProvider>(Clock));
        Keys = JsonSerializer.Deserialize<BackendKeys>(await File.ReadAllTextAsync(Path.Combine(folder, BackendKeys.File)))!;
    }

    async Task End()
    {
        await App.StopAsync();
        await App.DisposeAsync();
    }

    /// <summary>It goes on with what it has left behind, at another port.</summary>
    public async Task Restart()
    {
        await End();
        await Begin();
    }

    public async ValueTask DisposeAsync()
    {
        await End();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs like any clock, and can jump.</summary>
    public sealed class SpringClock : TimeProvider
    {
        TimeSpan ahead;

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + ahead;
        public void JumpTo(DateTime time) => ahead += time - GetUtcNow().UtcDateTime;
    }
}

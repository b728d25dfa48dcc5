using System.Diagnostics;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using VelnorHttpService.Velnor.AuthService;

namespace Backend.Tests;

/// <summary>The real program, as the game starts it, over its real line.</summary>
public sealed class CrashTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("backend-crash-").FullName;

    [Fact]
    public async Task What_was_answered_outlives_a_crash()
    {
        var paid = 0;
        Caller? player = null;
        for (var life = 0; life < 3; life++)
        {
            using var program = await Start();
            var address = Read<BackendKeys>(BackendKeys.File);
            using var client = ClientOf(address);
            player = new Caller(client, address.GameId) { Token = player?.Token, Id = player?.Id ?? 0 };
            if (player.Token is null)
            {
                var tokens = await player.Post<GuestAuthOutput>("api/TokenAuth/GuestAuthenticate");
                (player.Token, player.Id) = (tokens.accessToken, tokens.userId);
            }
            Assert.InRange(await player.Balance(ItemType.Coin), 500 + paid, 500 + paid + 8);

            // Eight callers ask for coin after coin until the program dies under them.
            var server = new Caller(client, address.GameId) { SecretKey = address.SecretKey };
            var callers = Enumerable.Range(0, 8).Select(async _ =>
            {
                while (true)
                {
                    try
                    {
                        await server.Post<InventoryDto>("Inventory/AddCoinToUserInventoryV2",
                            new { UserId = player.Id, Amount = 1 });
                        Interlocked.Increment(ref paid);
                    }
                    catch (HttpRequestException)
                    {
                        return;
                    }
                }
            }).ToArray();
            await TestBackend.Until(() => Volatile.Read(ref paid) >= 50 * (life + 1));
            program.Kill();
            await Task.WhenAll(callers);
        }
    }

    [Fact]
    public async Task An_order_that_met_a_crash_buys_once()
    {
        var coins = GameTables.Of(new BackendSettings().Assets).Products.Single(product => product.Name == "1000_coin");
        var player = new GuestAuthOutput();
        VerifyOrderInput? order = null;
        for (var life = 0; life < 4; life++)
        {
            using var program = await Start();
            var address = Read<BackendKeys>(BackendKeys.File);
            using var client = ClientOf(address);
            if (order is null) player = await new Caller(client, address.GameId).Post<GuestAuthOutput>("api/TokenAuth/GuestAuthenticate");
            var caller = new Caller(client, address.GameId) { Token = player.accessToken };
            if (order is null)
                await new Caller(client, address.GameId) { SecretKey = address.SecretKey }.Post<InventoryDto>(
                    "Inventory/AddGemToUserInventoryV2", new { UserId = player.userId, Amount = 900 });
            else
            {
                // Whatever became of it before, it is carried out now, and once.
                Assert.True((await caller.Post<OrderDto>("OrderClient/VerifyOrder", order)).IsSuccess);
                Assert.Equal(1000 - (long)coins.Price * life, await caller.Balance(ItemType.Gem));
            }
            order = new() { ProductId = coins.Id.ToString(), OrderId = Guid.NewGuid() };
            var answer = caller.Send(HttpMethod.Post, "OrderClient/VerifyOrder", order);
            await Task.Delay(Random.Shared.Next(40));
            program.Kill();
            await Task.WhenAny(answer);
        }
    }

    [Fact]
    public async Task Only_its_own_certificate_is_trusted_and_keys_stay_with_their_owner()
    {
        using var program = await Start();
        var address = Read<BackendAddress>(BackendAddress.File);
        Assert.DoesNotContain("SecretKey", File.ReadAllText(Path.Combine(folder, BackendAddress.File)));
        using (var stranger = new HttpClient { BaseAddress = new(address.Url) })
            await Assert.ThrowsAsync<HttpRequestException>(() => stranger.GetAsync("content"));
        using (var client = ClientOf(address))
            Assert.Equal("[]", await client.GetStringAsync("content"));
        if (!OperatingSystem.IsWindows())
            foreach (var file in Directory.GetFiles(folder, "*.json"))
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        program.Kill();
    }

    async Task<Process> Start()
    {
        string[] words = [typeof(BackendApp).Assembly.Location, "--Folder", folder, "--Port", "0"];
        var program = Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true })!;
        Assert.Contains("ready", await program.StandardOutput.ReadLineAsync());
        return program;
    }

    T Read<T>(string file) => JsonSerializer.Deserialize<T>(File.ReadAllText(Path.Combine(folder, file)))!;

    static HttpClient ClientOf(BackendAddress address) => new(new SocketsHttpHandler
    {
        SslOptions = new SslClientAuthenticationOptions
        {
            CertificateChainPolicy = new()
            {
                TrustMode = X509ChainTrustMode.CustomRootTrust,
                CustomTrustStore = { X509Certificate2.CreateFromPem(address.Certificate) },
                RevocationMode = X509RevocationMode.NoCheck,
            },
        },
    })
    { BaseAddress = new(address.Url) };

    public void Dispose() => Directory.Delete(folder, recursive: true);
}

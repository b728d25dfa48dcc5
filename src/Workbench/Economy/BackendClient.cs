using System.Net.Http.Json;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using GameData;
using VelnorHttpService;
using VelnorHttpService.Velnor.AuthService;
using VelnorHttpService.Velnor.InventoryService.Dto;

namespace Workbench.Economy;

/// <summary>Asks a backend over its real line, as one player or as a match server.</summary>
sealed class BackendClient
{
    readonly HttpClient line;
    string? refreshToken;

    BackendClient(HttpClient line) => this.line = line;

    public long Id { get; private set; }
    public string? Token { get; private set; }

    public static SocketsHttpHandler LineTo(BackendAddress address) => new()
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
    };

    public static BackendClient MatchServer(BackendKeys keys, HttpMessageHandler line)
    {
        var server = new BackendClient(Client(keys, line));
        server.line.DefaultRequestHeaders.Add("secretKey", keys.SecretKey);
        return server;
    }

    public static async Task<BackendClient> NewPlayer(BackendAddress address, HttpMessageHandler line)
    {
        var player = new BackendClient(Client(address, line));
        player.SignIn(await player.Post<GuestAuthOutput>("api/TokenAuth/GuestAuthenticate", new GeneralAuthDto()));
        return player;
    }

    public async Task Renew() => SignIn(await Post<GuestAuthOutput>("api/TokenAuth/Refresh",
        new RefreshTokenInput { RefreshToken = refreshToken }));

    static HttpClient Client(BackendAddress address, HttpMessageHandler line) => new(line, disposeHandler: false)
    {
        BaseAddress = new(address.Url), DefaultRequestHeaders = { { "GameId", address.GameId } },
    };

    void SignIn(GuestAuthOutput tokens)
    {
        (Id, Token, refreshToken) = (tokens.userId, tokens.accessToken, tokens.refreshToken);
        line.DefaultRequestHeaders.Authorization = new("Bearer", Token);
    }

    public async Task<T> Get<T>(string path) => await Read<T>(await line.GetAsync(Place(path)));
    public async Task<T> Post<T>(string path, object? input = null) =>
        await Read<T>(
            await line.PostAsync(Place(path), JsonContent.Create(input ?? new { }, options: WireFormat.Options)));

    /// <summary>Most areas are named like classes, and are in one place.</summary>
    static string Place(string path) => char.IsUpper(path[0]) ? $"api/services/app/{path}" : path;

    public Task<UserGameStateDto> State() => Get<UserGameStateDto>("UserGameStateClient/GetUserGameState");

    /// <summary>As a match server: opens a match against a bot, and tells the token that closes it.</summary>
    public async Task<string> OpenMatch(BackendClient player)
    {
        var token = (await player.State()).MatchToken!;
        var bot = new HistoryTeamInformation { UserTokens = [HistoryTeamInformation.Bot], Team = Team.Red };
        var start = new HistoryStartDto { Teams = [new() { UserTokens = [token] }, bot], BotName = "Bench" };
        return (await Post<HistoryDto>("History/HistoryStart", start)).Token!;
    }

    public Task<HistoryDto> CloseMatch(string token, int crowns, int botCrowns, Team? winner = null)
    {
        var (player, bot) = (new TeamRecord { CrownCount = crowns }, new TeamRecord { CrownCount = botCrowns });
        return Post<HistoryDto>("History/HistoryEnd",
            new HistoryEndDto { Token = token, TeamBlueRecord = player, TeamRedRecord = bot, Winner = winner });
    }

    public Task<ObtainResponseDto> Claim(TrophyDto step) =>
        Post<ObtainResponseDto>("TrophyClient/ObtainTrophy", new ObtainTrophyInput { Id = step.Id });

    public async Task<(long Gems, long Coins)> Purse()
    {
        var purse = await Get<GetAllInventoryOutput>("InventoryClient/GetAll?ItemTypes=2&ItemTypes=3");
        return (purse.Items[0].Amount, purse.Items[1].Amount);
    }

    static async Task<T> Read<T>(HttpResponseMessage response)
    {
        using (response)
        {
            var path = response.RequestMessage!.RequestUri!.AbsolutePath;
            if (!response.IsSuccessStatusCode)
                throw new InvalidOperationException($"{path}: {await response.Content.ReadAsStringAsync()}");
            return (await response.Content.ReadFromJsonAsync<HttpResultDto<T>>(WireFormat.Options))!.Result!;
        }
    }
}

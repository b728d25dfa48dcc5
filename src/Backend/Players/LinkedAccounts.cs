using VelnorHttpService.Velnor.AuthService;

namespace Backend.Players;

/// <summary>Players who link an account of another service can return to their own from any device.</summary>
sealed class LinkedAccounts(BackendDb db, GameTables tables, Deeds deeds, Tokens tokens)
{
    public static void Map(IEndpointRouteBuilder players, IEndpointRouteBuilder development)
    {
        foreach (var provider in Enum.GetValues<IdentityProvider>())
        {
            // Both services send the same record, a single token.
            players.MapPost($"api/TokenAuth/Is{provider}Authenticate", async (
                AppleModel input, LinkedAccounts accounts, IdentityProofs proofs) =>
                await accounts.Describe(provider, await proofs.Read(provider, input.Token)));
            players.MapPost($"api/TokenAuth/{provider}RegisterAuthenticate",
                async (PlayerId me, AppleModel input, LinkedAccounts accounts, IdentityProofs proofs) =>
                    await accounts.Link(me, provider, await proofs.Read(provider, input.Token)));
            players.MapPost($"api/TokenAuth/{provider}LoginAuthenticate", async (
                AppleModel input, LinkedAccounts accounts, IdentityProofs proofs) =>
                await accounts.SignIn(provider, await proofs.Read(provider, input.Token)));
        }
        players.MapGet("api/TokenAuth/CheckSocialData", async (
            string token, SocialLoginType socialLoginType, LinkedAccounts accounts, IdentityProofs proofs) =>
        {
            if (socialLoginType == SocialLoginType.Facebook) throw new Refusal(ErrorCode.BadProof);
            var provider = socialLoginType == SocialLoginType.Apple ? IdentityProvider.Apple : IdentityProvider.Google;
            var player = await accounts.Find(provider, await proofs.Read(provider, token));
            return new CheckSocialDataOutput
            {
                isDataAvaliable = player is not null,
                socialUserName = player?.Name,
                state = player?.State,
            };
        });

        development.MapPost("api/TokenAuth/FakeIsAppleAuthenticate", (FakeAppleModel input, LinkedAccounts accounts) =>
            accounts.Describe(IdentityProvider.Apple, Fake(input)));
        development.MapPost("api/TokenAuth/FakeAppleRegisterAuthenticate",
            (PlayerId me, FakeAppleModel input, LinkedAccounts accounts) =>
            accounts.Link(me, IdentityProvider.Apple, Fake(input)));
        development.MapPost("api/TokenAuth/FakeAppleLoginAuthenticate",
            (FakeAppleModel input, LinkedAccounts accounts) =>
            accounts.SignIn(IdentityProvider.Apple, Fake(input)));
        development.MapPost("api/TokenAuth/ProveAccount", (ProveAccountInput input, IdentityProofs proofs) =>
            proofs.Make(input.Provider, input.Account));
    }

    static string Fake(FakeAppleModel input) =>
        input.FakeAppleId is { Length: > 0 and <= 200 } id ? $"fake/{id}" : throw new Refusal(ErrorCode.BadProof);

    Task<Player?> Find(IdentityProvider provider, string account) => provider == IdentityProvider.Apple
        ? db.Players.FirstOrDefaultAsync(player => player.AppleId == account)
        : db.Players.FirstOrDefaultAsync(player => player.GoogleId == account);

    async Task<UserDto> Describe(IdentityProvider provider, string account)
    {
        var player = await Find(provider, account) ?? throw new Refusal(ErrorCode.UnknownAccount);
        var arena = tables.ArenaAt(player.HighestTrophies);
        return new()
        {
            UserId = player.Id,
            UserName = player.Name,
            Name = player.Name,
            FullName = player.Name,
            AppleId = player.AppleId,
            IsActive = true,
            CreationTime = player.CreatedAt,
            TrophyScore = (int)player.Trophies,
            ArenaType = arena.Type,
            ArenaId = arena.Id.ToString(),
        };
    }

    async Task<AuthenticateResultModel> Link(long me, IdentityProvider provider, string account)
    {
        var player = await db.Player(me);
        var owner = await Find(provider, account);
        var linked = provider == IdentityProvider.Apple ? player.AppleId : player.GoogleId;
        if (owner is not null && owner != player || linked is not null && linked != account)
            throw new Refusal(ErrorCode.AccountInUse);
        if (owner is null)
        {
            if (provider == IdentityProvider.Apple) player.AppleId = account;
            else player.GoogleId = account;
            if ((await deeds.Done(me, "linked/")).Count == 0)
                await (await deeds.Begin(player, "linked/first")).Give(tables.NewPlayer.LinkedAccount);
        }
        return Describe(tokens.SignIn(player, db));
    }

    async Task<AuthenticateResultModel> SignIn(IdentityProvider provider, string account) =>
        Describe(tokens.SignIn(await Find(provider, account) ?? throw new Refusal(ErrorCode.UnknownAccount), db));

    static AuthenticateResultModel Describe(GuestAuthOutput tokens) => new()
    {
        AccessToken = tokens.accessToken,
        RefreshToken = tokens.refreshToken,
        ExpireInSeconds = tokens.expireInSeconds,
        UserId = tokens.userId,
    };
}

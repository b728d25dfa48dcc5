using Microsoft.AspNetCore.Mvc;
using VelnorHttpService.Velnor.AuthService;

namespace Backend.Players;

/// <summary>Guests sign up by asking, and stay signed in for as long as they keep their refresh token.</summary>
static class SignIn
{
    public static void Map(
        IEndpointRouteBuilder anyone, IEndpointRouteBuilder players, IEndpointRouteBuilder matchServers)
    {
        // A device's id is no secret: nobody gets an account that exists already for knowing one.
        anyone.MapPost("api/TokenAuth/GuestAuthenticate", async (
            HttpContext context, GeneralAuthDto device, NewPlayers newcomers, Tokens tokens, BackendDb db, RequestLimits limits) =>
        {
            if (!limits.AllowNewcomer(context)) throw new Refusal(ErrorCode.TooMany);
            return tokens.SignIn(await newcomers.Create(device.countryCode), db);
        }).RequireRateLimiting(RequestLimits.SignUps);

        anyone.MapPost("api/TokenAuth/Refresh", async (
            HttpContext context, RefreshTokenInput input, Tokens tokens, BackendDb db, RequestLimits limits) =>
        {
            var hash = Tokens.Hash(input.RefreshToken ?? "");
            var known = await db.RefreshTokens.AsNoTracking().FirstOrDefaultAsync(token => token.Hash == hash);
            if (!limits.Allow(context, known?.PlayerId)) throw new Refusal(ErrorCode.TooMany);
            if (known is null) throw new Refusal(ErrorCode.NotSignedIn);
            var renewed = tokens.AccessFor(await db.Player(new PlayerId(known.PlayerId)));
            renewed.refreshToken = input.RefreshToken;
            return renewed;
        }).DisableRateLimiting();

        players.MapGet("api/services/app/Session/GetCurrentLoginInformations", async (PlayerId me, BackendDb db) =>
        {
            var player = await db.Player(me);
            return new GetCurrentLoginInformationsOutput
            {
                user = new()
                {
                    id = player.Id,
                    name = player.Name,
                    userName = player.Name,
                    isTokenRegister = player.AppleId is not null || player.GoogleId is not null,
                    isNameChanged = player.IsNameChanged ? true : null,
                    AppleId = player.AppleId,
                    GoogleId = player.GoogleId,
                },
            };
        });

        var users = matchServers.MapGroup("api/services/app/User");
        users.MapGet("GetUserInformation", async (
            [FromQuery(Name = "Token")] string token, Tokens tokens, BackendDb db) =>
            Describe(await db.Player(await tokens.Read(token) ?? throw new Refusal(ErrorCode.NotSignedIn))));

        // Some callers end the address in one "?" too many.
        users.MapGet("GetUserInformationById", async (string userId, BackendDb db) =>
            Describe(await db.Player(long.TryParse(userId.TrimEnd('?'), out var id) ? id : 0)));
    }

    static UserInformationDto Describe(Player player) => new() { Id = player.Id, Name = player.Name };
}

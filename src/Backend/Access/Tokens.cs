using System.Security.Cryptography;
using System.Text;
using Backend.Hosting;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;
using VelnorHttpService.Velnor.AuthService;

namespace Backend.Access;

/// <summary>Access tokens, which prove a player for a day, and refresh tokens, which get new ones.</summary>
sealed class Tokens(Secrets secrets, TimeProvider time)
{
    static readonly TimeSpan life = TimeSpan.FromDays(1);
    readonly JsonWebTokenHandler handler = new() { MapInboundClaims = false, SetDefaultTimesOnTokenCreation = false };
    readonly SigningCredentials credentials =
        new(new ECDsaSecurityKey(secrets.TokenKey), SecurityAlgorithms.EcdsaSha256);

    public TokenValidationParameters Rules => field ??= new()
    {
        IssuerSigningKey = credentials.Key,
        ValidAlgorithms = [SecurityAlgorithms.EcdsaSha256],
        ValidIssuer = BackendKeys.TokenIssuer,
        ValidAudience = secrets.GameId,
        NameClaimType = "unique_name",
        LifetimeValidator = (_, end, _, _) => end > time.GetUtcNow().UtcDateTime,
    };

    /// <summary>Those of matchmaking open nothing but its line.</summary>
    public TokenValidationParameters EntityRules => field ??= Rules.Clone().For(EntityAudience);

    string EntityAudience => $"{secrets.GameId}/matchmaking";

    /// <summary>Proves a player to matchmaking.</summary>
    public string EntityFor(long player) => Make(EntityAudience, new() { ["sub"] = player });

    string Make(string audience, Dictionary<string, object> claims) => handler.CreateToken(new SecurityTokenDescriptor
    {
        Issuer = BackendKeys.TokenIssuer,
        Audience = audience,
        Claims = claims,
        Expires = time.GetUtcNow().UtcDateTime + life,
        SigningCredentials = credentials,
    });

    public GuestAuthOutput AccessFor(Player player) => new()
    {
        accessToken = Make(secrets.GameId, new() { ["sub"] = player.Id, ["unique_name"] = player.Name }),
        expireInSeconds = (int)life.TotalSeconds,
        userId = player.Id,
    };

    /// <summary>Both tokens. The refresh token stays good: the game never changes it for another.</summary>
    public GuestAuthOutput SignIn(Player player, BackendDb db)
    {
        var tokens = AccessFor(player);
        tokens.refreshToken = New();
        db.RefreshTokens.Add(new()
        {
            Hash = Hash(tokens.refreshToken), PlayerId = player.Id, CreatedAt = time.GetUtcNow().UtcDateTime,
        });
        return tokens;
    }

    /// <summary>The player of an access token; none when it isn't good.</summary>
    public Task<long?> Read(string? token) => Read(token, Rules);

    public async Task<long?> Read(string? token, TokenValidationParameters rules)
    {
        if (string.IsNullOrEmpty(token)) return null;
        var result = await handler.ValidateTokenAsync(token, rules);
        return result.IsValid ? result.ClaimsIdentity.PlayerId : null;
    }

    /// <summary>Something that nobody can guess.</summary>
    public static string New() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(24));

    public static string Hash(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}

static class TokenRules
{
    public static TokenValidationParameters For(this TokenValidationParameters rules, string audience)
    {
        rules.ValidAudience = audience;
        return rules;
    }
}

using System.Security.Cryptography;
using Backend.Hosting;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace Backend.Access;

/// <summary>
/// Tells whose account a signed proof is for. The services themselves can't be reached from here: in development the
/// backend signs such proofs in their place.
/// </summary>
sealed class IdentityProofs(Secrets secrets, BackendSettings settings, TimeProvider time)
{
    readonly JsonWebTokenHandler handler = new() { MapInboundClaims = false };

    // A key of their own: nothing that is signed here may pass for an access token. It lasts as long as the backend runs.
    readonly ECDsaSecurityKey key = new(ECDsa.Create(ECCurve.NamedCurves.nistP256));

    public string Make(IdentityProvider provider, string account) => handler.CreateToken(new SecurityTokenDescriptor
    {
        Issuer = provider.ToString(),
        Audience = secrets.GameId,
        Claims = new Dictionary<string, object> { ["sub"] = account },
        Expires = time.GetUtcNow().UtcDateTime.AddMinutes(10),
        SigningCredentials = new(key, SecurityAlgorithms.EcdsaSha256),
    });

    public async Task<string> Read(IdentityProvider provider, string? proof)
    {
        if (!settings.IsDevelopment) throw new Refusal(ErrorCode.BadProof);
        var result = await handler.ValidateTokenAsync(proof ?? "", new()
        {
            ValidIssuer = provider.ToString(),
            ValidAudience = secrets.GameId,
            IssuerSigningKey = key,
            LifetimeValidator = (_, end, _, _) => end > time.GetUtcNow().UtcDateTime,
        });
        var account = result.IsValid ? result.ClaimsIdentity.FindFirst("sub")?.Value : null;
        return account is { Length: > 0 and <= 200 } ? account : throw new Refusal(ErrorCode.BadProof);
    }
}

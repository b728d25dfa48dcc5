using System.Security.Claims;
using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using Backend.Hosting;
using Microsoft.AspNetCore.Authentication;
using Microsoft.Extensions.Options;

namespace Backend.Access;

/// <summary>Match servers prove themselves with one key.</summary>
sealed class MatchServerKey(
    IOptionsMonitor<AuthenticationSchemeOptions> options, ILoggerFactory log, UrlEncoder encoder, Secrets secrets)
    : AuthenticationHandler<AuthenticationSchemeOptions>(options, log, encoder)
{
    public const string Name = "MatchServer";

    protected override Task<AuthenticateResult> HandleAuthenticateAsync()
    {
        if (Request.Headers["secretKey"].ToString() is not { Length: > 0 } key)
            return Task.FromResult(AuthenticateResult.NoResult());
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(key),
            Encoding.UTF8.GetBytes(secrets.SecretKey)))
            return Task.FromResult(AuthenticateResult.Fail("This is not the key."));
        var identity = new ClaimsIdentity([new(Name, "")], Name);
        return Task.FromResult(AuthenticateResult.Success(new(new(identity), Name)));
    }
}

using System.Security.Claims;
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
        if (Given(Request) is not { Length: > 0 }) return Task.FromResult(AuthenticateResult.NoResult());
        if (!IsGiven(Request, secrets)) return Task.FromResult(AuthenticateResult.Fail("This is not the key."));
        var identity = new ClaimsIdentity([new(Name, "")], Name);
        return Task.FromResult(AuthenticateResult.Success(new(new(identity), Name)));
    }

    public static bool IsGiven(HttpRequest request, Secrets secrets) => SecretText.IsSame(Given(request), secrets.SecretKey);

    static string Given(HttpRequest request) => request.Headers["secretKey"].ToString();
}

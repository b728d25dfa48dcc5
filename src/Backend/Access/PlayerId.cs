using System.Globalization;
using System.Security.Claims;

namespace Backend.Access;

/// <summary>Whoever asks: the player of the request's access token.</summary>
readonly record struct PlayerId(long Value)
{
    public static ValueTask<PlayerId> BindAsync(HttpContext context) =>
        new(new PlayerId((context.User.Identity as ClaimsIdentity)?.PlayerId
            ?? throw new Refusal(ErrorCode.NotSignedIn)));

    public static implicit operator long(PlayerId id) => id.Value;
}

static class Claims
{
    extension(ClaimsIdentity identity)
    {
        public long? PlayerId =>
            long.TryParse(identity.FindFirst("sub")?.Value, CultureInfo.InvariantCulture, out var id) ? id : null;
    }
}

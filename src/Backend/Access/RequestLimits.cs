using System.Security.Claims;
using System.Threading.RateLimiting;
using Backend.Hosting;
using Microsoft.AspNetCore.RateLimiting;

namespace Backend.Access;

/// <summary>
/// How much one caller may ask. Players are counted one by one, wherever they are; strangers by their address and what
/// they ask for, so that a flood of one thing leaves the rest to their neighbours. Match servers may ask without end.
/// </summary>
sealed class RequestLimits(BackendSettings settings, Secrets secrets)
{
    readonly PartitionedRateLimiter<(HttpContext Context, long? Player)> buckets =
        PartitionedRateLimiter.Create<(HttpContext Context, long? Player), string>(caller =>
            MatchServerKey.IsGiven(caller.Context.Request, secrets) ? RateLimitPartition.GetNoLimiter("")
                : RateLimitPartition.GetTokenBucketLimiter(NameOf(caller.Context, caller.Player), _ => new()
                {
                    TokenLimit = settings.RequestsAtOnce,
                    TokensPerPeriod = settings.RequestsPerSecond,
                    ReplenishmentPeriod = TimeSpan.FromSeconds(1),
                }));

    public static void Add(IServiceCollection services)
    {
        services.AddSingleton<RequestLimits>().AddRateLimiter();
        services.AddOptions<RateLimiterOptions>().Configure<RequestLimits>((options, limits) =>
        {
            options.RejectionStatusCode = 429;
            options.GlobalLimiter = limits.buckets.WithTranslatedKey<HttpContext>(
                context => (context, (context.User.Identity as ClaimsIdentity)?.PlayerId), leaveOpen: false);
        });
    }

    /// <summary>Counts a request whose player only the operation itself can tell; of a stranger, when it can't.</summary>
    public bool Allow(HttpContext context, long? player)
    {
        using var lease = buckets.AttemptAcquire((context, player));
        return lease.IsAcquired;
    }

    static string NameOf(HttpContext context, long? player) => player is not null
        ? $"{player}" : $"{context.Connection.RemoteIpAddress} {context.GetEndpoint()?.DisplayName}";
}

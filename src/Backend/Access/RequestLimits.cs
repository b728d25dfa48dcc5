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
    /// <summary>Everybody may sign up, but each newcomer is kept for ever.</summary>
    public const string SignUps = "SignUps";

    const string Reports = "Reports";

    readonly PartitionedRateLimiter<(HttpContext Context, long? Player)> buckets =
        PartitionedRateLimiter.Create<(HttpContext Context, long? Player), string>(caller =>
            MatchServerKey.IsGiven(caller.Context.Request, secrets) ? RateLimitPartition.GetNoLimiter("")
                : RateLimitPartition.GetTokenBucketLimiter(NameOf(caller.Context, caller.Player), _ => new()
                {
                    TokenLimit = settings.RequestsAtOnce,
                    TokensPerPeriod = settings.RequestsPerSecond,
                    ReplenishmentPeriod = TimeSpan.FromSeconds(1),
                }));

    /// <summary>
    /// How many KB a player's game tells for analysis in a day, and all that are behind his address: a battle takes thirty. It
    /// is kept for months, and newcomers are easily made.
    /// </summary>
    const int MostReported = 5000, MostFromAddress = 200_000;

    readonly PartitionedRateLimiter<HttpContext> reported = PartitionedRateLimiter.CreateChained(
        ADay(MostReported, static context => $"{(context.User.Identity as ClaimsIdentity)?.PlayerId}"),
        ADay(MostFromAddress, AddressOf));

    // A school may come in one morning. Who brings more than that, day after day, is none.
    readonly PartitionedRateLimiter<HttpContext> newcomers = ADay(10 * settings.RequestsAtOnce, AddressOf);

    /// <summary>So much at once, and as much again within a day.</summary>
    static PartitionedRateLimiter<HttpContext> ADay(int most, Func<HttpContext, string> nameOf) =>
        PartitionedRateLimiter.Create<HttpContext, string>(context => RateLimitPartition.GetTokenBucketLimiter(nameOf(context), _ => new()
        {
            TokenLimit = most, TokensPerPeriod = most / (24 * 60) + 1, ReplenishmentPeriod = TimeSpan.FromMinutes(1),
        }));

    public static void Add(IServiceCollection services)
    {
        services.AddSingleton<RequestLimits>().AddRateLimiter();
        services.AddOptions<RateLimiterOptions>().Configure<RequestLimits, BackendSettings>((options, limits, settings) =>
        {
            options.RejectionStatusCode = 429;
            options.GlobalLimiter = limits.buckets.WithTranslatedKey<HttpContext>(
                context => (context, (context.User.Identity as ClaimsIdentity)?.PlayerId), leaveOpen: false);
            options.AddPolicy(Reports, Slowly(static context => NameOf(context, (context.User.Identity as ClaimsIdentity)?.PlayerId), atOnce: 30, aSecond: 1));
            options.AddPolicy(SignUps, Slowly(AddressOf, settings.RequestsAtOnce, aSecond: 2));
        });
    }

    /// <summary>Counts a request whose player only the operation itself can tell; of a stranger, when it can't.</summary>
    public bool Allow(HttpContext context, long? player)
    {
        using var lease = buckets.AttemptAcquire((context, player));
        return lease.IsAcquired;
    }

    /// <summary>Counts a sign-up.</summary>
    public bool AllowNewcomer(HttpContext context)
    {
        using var lease = newcomers.AttemptAcquire(context);
        return lease.IsAcquired;
    }

    static Func<HttpContext, RateLimitPartition<string>> Slowly(Func<HttpContext, string> nameOf, int atOnce, int aSecond) => context =>
        RateLimitPartition.GetTokenBucketLimiter(nameOf(context), _ => new()
        {
            TokenLimit = atOnce, TokensPerPeriod = aSecond, ReplenishmentPeriod = TimeSpan.FromSeconds(1),
        });

    /// <summary>For what players' games only tell, and wait for no answer.</summary>
    public static RouteGroupBuilder AsReports(IEndpointRouteBuilder players)
    {
        var group = players.MapGroup("").RequireRateLimiting(Reports);
        group.AddEndpointFilter(async (context, next) =>
        {
            var request = context.HttpContext;
            var size = (int)((request.Request.ContentLength ?? BackendApp.LongestRequest) >> 10) + 1;
            using var lease = request.RequestServices.GetRequiredService<RequestLimits>().reported
                .AttemptAcquire(request, size);
            return lease.IsAcquired ? await next(context) : throw new Refusal(ErrorCode.TooMuch);
        });
        return group;
    }

    static string NameOf(HttpContext context, long? player) => player is not null
        ? $"{player}" : $"{AddressOf(context)} {context.GetEndpoint()?.DisplayName}";

    static string AddressOf(HttpContext context) => $"{context.Connection.RemoteIpAddress}";
}

using Backend.Hosting;
using Microsoft.AspNetCore.Authentication;
using Microsoft.AspNetCore.Authentication.JwtBearer;

namespace Backend.Access;

/// <summary>Players and match servers may do different things, and neither those of the other.</summary>
static class Callers
{
    const string Player = "Player", Entity = "Entity", Bearer = JwtBearerDefaults.AuthenticationScheme;

    public static void AddCallers(this IServiceCollection services)
    {
        services.AddSingleton<Tokens>();
        services.AddAuthentication(Bearer)
            .AddJwtBearer().AddJwtBearer(Entity)
            .AddScheme<AuthenticationSchemeOptions, MatchServerKey>(MatchServerKey.Name, null);

        // It brings keys for cookies, which are made at each first start and used by nothing here.
        services.Remove(services.Single(service => service.ImplementationType?.Name == "DataProtectionHostedService"));
        services.AddOptions<JwtBearerOptions>(Bearer).Configure<Tokens>((options, tokens) =>
        {
            options.MapInboundClaims = false;
            options.TokenValidationParameters = tokens.Rules;
        });
        services.AddOptions<JwtBearerOptions>(Entity).Configure<Tokens>((options, tokens) =>
        {
            options.MapInboundClaims = false;
            options.TokenValidationParameters = tokens.EntityRules;
        });

        // Both proofs are read everywhere, so that the wrong caller is told apart from an unknown one.
        services.AddAuthorizationBuilder()
            .AddPolicy(Player, policy => policy
                .AddAuthenticationSchemes(Bearer, MatchServerKey.Name).RequireClaim("sub"))
            .AddPolicy(Entity, policy => policy.AddAuthenticationSchemes(Entity).RequireClaim("sub"))
            .AddPolicy(MatchServerKey.Name, policy => policy
                .AddAuthenticationSchemes(Bearer, MatchServerKey.Name).RequireClaim(MatchServerKey.Name));
    }

    public static RouteGroupBuilder ForPlayers(this IEndpointRouteBuilder routes) =>
        routes.MapGroup("").RequireAuthorization(Player);

    /// <summary>Players who have signed in to matchmaking.</summary>
    public static RouteGroupBuilder ForEntities(this IEndpointRouteBuilder routes) =>
        routes.MapGroup("").RequireAuthorization(Entity);

    public static RouteGroupBuilder ForMatchServers(this IEndpointRouteBuilder routes) =>
        routes.MapGroup("").RequireAuthorization(MatchServerKey.Name);

    /// <summary>Turns away requests that are meant for another game.</summary>
    public static RouteGroupBuilder ForThisGame(this RouteGroupBuilder group, Secrets secrets)
    {
        group.AddEndpointFilter((context, next) =>
            context.HttpContext.Request.Headers["GameId"] == secrets.GameId
                ? next(context) : throw new Refusal(ErrorCode.WrongGame));
        return group;
    }
}

using Backend.Hosting;

namespace Backend.Access;

/// <summary>
/// Everybody on this machine reaches the backend's port, but only its owner reads "client.json": the key there opens what is
/// meant for nobody else.
/// </summary>
static class OwnerKey
{
    public static RouteGroupBuilder ForOwner(this IEndpointRouteBuilder routes, Secrets secrets)
    {
        var group = routes.MapGroup("");
        group.AddEndpointFilter(async (context, next) =>
            SecretText.IsSame($"{context.HttpContext.Request.Query["key"]}", secrets.OwnerKey) ? await next(context) : Results.NotFound());
        return group;
    }
}

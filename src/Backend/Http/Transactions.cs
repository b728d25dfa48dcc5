using System.Security.Claims;

namespace Backend.Http;

/// <summary>Makes every request that may change something one transaction.</summary>
static class Transactions
{
    public static RouteGroupBuilder InTransactions(this RouteGroupBuilder group)
    {
        group.AddEndpointFilter(async (context, next) =>
        {
            var request = context.HttpContext;
            if (HttpMethods.IsGet(request.Request.Method)) return await next(context);
            var services = request.RequestServices;
            var news = services.GetRequiredService<News>();
            var result = await services.GetRequiredService<Changes>()
                .Make(services.GetRequiredService<BackendDb>(), (request.User.Identity as ClaimsIdentity)?.PlayerId, async () =>
            {
                news.Forget();
                return await next(context);
            });
            await news.Send();
            return result;
        });
        return group;
    }
}

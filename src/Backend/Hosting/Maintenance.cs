namespace Backend.Hosting;

/// <summary>
/// Whoever puts a file "maintenance" into the backend's folder closes it to players, and opens it again by taking the file
/// away. Matches that run are played to their end, and rewarded.
/// </summary>
sealed class Maintenance(BackendSettings settings)
{
    readonly string file = Path.Combine(settings.Folder, "maintenance");

    public bool IsOn => File.Exists(file);
}

static class MaintenanceGate
{
    public static RouteGroupBuilder UnlessInMaintenance(this RouteGroupBuilder players)
    {
        players.AddEndpointFilter((context, next) =>
            context.HttpContext.RequestServices.GetRequiredService<Maintenance>().IsOn
                ? throw new Refusal(ErrorCode.Maintenance) : next(context));
        return players;
    }
}

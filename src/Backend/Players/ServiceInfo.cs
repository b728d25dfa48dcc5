using Backend.Hosting;
using VelnorHttpService.Velnor.LeaderBoarService;

namespace Backend.Players;

/// <summary>Which backend this is, and what time it is here.</summary>
static class ServiceInfo
{
    /// <summary>Goes up when games that don't know better must be updated.</summary>
    const int Version = 1;

    public static void Map(IEndpointRouteBuilder anyone) =>
        anyone.MapGet("api/services/app/ServiceInfoClientAppSevice/GetServiceInfo", (TimeProvider time, Maintenance maintenance, BackendSettings settings) =>
            new ServiceInfoDto
            {
                VlnVersion = "1.0.0",
                ServerVersion = $"{Version}",
                AndroidVersion = "1.0.0",
                IosVersion = "1.0.0",
                ServerTime = time.GetUtcNow().UtcDateTime,
                IsUnderMaintenance = maintenance.IsOn,
                KnowsOtherAccounts = settings.HasAccountServices,
            });
}

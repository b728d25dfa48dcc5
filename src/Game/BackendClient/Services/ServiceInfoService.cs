using static VelnorHttpService.ServiceCalls;

namespace VelnorHttpService.Velnor.LeaderBoarService;

/// <summary>Which backend this is, what time it is there, and how far away it is.</summary>
public sealed class ServiceInfoService : PersistentAutoSingleton<ServiceInfoService>
{
    /// <summary>Milliseconds that the last question took; 0 before there was one.</summary>
    public float ping;

    static string Url => GameUrl("ServiceInfoClientAppSevice/GetServiceInfo");

    public void GetServerInfo(Action<ServiceInfoDto>? result = null, OnError? err = null) =>
        this.Get(Url, Nothing, result, err);

    public Task<HttpResultDto<ServiceInfoDto>> GetServerInfoAsync() =>
        HttpService.GetAsync<ServiceInfoDto>(Url, Nothing);

    /// <summary>What is known by now, while the next question goes out; -1 without a network.</summary>
    public float GetPing()
    {
        if (Device.Current.Reachability == Reachability.None)
        {
            World.Logger.Error("Please Check Your Internet Connection");
            return -1;
        }
        CalculatePing();
        return ping;
    }

    public async void CalculatePing()
    {
        var asked = World.Time.RealNow;
        await GetServerInfoAsync();
        ping = (float)((World.Time.RealNow - asked) * 1000);
    }
}

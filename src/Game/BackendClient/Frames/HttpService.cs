using System.Runtime.InteropServices;
using Game.BackendClient.Web;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VelnorHttpService.Velnor.AuthService;
using VersionSystem;

namespace VelnorHttpService;

/// <summary>How a player's game asks the backend: with the player's token, renewed in time.</summary>
public static class HttpService
{
    const string version = "2.1.7";

    /// <summary>The status of an answer from a backend that is being looked after.</summary>
    const int Closed = 503;

    public static string GetVersion() => version;

    public static IEnumerator<Wait> Post<T>(string url, object data, Action<HttpResultDto<T>>? result, OnError? error)
    {
        var request = Posting(url, data);
        yield return Send(request, DeviceVersion);
        Answers.Report(request, result, error);
    }

    public static IEnumerator<Wait> Get<T>(string url, object? data, Action<HttpResultDto<T>>? result, OnError? error)
    {
        var request = Getting(url, data);
        yield return Send(request, DeviceVersion);
        if (request.Result == WebResult.ConnectionError) ServiceError.Instance.OnServiceErrorOpenPanel();
        Answers.Report(request, result, error);
    }

    public static async Task<HttpResultDto<T>> PostAsync<T>(string url, object data)
    {
        var request = Posting(url, data);
        await Send(request, BuildVersion);
        return Answers.Envelope<T>(request);
    }

    public static async Task<HttpResultDto<T>> GetAsync<T>(string url, object? data)
    {
        var request = Getting(url, data);
        await Send(request, BuildVersion);
        return Answers.Envelope<T>(request);
    }

    /// <summary>Asks a matchmaking service, whose replies come without an envelope.</summary>
    public static async Task<HttpResultDto<T>> PostAsyncMatchmaking<T>(
        string url, object data, string entityToken) where T : class
    {
        var request = new WebRequest("POST", url)
        {
            Body = Answers.Json(data), Timeout = HttpUtils.TIME_OUT, Headers = { ("X-EntityToken", entityToken) },
        };
        await request.Send();
        return request.Result == WebResult.Success && Answers.Read<T>(request) is { } reply
            ? new() { StatusCode = 200, Result = reply } : Answers.Envelope<T>(request);
    }

    public static IEnumerator<Wait> RefreshToken()
    {
        yield return Renew(DeviceVersion, nameof(RefreshToken));
    }

    /// <summary>Tells the status of the answer; 0 when none came.</summary>
    public static Task<int> RefreshTokenAsync() => Renew(BuildVersion, nameof(RefreshTokenAsync));

    static string DeviceVersion => string.Join('-',
        VersionSettings.Instance.androidVersion, VersionSettings.Instance.CompatibleServerVersion,
        RuntimeInformation.OSDescription);

    static string BuildVersion =>
        OperatingSystem.IsAndroid() ? VersionSettings.Instance.androidVersion : VersionSettings.Instance.iOSVersion;

    static WebRequest Posting(string url, object data) =>
        new("POST", url)
        {
            Body = Answers.Json(data), Timeout = HttpUtils.TIME_OUT, Headers = { json, ("GameId", HttpUtils.GAME_ID) },
        };

    static WebRequest Getting(
        string url, object? data) => new("GET", url + HttpUtils.ObjectToQueryStringWidthArray(data))
        {
            Timeout = HttpUtils.TIME_OUT, Headers = { json, ("GameId", HttpUtils.GAME_ID) },
        };

    static readonly (string, string) json = ("Content-Type", "application/json");

    /// <summary>A renewal that fails does not stop the request: the backend then says itself what is wrong.</summary>
    static async Task Send(WebRequest request, string clientVersion)
    {
        if (HttpUtils.IsTokenExpire()) await Renew(clientVersion, nameof(RefreshToken));
        request.Headers.Add(("Authorization", $"Bearer {HttpUtils.GetToken()}"));
        await request.Send();
        World.Current.Time.Correct(request.Date);
        if (request.Result == WebResult.ConnectionError) LocalBackend.Current.FindEarly(); // it may have died
        else if (request.ResponseCode == Closed && Answers.Read<HttpErrorResultDto>(request)?.Error?.Reason == ErrorCode.Maintenance)
            ThirdPartyServiceManager.CurrentServiceInfo?.IsUnderMaintenance = true;
    }

    static async Task<int> Renew(string clientVersion, string name)
    {
        var request = new WebRequest("POST", HttpUtils.ID_URL + "api/TokenAuth/Refresh")
        {
            Body = Answers.Json(new RefreshTokenInput { RefreshToken = HttpUtils.GetRefreshToken() }),
            Timeout = HttpUtils.TIME_OUT,
            Headers = { json, ("clientVersion", clientVersion), ("GameId", HttpUtils.GAME_ID) },
        };
        await request.Send();
        if (request.Result == WebResult.Success
            && Answers.Read<HttpResultDto<GuestAuthOutput>>(request)?.Result?.accessToken is { Length: > 0 } token)
        {
            Log.Info($"{name}: Access token change with refresh token");
            HttpUtils.SetToken(token);
        }
        else Log.Info($"{name}: Error, {request.Error}");
        return request.ResponseCode;
    }
}

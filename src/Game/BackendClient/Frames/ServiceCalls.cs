namespace VelnorHttpService;

/// <summary>
/// How services ask. With callbacks, exactly one of the two is called later, on the world's own thread; either may be
/// left out. An operation that needs nothing is sent an empty record.
/// </summary>
static class ServiceCalls
{
    public static readonly object Nothing = new();

    const string App = "api/services/app/";

    public static string GameUrl(string path) => HttpUtils.VEVOVU_BASE_URL + App + path;
    public static string IdentityUrl(string path) => HttpUtils.ID_URL + App + path;
    public static string AccountUrl(string path) => HttpUtils.BASE_URL + App + path;
    public static string NotificationUrl(string path) => HttpUtils.NTF_URL + App + path;
    public static string AnalysisUrl(string path) => HttpUtils.ANALYSIS_BASE_URL + App + path;
    public static string DataUrl(string path) => HttpUtils.DATA_URL + App + path;

    extension(Scenelet service)
    {
        public void Get<T>(string url, object? data, Action<T>? result, OnError? err) =>
            service.StartRoutine(HttpService.Get<T>(url, data, reply => result?.Invoke(reply.Result!), err));

        public void Post<T>(string url, object data, Action<T>? result, OnError? err) =>
            service.StartRoutine(HttpService.Post<T>(url, data, reply => result?.Invoke(reply.Result!), err));

        public void ServerGet<T>(string url, object? data, Action<T>? result, OnError? err) =>
            service.StartRoutine(GameServerHttpService.Get<T>(url, data, reply => result?.Invoke(reply.Result!), err));

        public void ServerPost<T>(string url, object data, Action<T>? result, OnError? err) =>
            service.StartRoutine(GameServerHttpService.Post<T>(url, data, reply => result?.Invoke(reply.Result!), err));
    }
}

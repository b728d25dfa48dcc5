using Game.BackendClient.Web;

namespace VelnorHttpService;

/// <summary>
/// How a match server asks the backend: with its own key, one request after the other, and every failure logged.
/// </summary>
public static class GameServerHttpService
{
    public static IEnumerator<Wait> Post<T>(string url, object data, Action<HttpResultDto<T>>? result, OnError? error)
    {
        var request = Posting(url, data);
        yield return Send(request, nameof(Post), url);
        Answers.Report(request, result, error);
    }

    public static IEnumerator<Wait> Get<T>(string url, object? data, Action<HttpResultDto<T>>? result, OnError? error)
    {
        var request = Getting(url, data);
        yield return Send(request, nameof(Get), url);
        if (request.Result is WebResult.ProtocolError or WebResult.DataProcessingError) Log.Error(request.Text);
        Answers.Report(request, result, error);
    }

    public static async Task<HttpResultDto<T>> PostAsync<T>(string url, object data)
    {
        var request = Posting(url, data);
        await Send(request, nameof(PostAsync), url);
        return Answers.Envelope<T>(request);
    }

    public static async Task<HttpResultDto<T>> GetAsync<T>(string url, object? data)
    {
        var request = Getting(url, data);
        await Send(request, nameof(GetAsync), url);
        return Answers.Envelope<T>(request);
    }

    static WebRequest Posting(string url, object data) =>
        Signed(new("POST", url) { Body = Answers.Json(data), Timeout = HttpUtils.TIME_OUT });

    static WebRequest Getting(string url, object? data) =>
        Signed(new("GET", url + HttpUtils.ObjectToQueryStringWidthArray(data)) { Timeout = HttpUtils.TIME_OUT });

    static WebRequest Signed(WebRequest request)
    {
        request.Headers.AddRange(
            [("Content-Type", "application/json"), ("GameId", HttpUtils.GAME_ID), ("secretKey", HttpUtils.SECRET_KEY)]);
        return request;
    }

    static async Task Send(WebRequest request, string method, string url)
    {
        WebQueue.Current.MostInFlight = 1;
        if (World.Current.IsQuitting) await request.Send(); // whoever ends hears no more that the one before was answered
        else await WebQueue.Current.Send(request);
        if (request.Result != WebResult.Success) LogError(method, url, request);
    }

    /// <summary>Without the query: it may carry a token.</summary>
    static void LogError(string method, string url, WebRequest request)
    {
        var line = $"Web Request {method} Error - Url: {url.Split('?')[0]} Error: {request.Error} " +
            $"\nResult :{request.Result} DownloadHandlerTextContent: '{request.Text}'" +
            $"\nResponse Code: {request.ResponseCode} Done: {request.IsDone}";
        CustomServerLogger.Log(line);
        Log.Error(line);
    }
}

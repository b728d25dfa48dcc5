using System.Globalization;
using System.Text.Json;
using Game.BackendClient.Web;

namespace VelnorHttpService;

/// <summary>
/// What callers hear of a request that has ended. Those with callbacks and those that wait hear it differently.
/// </summary>
static class Answers
{
    /// <summary>Calls exactly one of the two.</summary>
    public static void Report<T>(WebRequest request, Action<HttpResultDto<T>>? result, OnError? error)
    {
        if (request.Result == WebResult.Success && Read<HttpResultDto<T>>(request) is { } reply) result?.Invoke(reply);
        else error?.Invoke(request.Result == WebResult.ConnectionError ? Unreachable() : Refused(request));
    }

    static HttpErrorResultDto Unreachable() =>
        new() { StatusCode = 400, Error = new() { Message = "Network Error", ErrorType = HttpErrorType.NetworkError } };

    /// <summary>The backend writes its number behind a hyphen: "Not enough gems-1202".</summary>
    static HttpErrorResultDto Refused(WebRequest request)
    {
        var error = Read<HttpErrorResultDto>(request)?.Error ?? new() { Message = "The answer can't be read." };
        error.ErrorType = HttpErrorType.WebRequestError;
        if (error.Message?.Split('-') is [var text, var number, ..]
            && int.TryParse(number, CultureInfo.InvariantCulture, out var code))
            (error.Message, error.Code) = (text, code);
        return new() { StatusCode = request.ResponseCode, Error = error };
    }

    public static HttpResultDto<T> Envelope<T>(WebRequest request) =>
        request.Result == WebResult.Success && Read<HttpResultDto<T>>(request) is { } reply ? reply : new()
        {
            StatusCode = request.ResponseCode,
            Error = new()
            {
                Code = 400,
                Message = Read<HttpErrorResultDto>(request)?.Error?.Message ?? "No message",
                ErrorType = HttpErrorType.WebRequestError,
            },
        };

    public static T? Read<T>(WebRequest request) where T : class
    {
        try
        {
            return request.Text.Length == 0 ? null : JsonSerializer.Deserialize<T>(request.Text, WireFormat.Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static byte[] Json(object data) =>
        JsonSerializer.SerializeToUtf8Bytes(data, data.GetType(), WireFormat.Options);
}

using Microsoft.Data.Sqlite;

namespace Backend.Http;

/// <summary>Puts every reply into the envelope that callers expect, failures of the server itself included.</summary>
static class Envelopes
{
    const int DiskFails = 10, DiskIsFull = 13;

    sealed record Success(object? Result);

    /// <summary>Wraps what the handlers below return, or why they refuse.</summary>
    public static RouteGroupBuilder InEnvelopes(this RouteGroupBuilder group)
    {
        group.AddEndpointFilter(async (context, next) =>
        {
            try
            {
                return await next(context) is var result && result is IResult ? result : new Success(result);
            }
            catch (Refusal refusal)
            {
                return Results.Json(Failure(refusal.Status, refusal), statusCode: refusal.Status);
            }
        });
        return group;
    }

    /// <summary>
    /// Gives a body to failures that never reached a handler, or surprised it. Pages come first: they see what the ones
    /// below have made of a request.
    /// </summary>
    public static void UseErrorEnvelopes(this WebApplication app)
    {
        app.UseStatusCodePages(page =>
        {
            var status = page.HttpContext.Response.StatusCode;
            return page.HttpContext.Response.WriteAsJsonAsync(Failure(status, new(status switch
            {
                401 => ErrorCode.NotSignedIn,
                403 => ErrorCode.NotAllowed,
                404 => ErrorCode.Unknown,
                413 => ErrorCode.TooMuch,
                429 => ErrorCode.TooMany,
                >= 500 => ErrorCode.Failed,
                _ => ErrorCode.BadRequest,
            })));
        });
        app.UseExceptionHandler(new ExceptionHandlerOptions
        {
            ExceptionHandler = _ => Task.CompletedTask,
            SuppressDiagnosticsCallback = failure => IsOfTheDisk(failure.Exception, app.Logger),
        });
    }

    /// <summary>A full disk is told in a line for each request, not in a page: the log needs the disk, too.</summary>
    static bool IsOfTheDisk(Exception failure, ILogger log)
    {
        if (failure.GetBaseException() is not SqliteException { SqliteErrorCode: DiskFails or DiskIsFull } reason) return false;
        log.LogError("A request failed: {Reason}", reason.Message);
        return true;
    }

    static HttpErrorResultDto Failure(int status, Refusal refusal) => new()
    {
        StatusCode = status,
        Error = new()
        {
            Code = status,
            Message = $"{refusal.Message}-{(int)refusal.Code}",
            ErrorType = HttpErrorType.WebRequestError,
        },
    };
}

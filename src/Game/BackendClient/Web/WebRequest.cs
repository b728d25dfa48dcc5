using System.Text;

namespace Game.BackendClient.Web;

public enum WebResult { InProgress, Success, ConnectionError, ProtocolError, DataProcessingError }

/// <summary>
/// One request over HTTP. Its headers leave in the order in which they stand here, also those of a GET. It never
/// throws: how it went is in <see cref="Result"/>.
/// </summary>
public sealed class WebRequest(string method, string address)
{
    /// <summary>Seconds after which an answer is given up that never ends, though it never falls silent either.</summary>
    const int LongestAnswer = 60;

    public string Method => method;
    public string Address => address;
    public List<(string Name, string Value)> Headers { get; } = [];
    public byte[]? Body { get; init; }

    /// <summary>Whole seconds in which nothing is heard: a slow line gets its time. 0 waits for ever.</summary>
    public int Timeout { get; init; }

    public WebResult Result { get; private set; }
    public bool IsDone => Result != WebResult.InProgress;

    /// <summary>0 while nothing has been answered.</summary>
    public int ResponseCode { get; private set; }

    /// <summary>What time it was for who has answered, to the second.</summary>
    public DateTime? Date { get; private set; }
    public string Text { get; private set; } = "";
    public string Error { get; private set; } = "";

    /// <summary>Ends, in the world that asked, when the answer is there or will never be.</summary>
    public async Task Send()
    {
        var connections = WebConnections.Current;
        using var end = new CancellationTokenSource();
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
        if (Timeout > 0) end.CancelAfter(TimeSpan.FromSeconds(Math.Max(Timeout, LongestAnswer)));
        WaitOn();
        try
        {
            var (code, body, date) = await Task.Run(() => connections.Exchange(this, WaitOn, limit.Token));
            (ResponseCode, Text, Date) = (code, Encoding.UTF8.GetString(body), date);
            Result = code is >= 200 and < 300 ? WebResult.Success : WebResult.ProtocolError;
            if (Result != WebResult.Success) Error = $"The answer was {code}.";
        }
        catch (InvalidDataException error)
        {
            (Result, Error) = (WebResult.DataProcessingError, error.Message);
        }
        catch (Exception error)
        {
            (Result, Error) = (WebResult.ConnectionError, limit.IsCancellationRequested ? "The time is up."
                : error.Message);
        }

        void WaitOn()
        {
            if (Timeout > 0) limit.CancelAfter(TimeSpan.FromSeconds(Timeout));
        }
    }
}

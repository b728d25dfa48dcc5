namespace Game.BackendClient.Web;

/// <summary>Sends requests in the order in which they came, only so many at a time.</summary>
public sealed class WebQueue
{
    public static WebQueue Current => World.Current.Slot<WebQueue>();

    readonly Queue<(WebRequest Request, TaskCompletionSource Done)> waiting = new();
    int inFlight;

    public int MostInFlight { get; set; } = int.MaxValue;

    public Task Send(WebRequest request)
    {
        var done = new TaskCompletionSource();
        waiting.Enqueue((request, done));
        Go();
        return done.Task;
    }

    async void Go()
    {
        while (inFlight < MostInFlight && waiting.TryDequeue(out var next))
        {
            inFlight++;
            await next.Request.Send();
            inFlight--;
            next.Done.SetResult();
        }
    }
}

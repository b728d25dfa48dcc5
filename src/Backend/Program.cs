using System.Data.Common;
using Backend;

try
{
    var app = await BackendApp.Start(args);
    Console.WriteLine($"The backend is ready at {app.Urls.First(static url => url.StartsWith("https:", StringComparison.Ordinal))}");
    await app.WaitForShutdownAsync();
    return 0;
}
catch (Exception error) when (ReasonOf(error) is not null)
{
    Console.Error.WriteLine($"The backend can't run. {ReasonOf(error)}");
    return 1;
}

// What whoever starts it can mend: the place where it keeps its data, or its database.
static string? ReasonOf(Exception? error) =>
    error is IOException or UnauthorizedAccessException or DbException ? error.Message : error is null ? null : ReasonOf(error.InnerException);

using Backend;
using Microsoft.Data.Sqlite;

try
{
    var app = await BackendApp.Start(args);
    Console.WriteLine($"The backend is ready at {app.Urls.First()}");
    await app.WaitForShutdownAsync();
    return 0;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
{
    Console.Error.WriteLine($"The backend can't run. {error.Message}");
    return 1;
}

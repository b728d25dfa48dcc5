using Backend;

var app = await BackendApp.Start(args);
Console.WriteLine($"The backend is ready at {app.Urls.First()}");
await app.WaitForShutdownAsync();

using Backend;
using Backend.Hosting;

var app = await BackendApp.Build(args);
await app.StartAsync();
var address = new Uri(app.Urls.First());
app.Services.GetRequiredService<AddressFiles>().Write(address.Port);
Console.WriteLine($"The backend is ready at https://{app.Services.GetRequiredService<BackendSettings>().Host}:{address.Port}/");
await app.WaitForShutdownAsync();

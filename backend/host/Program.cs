using System.Net;
using Korvanth.Rooms.Server;
using Korvanth.Zenk.Server;

// A backend and room server for other computers. Its settings are in backend.json next to the program. Players need the file join.json.
const int RoomsPort = 5055;
var folder = AppContext.BaseDirectory;

using var backend = BackendServer.TryStart(
    new BackendOptions(folder)
    {
        Addresses = [IPAddress.Any],
        AnalyticsPort = BackendOptions.UsualAnalyticsPort,
        HasPracticeTraders = true,
        GameVersion = typeof(BackendServer).Assembly.GetName().Version!.ToString(),
        FirstSettings = () => new BackendSettings { AllowTokenSignIn = false, Purchases = "off" },
        Log = Console.WriteLine,
    }
);
if (backend == null)
{
    Console.Error.WriteLine($"Another server is running on {folder}.");
    return 1;
}

using var rooms = new RoomServerThread(new RoomServerOptions { Backend = backend.MatchBackend }, IPAddress.Any, RoomsPort);

var settings = backend.Settings;
var host = settings.Host.Length > 0 ? settings.Host : Dns.GetHostName();
new JoinFile(
    settings.Name,
    host,
    backend.Port,
    settings.Key,
    settings.Iv,
    MetricsPort: backend.MetricsPort,
    MetricsProject: settings.MetricsProject
).Write(folder);
Console.WriteLine($"{settings.Name} is open on port {backend.Port}. Friends join with join.json. Ctrl+C closes it.");

using var end = new ManualResetEventSlim();
Console.CancelKeyPress += (_, press) =>
{
    press.Cancel = true;
    end.Set();
};
AppDomain.CurrentDomain.ProcessExit += (_, _) => end.Set();
end.Wait();
return 0;

/*
 * Runs a backend and a room server in one process until Ctrl+C or a termination signal. Run starts
 * the backend, gives its match side to the room server, writes the join file from the backend's
 * settings and ports, and then blocks. The exit code is 0 after a requested stop, and 1 when the
 * folder is already served or a socket or file error comes up.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Korvanth.Rooms.Server;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Server;

// A backend and room server for other computers. Its settings are in backend.json next to the program. Players need the file join.json.
var folder = AppContext.BaseDirectory;
var options = new BackendOptions(folder)
{
    Addresses = [IPAddress.Any],
    AnalyticsPort = UsualPorts.Analytics,
    HasPracticeTraders = true,
    GameVersion = typeof(BackendServer).Assembly.GetName().Version!.ToString(),
    FirstSettings = () => new BackendSettings { AllowTokenSignIn = false, Purchases = "off" },
    Log = Console.WriteLine,
};
try
{
    return Run();
}
catch (Exception failure) when (failure is SocketException or IOException)
{
    Console.Error.WriteLine($"The server cannot start: {failure.Message}");
    Console.Error.WriteLine(
        $"It needs the ports {options.Port} (TCP) and {UsualPorts.Rooms} (UDP). Close other servers and the game first."
    );
    return 1;
}

int Run()
{
    using var backend = BackendServer.TryStart(options);
    if (backend == null)
    {
        Console.Error.WriteLine($"Another server is running on {folder}.");
        return 1;
    }

    // Declared after the backend and so disposed before it: the rooms use the backend's match side
    // until they stop.
    using var rooms = new RoomServerThread(new RoomServerOptions { Backend = backend.MatchBackend }, IPAddress.Any, UsualPorts.Rooms);

    var settings = backend.Settings;
    // Written only once both servers have started, so a failed start leaves an existing join file
    // as it was.
    new JoinFile(
        settings.Name,
        settings.JoinHost,
        backend.Port,
        settings.Key,
        settings.Iv,
        MetricsPort: backend.MetricsPort,
        MetricsProject: settings.MetricsProject
    ).Write(folder);
    Console.WriteLine(
        $"""
        {settings.Name} is open. Ctrl+C closes it.
        Friends join with {Path.Combine(folder, "join.json")}. It leads them to "{settings.JoinHost}".
        For another name or address, such as your public one, set "Host" in backend.json beside it and start again.
        Firewall and router must let the ports {backend.Port} (TCP) and {UsualPorts.Rooms} (UDP) through to this computer.
        """
    );

    // Declared before the two registrations, so these are undone before the event is disposed.
    using var end = new ManualResetEventSlim();
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
    end.Wait();
    return 0;

    // The players are told before the process ends.
    void Close(PosixSignalContext signal)
    {
        // Without this the signal would end the process at once, and the servers would not be
        // disposed. Setting the event lets Run return and do that.
        signal.Cancel = true;
        end.Set();
    }
}

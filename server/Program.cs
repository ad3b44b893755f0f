using System.Data.Common;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Korvanth.Engine;
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Practice;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Server;

SpareMemory.ReserveLittle();

// The servers of the game for other computers, with bots. Accounts beside the program are easily lost with an old build, so only a server
// that already has its files there keeps them there, or one whose user has no folder. If the user's accounts only can't be written now, the
// server must not begin with new ones.
var folder = AppContext.BaseDirectory;
var own = Path.Combine(UserFolder.Refused ?? UserFolder.Path, "friends");
if ((UserFolder.Refused == null || Directory.Exists(own)) && !Directory.EnumerateFiles(folder, "backend.*").Any())
    folder = own;
using var practice = new PracticeHost(Path.Combine(folder, "practice"));
var options = GameServers.GetOptions(folder, practice) with
{
    Addresses = [IPAddress.Any],
    // Players could not deliver metrics: firewalls and routers only have to let the two other ports through.
    AnalyticsPort = null,
    FirstSettings = () => new BackendSettings { AllowTokenSignIn = false, Purchases = "off" },
};
try
{
    return Run();
}
catch (SocketException failure)
{
    Console.Error.WriteLine($"The server cannot start: {failure.Message}");
    Console.Error.WriteLine(
        $"It needs the ports {options.Port} (TCP) and {UsualPorts.Rooms} (UDP). Close other servers and the game first."
    );
    return 1;
}
catch (Exception failure) when (failure is IOException or InvalidDataException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The server cannot start: {failure.Message}");
    return 1;
}
catch (DbException failure)
{
    Console.Error.WriteLine($"The server cannot use the accounts in {folder}: {failure.Message}");
    return 1;
}

int Run()
{
    var servers = GameServers.TryStart(options, new RoomServerOptions { PracticeHost = practice }, UsualPorts.Rooms);
    if (servers == null)
    {
        Console.Error.WriteLine($"Another server is running on {folder}.");
        return 1;
    }
    practice.Servers = () => servers;
    practice.Emptied = SpareMemory.Return;

    var join = servers.JoinFile;
    Console.WriteLine(
        $"""
        {join.Name} is open. Ctrl+C closes it.
        Friends join with {Path.Combine(folder, "join.json")}. It leads them to "{join.Host}".
        For another name or address, such as your public one, set "Host" in backend.json beside it and start again.
        In your home, "Host" in a copy of join.json can be "localhost" on this computer and "{Dns.GetHostName()}" on others.
        Bots fill empty places, unless "Bots" is false there.
        Firewall and router must let the ports {join.Port} (TCP) and {join.RoomsPort} (UDP) through to this computer.
        """
    );

    using var end = new ManualResetEventSlim();
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
    using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
    using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close); // its window was closed
    end.Wait();
    return 0;

    // The players are told before the process ends. If its window was closed, Windows ends it as soon as this returns.
    void Close(PosixSignalContext signal)
    {
        signal.Cancel = true;
        lock (end)
        {
            if (end.IsSet)
                return;
            servers.Dispose();
            end.Set();
        }
    }
}

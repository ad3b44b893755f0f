using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Server;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Main;

/// <summary>The backend and the rooms that this process runs, for its own computer or for friends on others.</summary>
public sealed class GameServers : IDisposable
{
    private readonly RoomServerThread _rooms;

    private GameServers(BackendServer backend, RoomServerThread rooms, string host)
    {
        (Backend, _rooms) = (backend, rooms);
        var settings = backend.Settings;
        JoinFile = new JoinFile(
            settings.Name,
            host,
            backend.Port,
            settings.Key,
            settings.Iv,
            rooms.Port,
            backend.MetricsPort,
            settings.MetricsProject,
            backend.Identity.PublicKey,
            JoinFile.Sign(host, backend.Identity),
            JoinFile.Sign(Dns.GetHostName(), backend.Identity)
        );
    }

    public BackendServer Backend { get; }
    public int RoomsPort => _rooms.Port;

    /// <summary>What players need to reach these servers. It is also in the data folder.</summary>
    public JoinFile JoinFile { get; }

    /// <param name="bots">They fill ranked searches.</param>
    public static BackendOptions GetOptions(string folder, IPracticePlayers bots) =>
        new(folder)
        {
            GameVersion = Device.Version,
            Log = Console.WriteLine,
            PracticePlayers = bots,
            AnalyticsPort = UsualPorts.Analytics,
            // Each bot is a whole client. Without bots, the backend makes full teams.
            RankedTeamSize = Environment.ProcessorCount < 6 ? 2 : 3,
        };

    /// <summary>Returns null if another process already uses the data folder.</summary>
    public static GameServers? TryStart(BackendOptions options, RoomServerOptions rooms, int roomsPort)
    {
        // The other game windows on this computer read the ports from the join file. For friends, a router has to know them.
        var canMove = options.Addresses.All(IPAddress.IsLoopback);
        if (StartBackend(options, canMove) is not { } backend)
            return null;
        try
        {
            var settings = backend.Settings;
            var own = rooms with { Backend = backend.MatchBackend, PracticeHost = settings.Bots ? rooms.PracticeHost : null };
            var host =
                canMove ? IPAddress.Loopback.ToString()
                : settings.Host.Length > 0 ? settings.Host
                : Dns.GetHostName();
            var servers = new GameServers(backend, StartRooms(own, options.Addresses[0], roomsPort, canMove), host);
            servers.JoinFile.Write(options.DataFolder);
            return servers;
        }
        catch
        {
            backend.Dispose();
            throw;
        }
    }

    private static BackendServer? StartBackend(BackendOptions options, bool canMove)
    {
        try
        {
            return BackendServer.TryStart(options);
        }
        catch (SocketException failure) when (canMove && failure.SocketErrorCode == SocketError.AddressAlreadyInUse)
        {
            // Another program uses the usual port.
            return BackendServer.TryStart(options with { Port = 0 });
        }
    }

    private static RoomServerThread StartRooms(RoomServerOptions options, IPAddress address, int port, bool canMove)
    {
        try
        {
            return new RoomServerThread(options, address, port);
        }
        catch (SocketException) when (canMove)
        {
            // A level test or another user's game uses the usual port.
            return new RoomServerThread(options, address, 0);
        }
    }

    public void Dispose()
    {
        _rooms.Dispose();
        Backend.Dispose();
    }
}

using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Server;
using Korvanth.RpcSupport;
using Korvanth.Zenk;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// The game brings its servers along: the first window on a machine runs the backend and the rooms for all of them, and when it is gone,
/// the next one that notices goes on with the same accounts. A <c>join.json</c> in the game's folder leads to a friend's server instead.
/// </summary>
public sealed class HomeServer(BackendOptions options, RoomServerOptions rooms, int roomsPort, string? friendsFolder = null) : IDisposable
{
    /// <summary>Another window may just be founding the town, which takes a slow computer some seconds.</summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(30);

    private static readonly PerApp<HomeServer?> _current = new();

    private readonly Lock _opening = new();
    private BackendServer? _backend;
    private RoomServerThread? _rooms;
    private JoinFile _own = null!;
    private bool _isClosed;

    /// <summary>The one that the running client uses.</summary>
    public static HomeServer? Current
    {
        get => _current.Value;
        set
        {
            _current.Value = value;
            if (value != null)
                EmbeddedRooms.Enable(() => value.ServeIfNobodyDoes());
        }
    }

    /// <summary>The backend of this process; null while another one serves.</summary>
    public BackendServer? Backend => _backend;

    /// <summary>Of the rooms that this process serves.</summary>
    public int RoomsPort => _rooms?.Port ?? roomsPort;

    /// <summary>Whether this process is the one that serves.</summary>
    public bool IsServing => _backend != null;

    /// <summary>Serves, or waits until whoever does can be reached. It may take seconds: not for the main thread.</summary>
    public JoinFile Open()
    {
        if (friendsFolder != null && JoinFile.Read(friendsFolder) is { } friend)
            return friend;
        for (var watch = Stopwatch.StartNew(); watch.Elapsed < _patience; Thread.Sleep(50))
        {
            if (ServeIfNobodyDoes())
                return _own;
            if (JoinFile.Read(options.DataFolder) is { } other && Answers(other.Port))
                return other;
        }
        throw new ConnectionFailedException();
    }

    /// <returns>Whether this process serves now.</returns>
    private bool ServeIfNobodyDoes()
    {
        lock (_opening)
        {
            return !_isClosed && (_backend != null || StartBackend());
        }
    }

    private bool StartBackend()
    {
        try
        {
            _backend = BackendServer.TryStart(options);
        }
        catch (SocketException failure) when (failure.SocketErrorCode == SocketError.AddressAlreadyInUse)
        {
            // Another program has the usual port. The other windows read in the file which one it is.
            _backend = BackendServer.TryStart(options with { Port = 0 });
        }
        if (_backend == null)
            return false;
        StartRooms();
        var settings = _backend.Settings;
        _own = new JoinFile(settings.Name, IPAddress.Loopback.ToString(), _backend.Port, settings.Key, settings.Iv, _rooms!.Port);
        _own.Write(options.DataFolder);
        return true;
    }

    private void StartRooms()
    {
        var counted = rooms with { Backend = _backend!.MatchBackend };
        try
        {
            _rooms = new RoomServerThread(counted, IPAddress.Loopback, roomsPort);
        }
        catch (IOException)
        {
            // A level test or another user's game has the usual port.
            _rooms = new RoomServerThread(counted, IPAddress.Loopback, 0);
        }
    }

    private static bool Answers(int port)
    {
        try
        {
            using var probe = new TcpClient();
            probe.Connect(IPAddress.Loopback, port);
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    /// <summary>What the running client needs to know of it, and where its rooms are.</summary>
    public static ZenkSettings Join(JoinFile server)
    {
        if (server.RoomsPort != 0)
            EmbeddedRooms.Port = server.RoomsPort;
        return ToSettings(server);
    }

    /// <summary>What the backend's client needs to know of it.</summary>
    public static ZenkSettings ToSettings(JoinFile server)
    {
        ZenkServerAddress[] addresses = [new(server.Host, server.Host)];
        return new ZenkSettings
        {
            GameId = "vashmere",
            Key = server.Key,
            Iv = server.Iv,
            Port = server.Port,
            Production = addresses,
            Stage = addresses,
            Develop = addresses,
            Matchmaking = addresses[0],
        };
    }

    /// <summary>While people in other windows still play here, it stays: their party and their match are in it.</summary>
    public void AwaitOthers()
    {
        if (_backend is not { HasPeople: true } backend)
            return;
        Console.WriteLine("Another window of the game still plays here. This one serves it until it closes, too.");
        while (backend.HasPeople)
            Thread.Sleep(500);
    }

    public void Dispose()
    {
        lock (_opening)
        {
            _isClosed = true;
            _rooms?.Dispose();
            _backend?.Dispose();
            (_rooms, _backend) = (null, null);
        }
    }
}

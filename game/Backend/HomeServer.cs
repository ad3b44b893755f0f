using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Server;
using Korvanth.RpcSupport;
using Korvanth.Zenk;
using Korvanth.Zenk.Server;

namespace Korvanth.Vashmere.Main;

/// <summary>
/// Runs the servers inside of the game. The first game window on a computer runs the backend and the rooms for all windows. When it closes,
/// another window takes over with the same accounts. A file <c>join.json</c> in the game's folder connects to a friend's server instead.
/// </summary>
public sealed class HomeServer(BackendOptions options, RoomServerOptions rooms, int roomsPort, string? friendsFolder = null) : IDisposable
{
    /// <summary>How long to wait for another window that is just starting the server. A new backend takes some seconds on a slow computer.</summary>
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(30);

    private static readonly PerApp<HomeServer?> _current = new();

    /// <summary>
    /// Only read once. If the file changes while the game is running, a lost connection must not lead to another server, which would get the
    /// player's ticket.
    /// </summary>
    private readonly Lazy<JoinFile?> _friend = new(
        () => friendsFolder == null ? null : JoinFile.Read(friendsFolder),
        LazyThreadSafetyMode.PublicationOnly
    );

    private readonly Lock _opening = new();
    private GameServers? _servers;
    private bool _isClosed;

    /// <summary>The instance that the running client uses.</summary>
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

    /// <summary>Null if another process runs them.</summary>
    public GameServers? Servers => _servers;

    /// <inheritdoc cref="Servers"/>
    public BackendServer? Backend => _servers?.Backend;

    /// <summary>True if this process runs the servers.</summary>
    public bool IsServing => _servers != null;

    /// <summary>The server of a friend. It may run on this computer, too.</summary>
    public JoinFile? Friend => _friend.Value;

    /// <summary>
    /// Starts the servers, or waits until those of another process answer. This can take several seconds, so don't call it on the main thread.
    /// </summary>
    public JoinFile Open()
    {
        if (Friend is { } friend)
            return friend;
        for (var watch = Stopwatch.StartNew(); watch.Elapsed < _patience; Thread.Sleep(50))
        {
            if (ServeIfNobodyDoes() && _servers is { } own)
                return own.JoinFile;
            if (JoinFile.Read(options.DataFolder) is { } other && Answers(other.Port))
                return other;
        }
        throw new ConnectionFailedException();
    }

    /// <summary>Starts the servers if no other process runs them. Returns true if this process runs them.</summary>
    private bool ServeIfNobodyDoes()
    {
        lock (_opening)
        {
            return !_isClosed && Friend == null && (_servers ??= GameServers.TryStart(options, rooms, roomsPort)) != null;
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

    /// <summary>Returns the client's settings for a server, and connects future matches to its rooms.</summary>
    public static ZenkSettings Join(JoinFile server)
    {
        if (!server.IsHostGenuine)
            throw new InvalidDataException(TextUtils.Format(Texts.Get("Dialogs/OtherHost"), server.Host));
        if (server.RoomsPort != 0)
            EmbeddedRooms.Port = server.RoomsPort;
        return ToSettings(server);
    }

    /// <summary>Returns the backend client's settings for a server.</summary>
    public static ZenkSettings ToSettings(JoinFile server)
    {
        ZenkServerAddress[] addresses = [new(server.Host, server.Host)];
        return new ZenkSettings
        {
            GameId = "vashmere",
            Key = server.Key,
            Iv = server.Iv,
            ServerKey = server.Server ?? [],
            Port = server.Port,
            Production = addresses,
            Stage = addresses,
            Develop = addresses,
            Matchmaking = addresses[0],
            Metrics = server.MetricsPort == 0 ? null : new UriBuilder(Uri.UriSchemeHttp, server.Host, server.MetricsPort).Uri,
            MetricsProject = server.MetricsProject,
        };
    }

    /// <summary>Waits until the players in other windows have left, because their parties and matches run on this server.</summary>
    public void AwaitOthers()
    {
        if (Backend is not { HasPeople: true } backend)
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
            _servers?.Dispose();
            _servers = null;
        }
    }
}

using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Korvanth.Rooms.Match;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Server.Analytics;
using Korvanth.Zenk.Server.RoomServer;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Korvanth.Zenk.Server;

/// <summary>
/// The backend of the game: accounts, friends, clans, items, the market, parties and matchmaking. The game can run it itself, or it runs as
/// a separate program. Several can run in one process with different data folders.
/// </summary>
public sealed class BackendServer : IDisposable
{
    private readonly FileStream _lock;
    private readonly BackendOptions _options;
    private readonly Database _db;
    private readonly Backend _backend;
    private readonly Switchboard _switchboard;
    private readonly List<TcpListener> _listeners = [];
    private readonly HashSet<Connection> _connections = [];
    private readonly CancellationTokenSource _end = new();

    // Starts in the background, because players should not wait for it.
    private Task<CounterListener?> _counters = Task.FromResult<CounterListener?>(null);

    private BackendServer(BackendOptions options, FileStream dataLock)
    {
        _lock = dataLock;
        Settings = BackendSettings.Load(options.SettingsPath, options.FirstSettings);
        _options = options = Settings.Bots ? options : options with { PracticePlayers = null, RankedTeamSize = BackendOptions.FullTeam };
        _db = new Database(options.AccountsPath);
        _backend = new Backend(options, Settings, _db);
        _switchboard = new Switchboard(_backend, new Encryption(Settings.Key, Settings.Iv));
        _backend.Connect(_switchboard);
        var rooms = _backend.RoomServer;
        MatchBackend = new MatchBackend(rooms, rooms, rooms, rooms, RunInWorld);
    }

    public BackendSettings Settings { get; }
    public AccountKey Identity => _backend.Identity;

    /// <summary>The port of the server.</summary>
    public int Port { get; private set; }

    /// <summary>The port for metrics. 0 if there is none, or if another program uses it.</summary>
    public int MetricsPort => _counters.Result?.Port ?? 0;

    /// <summary>For a room server in the same process.</summary>
    public IMatchBackend MatchBackend { get; }

    /// <summary>At least one real player is online.</summary>
    public bool HasPeople => Do(backend => backend.Sessions.All.Any(IsPerson));

    // Bots have no device, or their ids are known to the game.
    private bool IsPerson(Session session) =>
        session.Ticket.DeviceId.Length > 0 && _options.PracticePlayers?.IsPractice(session.PlayerId) != true;

    /// <summary>
    /// Returns null if another process already uses this data folder. The game then connects to that one, and tries again before each
    /// reconnection.
    /// </summary>
    public static BackendServer? TryStart(BackendOptions options)
    {
        Directory.CreateDirectory(options.DataFolder);
        FileStream dataLock;
        try
        {
            dataLock = new FileStream(
                Path.Combine(options.DataFolder, "backend.lock"),
                FileMode.OpenOrCreate,
                FileAccess.ReadWrite,
                FileShare.None
            );
        }
        catch (IOException) when (IsWritable(options.DataFolder))
        {
            return null;
        }
        BackendServer? server = null;
        try
        {
            server = new BackendServer(options, dataLock);
            server.Start();
            return server;
        }
        catch (Exception failure)
        {
            server?.Dispose();
            dataLock.Dispose();
            if (failure is SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB })
                throw new InvalidDataException(
                    $"The accounts in {options.AccountsPath} are damaged. Delete all files whose names begin like this, then put back your copies or begin anew.",
                    failure
                );
            throw;
        }
    }

    /// <summary>A disk that is read-only refuses the lock, too, without another process.</summary>
    private static bool IsWritable(string folder)
    {
        try
        {
            File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Dispose()
    {
        _end.Cancel();
        _counters.Result?.Dispose();
        foreach (var listener in _listeners)
            listener.Dispose();
        foreach (var connection in GetConnections())
            connection.Close();
        _backend.World.Dispose();
        Identity.Dispose();
        _db.Dispose();
        _lock.Dispose();
    }

    /// <summary>Returns a bot who can join a match, or null. Must not be called on the world's thread.</summary>
    public PracticeAccount? CallPerson() => Do(backend => backend.People.Call());

    /// <summary>Adds avatars to bots and clans without one, as JPEG files.</summary>
    public void PortrayPeople(byte[][] faces, byte[][] signs) =>
        Do(backend =>
        {
            backend.People.Portray(faces, signs);
            return true;
        });

    /// <summary>At least one bot or clan has no avatar.</summary>
    public bool WantsPictures => Do(backend => backend.People.WantPictures);

    /// <summary>Runs a transaction on the world's thread and waits for it.</summary>
    internal T Do<T>(Func<Backend, T> change) => (T)RunInWorld(() => change(_backend)).GetAwaiter().GetResult()!;

    private void Start()
    {
        _backend.Turn(_backend.Resume);
        // Windows and macOS allow one server for this computer and one for others at the same port. Players here would come to the wrong one.
        if (
            _options.Port != 0
            && IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Any(other => other.Port == _options.Port)
        )
            throw new SocketException((int)SocketError.AddressAlreadyInUse);
        foreach (var address in _options.Addresses)
            Listen(address);
        _backend.World.Start();
        if (_options.AnalyticsPort is { } port)
            _counters = Task.Run(() => CounterListener.TryStart(_backend, RunInWorld, port));
        _ = Task.Run(CutSilentOnes);
    }

    private void Listen(IPAddress address)
    {
        var listener = new TcpListener(address, Port == 0 ? _options.Port : Port);
        try
        {
            listener.Start();
        }
        catch (SocketException e) when (e.SocketErrorCode is SocketError.AddressFamilyNotSupported or SocketError.AddressNotAvailable)
        {
            return; // a machine without IPv6
        }
        Port = ((IPEndPoint)listener.LocalEndpoint).Port;
        _listeners.Add(listener);
        _ = Task.Run(() => Accept(listener));
    }

    private async Task Accept(TcpListener listener)
    {
        while (!_end.IsCancellationRequested)
        {
            try
            {
                var socket = await listener.AcceptSocketAsync(_end.Token);
                socket.NoDelay = true;
                // With a larger buffer, it would take long to notice that a slow client has received something.
                socket.SendBufferSize = 128 * 1024;
                Welcome(socket);
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException or OperationCanceledException) { }
        }
    }

    private void Welcome(Socket socket)
    {
        var connection = new Connection(socket, _options.LineClock, _switchboard.Receive, OnClosed);
        lock (_connections)
        {
            // All bots of ranked matches connect from this computer.
            var fromThere = connection.IsLocal ? 0 : _connections.Count(other => other.RemoteAddress.Equals(connection.RemoteAddress));
            if (_connections.Count >= _options.MaxConnections || fromThere >= _options.MaxConnectionsPerAddress)
            {
                socket.Dispose();
                return;
            }
            _connections.Add(connection);
        }
        connection.Start();
    }

    private void OnClosed(Connection connection)
    {
        lock (_connections)
            _connections.Remove(connection);
        _backend.World.Post(() => _backend.Attempt(() => _backend.OnClosed(connection)));
    }

    private Task<object?> RunInWorld(Func<object?> call)
    {
        var done = new TaskCompletionSource<object?>(TaskCreationOptions.RunContinuationsAsynchronously);
        var isPosted = _backend.World.Post(() =>
        {
            try
            {
                object? result = null;
                _backend.Turn(() => result = call());
                done.SetResult(result);
            }
            catch (Exception e)
            {
                done.SetException(e);
            }
        });
        if (!isPosted)
            done.SetException(new ObjectDisposedException(nameof(BackendServer)));
        return done.Task;
    }

    private async Task CutSilentOnes()
    {
        using var timer = new PeriodicTimer(TimeSpan.FromSeconds(Math.Min(1, _options.LongestSilence.TotalSeconds / 4)));
        while (!_end.IsCancellationRequested && await timer.WaitForNextTickAsync())
            foreach (var connection in GetConnections().Where(connection => connection.Silence > _options.LongestSilence))
                connection.Close();
    }

    private Connection[] GetConnections()
    {
        lock (_connections)
            return [.. _connections];
    }
}

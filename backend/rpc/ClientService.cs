using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Korvanth.RpcSupport.Protobuf;
using Exception = System.Exception;

namespace Korvanth.RpcSupport;

/// <summary>
/// A client's connection to a server. It sends requests and waits for their answers, and it receives events. It detects lost connections
/// and reports them once. The owner has to reconnect and to add the listeners again.
/// </summary>
public class ClientService
{
    /// <summary>The longest time in milliseconds until threads and waiting calls notice a change.</summary>
    public const int TickRateInterval = 50;

    /// <summary>Raised after <see cref="Disconnect"/>, on the thread that called it.</summary>
    public event Action? Disconnected;

    /// <summary>
    /// Raised once for every lost connection, on the monitoring thread. The lock is held meanwhile, so handlers must not connect or
    /// disconnect.
    /// </summary>
    public event Action<DisconnectCause>? ConnectionFailed;

    private readonly Lock _stateLock = new();

    // Connecting may take long, but must not block a disconnect.
    private readonly Lock _connectLock = new();
    private Attempt? _attempt;
    private bool _isEnded;

    private volatile ConnectionState _connectionState = ConnectionState.Disconnected;
    private volatile Connection _connection;
    private volatile bool _processEvents = true;
    private Thread? _monitoringThread;

    public ConnectionState ConnectionState => _connectionState;

    /// <summary>In milliseconds.</summary>
    public long ConnectionTimeout { get; set; } = 10000;

    /// <summary>In milliseconds.</summary>
    public long RequestTimeout { get; set; } = 10000;

    /// <summary>
    /// Milliseconds between two pings, until a missing answer counts as a lost connection, and until an unread response is dropped.
    /// </summary>
    public int Timeout { get; set; } = 10000;

    /// <summary>Measures the time between pings.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>False delays events without losing any.</summary>
    public bool ProcessEvents
    {
        get => _processEvents;
        set => _processEvents = value;
    }

    /// <summary>The content of a ping.</summary>
    public byte PongSignal { get; set; } = 1;

    public int ResponseQueueCount => _connection.Responses.Count;

    /// <summary>The client of the current or last connection.</summary>
    public TcpClient? TcpClient { get; private set; }

    /// <summary>The address of the server in the current or last connection. Null before the first one.</summary>
    public IPAddress? ServerAddress { get; private set; }

    internal Encryption? Encryption { get; private set; }

    internal RpcExceptionProvider ExceptionProvider { get; }

    /// <param name="failures">The exception types of this server, in addition to those of the transport.</param>
    public ClientService(params IEnumerable<Type> failures)
    {
        ExceptionProvider = new RpcExceptionProvider(failures);
        _connection = new Connection(this, null);
    }

    /// <summary>Must be called before remote services with encrypted calls are created.</summary>
    public void SetKeys(string key, string iv) => Encryption = new Encryption(key, iv);

    /// <summary>Creates a remote service that uses this connection.</summary>
    public T Create<T>() => (T)Activator.CreateInstance(typeof(T), this)!;

    public void Connect(string host, int port)
    {
        lock (_connectLock)
        {
            if (ConnectionState == ConnectionState.Connected)
                return;
            Logger.Debug("Connecting to server...");
            var attempt = new Attempt();
            lock (_stateLock)
                _attempt = _isEnded ? throw new ConnectionAbortedException() : attempt;
            try
            {
                OpenTcpClient(attempt, host, port);
            }
            catch (Exception e) when (!attempt.IsAborted)
            {
                _connectionState = ConnectionState.ConnectionFailed;
                // The caller decides what to make of it, and may try again for hours.
                Logger.Debug(e);
                attempt.Client?.Close();
                throw new ConnectionFailedException(CantConnect(host, port), e);
            }
            catch (Exception)
            {
                throw new ConnectionAbortedException();
            }
            lock (_stateLock)
            {
                _attempt = null;
                if (attempt.IsAborted)
                    throw new ConnectionAbortedException();
                Begin(attempt.Client!);
            }
        }
    }

    private void Begin(TcpClient client)
    {
        TcpClient = client;
        var connection = new Connection(this, client.Client);
        _connection = connection;
        _connectionState = ConnectionState.Connected;
        Logger.Debug("Connection successfully");
        ProcessEvents = true;
        connection.Start();
        _monitoringThread = new Thread(() => MonitoringLoop(connection)) { IsBackground = true, Name = "Backend Monitoring" };
        _monitoringThread.Start();
    }

    /// <summary>Disconnects for good. The client cannot connect again.</summary>
    public void End()
    {
        lock (_stateLock)
            _isEnded = true;
        Disconnect();
    }

    /// <summary>Also cancels an attempt to connect.</summary>
    public void Disconnect()
    {
        Logger.Debug("Disconnect");
        Connection connection;
        Thread? monitoring;
        lock (_stateLock)
        {
            _attempt?.Abort();
            if (ConnectionState != ConnectionState.Connected)
                return;
            connection = _connection;
            monitoring = _monitoringThread;
            _connectionState = ConnectionState.Disconnected;
            Close(connection);
            connection.JoinDataThreads();
        }
        connection.JoinEventThread();
        monitoring?.Join();
        OnDisconnected();
    }

    /// <summary>Sends a request and blocks until the response has arrived.</summary>
    public RpcResponse SendRequest(RpcRequest request, CancellationToken ct)
    {
        // A call belongs to the connection on which it began. Another connection would never receive the response.
        var connection = _connection;
        if (!connection.IsOpen)
            throw new ConnectionFailedException();

        var responses = connection.Responses;
        var arrived = responses.Expect(request.Id);
        try
        {
            connection.Send(request);
            var watch = Stopwatch.StartNew();
            while (connection.IsOpen && watch.ElapsedMilliseconds < RequestTimeout)
            {
                if (responses.Get(request.Id) is { } response)
                    return response;
                ct.ThrowIfCancellationRequested();
                arrived.Wait(TickRateInterval);
            }
        }
        finally
        {
            responses.StopWaiting(request.Id);
        }
        if (!connection.IsOpen)
            throw new ConnectionFailedException();
        throw new RequestTimeoutException(request.ServiceName + "." + request.MethodName + " timeout " + RequestTimeout);
    }

    /// <summary>Registers an object for the events of its class and its interfaces, until the connection ends.</summary>
    public void AddEventListener(object listener) => _connection.Events.AddListener(listener, new EventListenerWrapper(listener));

    public void RemoveEventListener(object listener) => _connection.Events.RemoveListener(listener);

    protected virtual void OnConnectionFailed(DisconnectCause cause)
    {
        // An unhandled exception on this thread would end the program.
        foreach (var handler in ConnectionFailed?.GetInvocationList() ?? [])
            try
            {
                ((Action<DisconnectCause>)handler)(cause);
            }
            catch (Exception e)
            {
                Logger.Exception(e);
            }
    }

    protected virtual void OnDisconnected() => Disconnected?.Invoke();

    private static string CantConnect(string host, int port) => $"Can't connect to {host}:{port}";

    private void OpenTcpClient(Attempt attempt, string host, int port)
    {
        var patience = TimeSpan.FromMilliseconds(ConnectionTimeout);
        // Servers for other computers only listen on IPv4, and many names also have an IPv6 address.
        var address = IPAddress.TryParse(host, out var numeric)
            ? numeric
            : AllowLateFailure(Dns.GetHostAddressesAsync(host))
                .WaitAsync(patience)
                .GetAwaiter()
                .GetResult()
                .MinBy(one => one.AddressFamily)!;
        // Writing times out if the server no longer reads anything.
        var client = new TcpClient(address.AddressFamily) { NoDelay = true, SendTimeout = Timeout };
        attempt.Use(client);
        // A socket that was once connected asynchronously is slower for all later reads and writes.
        var connecting = AllowLateFailure(Task.Run(() => client.Connect(address, port)));
        if (Task.WaitAny([connecting], patience) < 0)
            throw new ConnectionFailedException(CantConnect(host, port));
        connecting.GetAwaiter().GetResult();
        ServerAddress = address;
    }

    /// <summary>After a timeout nobody waits for the task any more. Its failure would be logged as an error much later.</summary>
    private static T AllowLateFailure<T>(T task)
        where T : Task
    {
        _ = task.ContinueWith(failed => failed.Exception, TaskContinuationOptions.OnlyOnFaulted);
        return task;
    }

    private void CloseTcpClient()
    {
        Logger.Debug("Closing TcpClient");
        TcpClient?.Close();
    }

    private void Close(Connection connection)
    {
        connection.Close();
        CloseTcpClient();
    }

    private void MonitoringLoop(Connection connection)
    {
        Logger.Debug("MonitoringThread started");
        while (MonitoringUpdate(connection))
            connection.Pause(TickRateInterval);
        Logger.Debug("MonitoringThread stopped");
    }

    private bool MonitoringUpdate(Connection connection)
    {
        lock (_stateLock)
        {
            if (!connection.IsOpen)
                return false;
            if (FindFault(connection) is not { } cause)
                return true;
            ConnectionFail(connection, cause);
            return false;
        }
    }

    private static DisconnectCause? FindFault(Connection connection)
    {
        var socket = connection.IsSocketConnected;
        var threads = connection is { IsSending: true, IsReceiving: true, IsDeliveringEvents: true };
        var pong = connection.PingPong();
        if (!(socket && threads) && Logger.LogDebug)
            Logger.Debug(
                $"Client={socket}, SendThread={connection.IsSending}, ReceivedThread={connection.IsReceiving}, EventThread={connection.IsDeliveringEvents}"
            );
        if (!pong)
            Logger.Debug("PingPong failed");
        return !socket ? DisconnectCause.SocketClosed
            : !threads ? DisconnectCause.NetworkClosed
            : !pong ? DisconnectCause.ClientTimeout
            : null;
    }

    private void ConnectionFail(Connection connection, DisconnectCause cause)
    {
        Logger.Debug("Connection Fail");
        _connectionState = ConnectionState.ConnectionFailed;
        Close(connection);
        connection.JoinDataThreads();
        connection.JoinEventThread();
        // The last event can be the reason for which the server has closed the connection.
        if (ProcessEvents)
            connection.Events.Process();
        OnConnectionFailed(cause);
    }

    /// <summary>An attempt to connect that can be cancelled.</summary>
    private sealed class Attempt
    {
        private readonly Lock _lock = new();

        public TcpClient? Client { get; private set; }
        public bool IsAborted { get; private set; }

        public void Use(TcpClient client)
        {
            lock (_lock)
            {
                Client = client;
                if (IsAborted)
                    client.Close();
            }
        }

        public void Abort()
        {
            lock (_lock)
            {
                IsAborted = true;
                Client?.Close();
            }
        }
    }
}

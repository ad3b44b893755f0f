using System.Runtime.ExceptionServices;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Analytics;
using Korvanth.Zenk.Api.Exceptions;

namespace Korvanth.Zenk;

/// <summary>
/// The base of all backend clients. It connects, signs in, sends the ticket and loads the services, in this order, and keeps them up to
/// date until the connection ends. Derived classes decide how to sign in.
/// </summary>
public abstract class ZenkApi
{
    /// <summary>The pause between two runs of the periodic jobs.</summary>
    public const int JobIntervalMilliseconds = 200;

    private const int RequestTimeout = 120000;
    private const int PingTimeout = 30000;

    /// <summary>Used if the connection by name fails.</summary>
    public string Ip { get; set; }

    /// <summary>Used first.</summary>
    public string Dns { get; set; }

    public ClientService ClientService { get; }

    /// <summary>The game's id at the backend.</summary>
    public string GameId { get; }

    /// <summary>In the order in which services are bound and unloaded.</summary>
    protected List<Service> Services { get; } = [];

    private readonly HashSet<Action> _jobs = [];

    // The connection may be lost while services are still loading, so loading and unloading must exclude each other.
    private readonly Lock _servicesLock = new();
    private readonly ManualResetEventSlim _jobsStopped = new();
    private Thread? _jobThread;
    private volatile bool _handshakeSuccess,
        _isDestroyed;

    protected ZenkApi(string gameId)
    {
        ArgumentNullException.ThrowIfNull(gameId);
        GameId = gameId;
        var settings = ZenkSettings.Instance;
        var server = settings.GetServers(ZenkEnvironment.Production)[0];
        (Dns, Ip) = (server.Dns, server.Ip);
        ClientService = new ClientService(RpcExceptionProvider.TypesBeside<TicketExpiredRpcException>())
        {
            RequestTimeout = RequestTimeout,
            Timeout = PingTimeout,
        };
        ClientService.ConnectionFailed += OnConnectionFailedEvent;
        ClientService.SetKeys(settings.Key, settings.Iv);
    }

    /// <summary>Sends a metric, if a metrics server is configured.</summary>
    public static void LogMetrics(string category, string name) => ZenkAnalytics.Instance?.SendEventInc(category, name, 1);

    /// <summary>True from the end of a successful attempt to connect until its connection is lost.</summary>
    protected bool HasLoaded => _handshakeSuccess;

    public bool IsConnectedAndReady => _handshakeSuccess && ClientService.ConnectionState == ConnectionState.Connected;

    /// <summary>Runs blocking work on its own thread.</summary>
    public static Task Async(Action action) => CallThreads.OfThisApp.Run(action);

    /// <inheritdoc cref="Async(Action)"/>
    public static Task<T> Async<T>(Func<T> function) => CallThreads.OfThisApp.Run(function);

    /// <summary>
    /// Connects, signs in and loads everything. After a failure the completed steps remain, so that the next attempt continues from there.
    /// </summary>
    public void ConnectAndAuthorize()
    {
        try
        {
            Connect();
            Auth();
            Handshake();
            OnHandshakeSuccess();
        }
        catch (Exception e)
        {
            LogMetrics("zenk_connect", e.GetType().Name);
            throw;
        }
    }

    public void Connect() => new ZenkServerAddress(Ip, Dns).Connect(ClientService);

    /// <summary>Requests a ticket, unless there is one already.</summary>
    protected abstract void Auth();

    /// <summary>Identifies the client on the current connection.</summary>
    protected abstract void Handshake();

    /// <summary>Restores a lost connection with the existing ticket.</summary>
    public virtual void Reconnect()
    {
        Connect();
        Handshake();
        OnHandshakeSuccess();
    }

    public Task ReconnectAsync() => Async(() => Reconnect());

    public virtual void Disconnect()
    {
        ClientService.Disconnect();
        UnloadService();
        Logger.Debug("Logout successfully!");
    }

    public void OnHandshakeSuccess() => LoadServices();

    /// <summary>Adds a job that runs periodically while the client is ready. Only call it from the constructor of a service.</summary>
    public void AddJob(Action job) => _jobs.Add(job);

    public void AddEventListener(object listener) => ClientService.AddEventListener(listener);

    public void RemoveEventListener(object listener) => ClientService.RemoveEventListener(listener);

    /// <summary>Runs on the transport's thread while its lock is held, so it must not connect or disconnect.</summary>
    protected virtual void OnConnectionFailedEvent(DisconnectCause cause)
    {
        Logger.Debug("OnConnectionFailedEvent");
        Logger.Debug("Unloading services");
        UnloadService();
    }

    public void StopJobThread()
    {
        _jobsStopped.Set();
        _jobThread?.Join();
        _jobThread = null;
    }

    protected void DestroyServices()
    {
        _isDestroyed = true;
        StopJobThread();
        _jobs.Clear();
        foreach (var service in Services)
            service.Destroy();
        Services.Clear();
    }

    private void LoadServices()
    {
        lock (_servicesLock)
        {
            ClientService.ProcessEvents = false;
            try
            {
                // The jobs already run if the player signs in again on the same connection.
                if (_jobThread != null)
                    UnloadAll();
                LoadAll();
                Services.ForEach(service => service.PostLoad());
                Services.ForEach(service => service.BindEvents());
                StartJobThread();
                if (ClientService.ConnectionState != ConnectionState.Connected)
                    throw new ConnectionFailedException();
                _handshakeSuccess = true;
            }
            catch
            {
                UnloadAll();
                throw;
            }
            finally
            {
                ClientService.ProcessEvents = true;
            }
        }
    }

    private void LoadAll()
    {
        var loads = Services.Select(service => Async(() => Load(service))).ToArray();
        try
        {
            Task.WaitAll(loads);
        }
        catch (AggregateException e) when (e.InnerException != null)
        {
            ExceptionDispatchInfo.Throw(e.InnerException);
        }
    }

    private void Load(Service service)
    {
        try
        {
            service.Load();
        }
        // Services that still load while the game closes miss those that are already gone.
        catch (Exception e) when (e is not ConnectionFailedException && !_isDestroyed)
        {
            Logger.Error(e);
            throw;
        }
    }

    private void UnloadService()
    {
        lock (_servicesLock)
        {
            _handshakeSuccess = false;
            ClientService.ProcessEvents = false;
            try
            {
                UnloadAll();
            }
            finally
            {
                ClientService.ProcessEvents = true;
            }
        }
    }

    private void UnloadAll()
    {
        Services.ForEach(service => service.UnbindEvents());
        Services.ForEach(service => service.Unload());
        StopJobThread();
    }

    private void StartJobThread()
    {
        if (_jobThread != null)
            throw new InvalidOperationException("Job already running");
        _jobsStopped.Reset();
        _jobThread = new Thread(RunJobs) { IsBackground = true, Name = "Backend Jobs" };
        _jobThread.Start();
    }

    private void RunJobs()
    {
        while (!_jobsStopped.Wait(JobIntervalMilliseconds))
            foreach (var job in _jobs)
                Run(job);
    }

    private static void Run(Action job)
    {
        try
        {
            job();
        }
        catch (Exception e)
        {
            Logger.Exception(e);
        }
    }
}

/*
 * Runs a ranked search as a blocking loop on its own long-running task. MakeAsync starts Make,
 * which connects, sends the ticket, registers the listener, starts the search and polls for its
 * result. The listener hands the result to that loop through _done and _fail, while progress goes
 * to the caller's handler. These fields, the handler and the connection belong to the instance, so
 * a second search at the same time would disturb the first. Init must run before Instance is used.
 */
using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Matchmaking.Api;
using Korvanth.Zenk.Matchmaking.Api.Exceptions;
using Korvanth.Zenk.Matchmaking.Mapper;
using Korvanth.Zenk.Matchmaking.Protobuf;

namespace Korvanth.Zenk.Matchmaking;

/// <summary>
/// Searches for ranked matches, one at a time. Every search has its own connection, on which the player signs in with their ticket. It ends
/// with a match or an error.
/// </summary>
public sealed class ZenkMatchmakingApi
{
    private const int RequestTimeout = 120000;
    /// <summary>
    /// Milliseconds between two looks at the result, so a finished search is noticed up to about
    /// 100 ms late.
    /// </summary>
    private const int PollInterval = 100;

    private static readonly PerApp<ZenkMatchmakingApi?> _instance = new();

    public static ZenkMatchmakingApi Instance =>
        _instance.Value ?? throw new InvalidOperationException($"{nameof(ZenkMatchmakingApi)} is not initialized");

    /// <summary>Used if the connection by name fails.</summary>
    public string Ip { get; set; } = "";

    public string Dns { get; set; } = "";

    public ClientService ClientService { get; }

    /// <summary>The ticket of the last search. Set by the caller if there is no signed-in player.</summary>
    public string? Ticket { get; set; }

    private readonly HandshakeRemoteService _handshakeRemoteService;
    private readonly MatchmakingRemoteService _matchmakingRemoteService;
    private readonly MatchmakingEventListener _matchmakingRemoteListener;

    /// <summary>
    /// Set by the listener and read by WaitForResult. Both are null while the search is open.
    /// </summary>
    private volatile ZenkMatchmakingDone? _done;
    private volatile ZenkMatchmakingFail? _fail;
    private volatile MatchmakingProgressHandler? _handler;
    /// <summary>
    /// The context on which progress is reported. Null if the caller had none, as in a console
    /// program.
    /// </summary>
    private volatile SynchronizationContext? _synchronizationContext;

    private ZenkMatchmakingApi()
    {
        ClientService = new ClientService(RpcExceptionProvider.TypesBeside<TicketExpiredRpcException>())
        {
            RequestTimeout = RequestTimeout,
        };
        ClientService.ConnectionFailed += _ => OnConnectionFailedEvent();
        _handshakeRemoteService = new HandshakeRemoteService(ClientService);
        _matchmakingRemoteService = new MatchmakingRemoteService(ClientService);
        _matchmakingRemoteListener = new MatchmakingEventListener(this);
    }

    public static void Init()
    {
        // A second Init would drop the first instance without closing its connection, so Destroy
        // must come first.
        if (_instance.Value != null)
            throw new InvalidOperationException($"{nameof(ZenkMatchmakingApi)} already initialized");
        _instance.Value = new ZenkMatchmakingApi();
    }

    public static void Destroy()
    {
        // Does nothing without an instance. A search that is still waiting throws
        // ConnectionFailedException once its loop sees the closed connection.
        _instance.Value?.Disconnect();
        _instance.Value = null;
    }

    /// <summary>Searches until a match is found and accepted. Progress is reported on the caller's thread.</summary>
    /// <param name="profile">The queue: region and kind of match.</param>
    /// <param name="filters">The levels that the party has selected.</param>
    /// <param name="groupId">The id of the party. Empty for a single player.</param>
    public Task<ZenkMatchmakingDone> MakeAsync(
        string profile,
        IEnumerable<string> filters,
        string groupId,
        int groupSize,
        MatchmakingProgressHandler? handler,
        CancellationToken ct
    )
    {
        // Must be read here, on the caller's thread, because the new task runs without this
        // context. The task is given no token of its own: cancelling works inside Make, and
        // awaiting the task then throws OperationCanceledException.
        _synchronizationContext = SynchronizationContext.Current;
        // This is no call that ends soon, so it does not count as one.
        return Task.Factory.StartNew(
            () => Make(profile, filters, groupId, groupSize, handler, ct),
            CancellationToken.None,
            TaskCreationOptions.LongRunning,
            TaskScheduler.Default
        );
    }

    /// <summary>Accepts the match that was found.</summary>
    public Task ConfirmAsync(CancellationToken ct)
    {
        // Progress after this call goes to the context of whoever confirms, which may differ from
        // the one that started the search.
        _synchronizationContext = SynchronizationContext.Current;
        return ZenkApi.Async(() => Confirm(ct));
    }

    public void Confirm(CancellationToken ct) => _matchmakingRemoteService.Confirm(ct);

    public void Disconnect() => ClientService.Disconnect();

    private ZenkMatchmakingDone Make(
        string profile,
        IEnumerable<string> filters,
        string groupId,
        int groupSize,
        MatchmakingProgressHandler? handler,
        CancellationToken ct
    )
    {
        // Clears late results of the last search.
        (_done, _fail) = (null, null);
        _handler = handler;
        try
        {
            // The order matters: the ticket needs an open connection, and the listener is added
            // before Start so that no early event is missed.
            Connect();
            Handshake();
            ClientService.AddEventListener(_matchmakingRemoteListener);
            Start(profile, filters, groupId, groupSize, ct);
            return WaitForResult(ct);
        }
        catch
        {
            // Removed first, so that late events of the abandoned search no longer reach this
            // object. The service is told to cancel only while there is still a connection to tell
            // it on.
            ClientService.RemoveEventListener(_matchmakingRemoteListener);
            if (ClientService.ConnectionState == ConnectionState.Connected)
                Cancel();
            throw;
        }
        finally
        {
            (_done, _fail) = (null, null);
            _handler = null;
            // Also runs after success, so the next search begins with a fresh connection and
            // handshake.
            ClientService.Disconnect();
        }
    }

    private void Connect() => new ZenkServerAddress(Ip, Dns).Connect(ClientService);

    private void Handshake()
    {
        // With a player API, its current ticket replaces a Ticket set earlier, and a player who is
        // not signed in is an error. Without one, the Ticket set by the caller is used.
        if (ZenkPlayerApi.IsInitialized)
            Ticket = ZenkPlayerApi.Instance is { IsAuthenticated: true } player
                ? player.Ticket
                : throw new ZenkException("ZenkPlayer is not authenticated");
        if (string.IsNullOrEmpty(Ticket))
            throw new ZenkException($"{nameof(ZenkPlayerApi)} is not initialized");
        _handshakeRemoteService.Handshake(new HandshakeMessage { Ticket = Ticket }, default);
    }

    private void Start(string profile, IEnumerable<string> filters, string groupId, int groupSize, CancellationToken ct)
    {
        ArgumentNullException.ThrowIfNull(profile);
        var request = new MatchmakingRequest
        {
            Profile = profile,
            Filter = new Filter { Conditions = { filters } },
            GroupId = groupId,
            GroupSize = groupSize,
        };
        _matchmakingRemoteService.Start(request, ct);
    }

    private ZenkMatchmakingDone WaitForResult(CancellationToken ct)
    {
        while (true)
        {
            // A failure wins if both results are present.
            if (_fail is { } fail)
                throw new ZenkMatchmakingFailException(fail);
            if (_done is { } done)
                return done;
            // Checked after the results, so a match that arrived just before the connection closed
            // is still returned.
            if (ClientService.ConnectionState != ConnectionState.Connected)
                throw new ConnectionFailedException();
            // Waiting on the token's handle instead of sleeping wakes the loop at once on
            // cancellation; the next line then throws.
            ct.WaitHandle.WaitOne(PollInterval);
            ct.ThrowIfCancellationRequested();
        }
    }

    private void Cancel()
    {
        try
        {
            // Uses no token of the search, since that one may be the very reason for cancelling.
            // An error is only logged, because it would otherwise replace the exception that Make
            // is about to rethrow.
            _matchmakingRemoteService.Cancel(default);
        }
        catch (Exception e)
        {
            Logger.Debug(e);
        }
    }

    private void HandleProgress(ZenkMatchmakingProgressEvent progressEvent)
    {
        // The handler is read when the posted callback runs, not when it is posted. Progress that
        // is still queued when Make ends therefore finds null and is dropped. Without a context
        // the handler runs on the thread that delivered the event.
        if (_synchronizationContext is { } caller)
            caller.Post(_ => _handler?.Invoke(progressEvent), null);
        else
            _handler?.Invoke(progressEvent);
    }

    private void OnConnectionFailedEvent()
    {
        Logger.Debug("OnConnectionFailedEvent");
        ClientService.RemoveEventListener(_matchmakingRemoteListener);
    }

    private sealed class MatchmakingEventListener(ZenkMatchmakingApi api) : IMatchmakingRemoteListener
    {
        public void OnPlayersConfirmed(OnPlayersConfirmedEvent e) =>
            api.HandleProgress(
                new(ZenkMatchmakingState.Confirmation, Map(e.MatchGroup), PlayerMapper.Instance.ToOriginalList(e.NewConfirmedPlayers))
            );

        /// <summary>
        /// The list of new confirmations is empty here; only OnPlayersConfirmed fills it.
        /// </summary>
        public void OnMatchmakingProgress(OnMatchmakingProgressEvent e) =>
            api.HandleProgress(new(StateOf(e.TaskId), Map(e.MatchGroup), []));

        public void OnMatchmakingDone(OnMatchmakingDoneEvent e)
        {
            // A result without a match group is turned into a failure, since the room's tables
            // cannot be built from it. The loop ends in both cases.
            if (e.MatchGroup != null)
                api._done = new ZenkMatchmakingDone(e.Id, e.MatchGroup);
            else
                api._fail = new ZenkMatchmakingFail(
                    ZenkMatchmakingFailCause.Unknown,
                    "The match came without its players",
                    new ZenkGroup([])
                );
        }

        // A failed search always ends, also if the service does not name the player.
        public void OnMatchmakingFail(OnMatchmakingFailEvent e) =>
            api._fail = new ZenkMatchmakingFail(
                FailCauseMapper.ToOriginalSafe(e.Cause),
                e.Message,
                GroupMapper.Instance.ToOriginal(e.Group ?? new Group())
            );

        private static ZenkMatchGroup? Map(MatchGroup? group) => group == null ? null : MatchGroupMapper.Instance.ToOriginal(group);

        /// <summary>
        /// A stage that is not listed gives None instead of an exception, so its progress event
        /// still reaches the handler.
        /// </summary>
        private static ZenkMatchmakingState StateOf(int taskId) =>
            taskId switch
            {
                MatchmakingStages.Gathering => ZenkMatchmakingState.GroupWait,
                MatchmakingStages.Queue => ZenkMatchmakingState.Matchmaking,
                MatchmakingStages.Confirmation => ZenkMatchmakingState.Confirmation,
                MatchmakingStages.NotConfirmed => ZenkMatchmakingState.NotConfirmed,
                _ => ZenkMatchmakingState.None,
            };
    }
}

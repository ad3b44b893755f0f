using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Analytics;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Matches;
using Korvanth.Zenk.Offers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.RateGame;
using Korvanth.Zenk.Settings;
using Korvanth.Zenk.Stats;
using Korvanth.Zenk.Storage;

namespace Korvanth.Zenk;

/// <summary>
/// The backend client of the signed-in player. It keeps the ticket until the player signs out, so that a lost connection can be restored
/// without a new sign-in.
/// </summary>
public sealed class ZenkPlayerApi : ZenkApi
{
    private static readonly PerApp<ZenkPlayerApi?> _instance = new();
    private static readonly PerApp<string> _tempPath = new(Path.GetTempPath);

    public static ZenkPlayerApi Instance => _instance.Value ?? throw new ZenkException($"{nameof(ZenkPlayerApi)} is not initialized");

    public static bool IsInitialized => _instance.Value != null;

    /// <summary>The folder for cached files.</summary>
    public static string TempPath
    {
        get => _tempPath.Value;
        set => _tempPath.Value = value;
    }

    /// <summary>Raised when a signed-in player's connection has broken. <see cref="ZenkApi.ReconnectAsync"/> restores it.</summary>
    public ZenkEvent<DisconnectCause> ConnectionFailedEvent { get; } = new();

    /// <summary>The ticket of this sign-in. It gives full access to the account, so it must never be logged.</summary>
    public string? Ticket { get; private set; }

    public bool IsAuthenticated => !string.IsNullOrEmpty(Ticket);

    private readonly ProviderSignIn _providerSignIn;
    private readonly HandshakeRemoteService _handshake;
    private readonly ZenkRemoteService _zenk;

    // The main thread, on which all listeners run.
    private SynchronizationContext? _synchronizationContext = SynchronizationContext.Current;
    private ICredential? _credential;
    private readonly Lock _topicsLock = new();
    private Task _lastTopicCall = Task.CompletedTask;
    private DeviceInfo? _deviceInfo;

    private ZenkPlayerApi(string gameId, string? gameVersion, Platform platform, string localeIsoCode, Store store)
        : base(gameId)
    {
        ArgumentNullException.ThrowIfNull(localeIsoCode);
        _providerSignIn = new ProviderSignIn(ClientService, gameId, gameVersion ?? "", platform, localeIsoCode, store);
        _handshake = new HandshakeRemoteService(ClientService);
        _zenk = new ZenkRemoteService(ClientService);
    }

    /// <summary>Creates the client and its services. Call it once, on the main thread.</summary>
    public static void Init(string gameId, string? gameVersion, Platform platform, Store store, string localeIsoCode)
    {
        if (IsInitialized)
            throw new ZenkException($"{nameof(ZenkPlayerApi)} already initialized");
        // Must be set first, because the constructors of services use it.
        var api = _instance.Value = new ZenkPlayerApi(gameId, gameVersion, platform, localeIsoCode, store);
        api.Services.AddRange([
            new ZenkAvatarService(TempPath),
            new ZenkPlayerService(),
            new ZenkPlayerStatsService(),
            new ZenkFriendsService(),
            new ZenkLobbyService(),
            new ZenkChatService(),
            new ZenkGlobalChatService(),
            new ZenkInventoryService(),
            new ZenkStorageService(),
            new ZenkSettingsService(),
            new ZenkAnalytics(),
            new ZenkMarketplaceService(),
            new ZenkClanService(),
            new ZenkClanMessagesService(),
            new ZenkGameEventService(),
            new ZenkRateGameService(),
            new ZenkSpecialOffersService(),
            new ZenkClanStatsService(),
            new ZenkMatchService(),
        ]);
    }

    public static void Destroy()
    {
        if (_instance.Value is not { } api)
            return;
        api.ClientService.End();
        api.DestroyServices();
        _instance.Value = null;
    }

    /// <summary>Local time in milliseconds since the year 1. Times in messages count from 1970 in UTC.</summary>
    public static long GetTimeInMilliseconds() => AppScope.Current.Clock.GetLocalNow().Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>
    /// Signs in and loads everything. An existing ticket is used again, whatever the credential. Call it on the main thread.
    /// </summary>
    public Task SignInAsync(ICredential credential, DeviceInfo? deviceInfo)
    {
        ArgumentNullException.ThrowIfNull(credential);
        _synchronizationContext = SynchronizationContext.Current;
        return Async(() => SignIn(credential, deviceInfo));
    }

    /// <inheritdoc cref="SignInAsync"/>
    public void SignIn(ICredential credential, DeviceInfo? deviceInfo)
    {
        (_credential, _deviceInfo) = (credential, deviceInfo);
        ConnectAndAuthorize();
    }

    public Task LogoutAsync() => Async(() => Disconnect());

    public override void Disconnect()
    {
        Ticket = null;
        base.Disconnect();
    }

    /// <summary>Runs the action later on the main thread, or at once if there is none, as in tools.</summary>
    public void ExecuteInMainThread(Action action)
    {
        ArgumentNullException.ThrowIfNull(action);
        if (_synchronizationContext is { } main)
            main.Post(_ => action(), null);
        else
            action();
    }

    /// <summary>Subscribes to the events of a topic until the connection ends.</summary>
    public Task Subscribe(string topic) => InOrder(() => _zenk.Subscribe(topic, default));

    public Task Unsubscribe(string topic) => InOrder(() => _zenk.Unsubscribe(topic, default));

    // A screen may leave a topic and return at once, so the calls must arrive in their order.
    private Task InOrder(Action call)
    {
        lock (_topicsLock)
            return _lastTopicCall = _lastTopicCall.ContinueWith(
                _ => call(),
                CancellationToken.None,
                TaskContinuationOptions.HideScheduler,
                CallThreads.OfThisApp
            );
    }

    protected override void Auth()
    {
        if (!IsAuthenticated)
            Ticket = _providerSignIn.ObtainTicket(_credential, _deviceInfo);
    }

    protected override void Handshake()
    {
        if (!IsAuthenticated)
            throw new ZenkException("Ticket is null");
        _handshake.Handshake(new Handshake { Ticket = Ticket }, default);
    }

    protected override void OnConnectionFailedEvent(DisconnectCause cause)
    {
        if (!IsAuthenticated)
            return;
        var wasReady = HasLoaded;
        base.OnConnectionFailedEvent(cause);
        // If the connection fails during an attempt to connect, that attempt already reports it.
        if (!wasReady)
            return;
        ConnectionFailedEvent.Invoke(cause);
        LogMetrics("zenk_disconnected", cause.ToString());
    }
}

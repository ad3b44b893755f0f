/*
 * Plays one player against a running backend, through the same client library and service
 * interfaces that Remote implements. Connect opens the line and registers the listeners, SignIn
 * obtains a ticket and shakes hands, and Load makes the calls that follow a sign-in. Events arrive
 * through the listeners into one locked list, from which the Hears methods take them. Leaving
 * replaces the connection and empties that list, while the ticket stays for reconnecting.
 */
using System.Runtime.CompilerServices;
using System.Text.Json;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>A player's client without the game. It makes the same calls as the game and records the events.</summary>
internal sealed class Resident(IBackendPlace town, string name, AccountKey? key = null) : IDisposable
{
    /// <summary>In milliseconds. A busy machine must not end the connections of a test.</summary>
    public const int LongestAnswer = 20 * 60 * 1000;

    private readonly Encryption _cipher = new(town.Settings.Key, town.Settings.Iv);
    /// <summary>
    /// Listeners add to this list while tests search it, so each access holds its lock. The order
    /// is the order of arrival.
    /// </summary>
    private readonly List<(string Event, object?[] Values)> _heard = [];
    /// <summary>
    /// Leave puts a new client here. A service proxy obtained earlier keeps the old connection, so
    /// fetch it again after reconnecting.
    /// </summary>
    private ClientService _connection = new();

    public string Ticket { get; private set; } = "";
    /// <summary>
    /// Empty until Load has run; SignIn alone does not set it.
    /// </summary>
    public string Id { get; private set; } = "";
    public ClientService Connection => _connection;

    public IPlayerRemoteService Player => Call<IPlayerRemoteService>();
    public IFriendsRemoteService Friends => Call<IFriendsRemoteService>();
    public IMatchmakingRemoteService Lobby => Call<IMatchmakingRemoteService>();
    public IClanRemoteService Clan => Call<IClanRemoteService>();
    public IInventoryRemoteService Inventory => Call<IInventoryRemoteService>();
    public IMarketplaceRemoteService Market => Call<IMarketplaceRemoteService>();

    /// <summary>
    /// Each read asks the backend for the whole inventory, so the value is current and costs a
    /// call.
    /// </summary>
    public float Coins => GetMoney(101);
    public float Gold => GetMoney(102);

    /// <summary>
    /// Returns the first item of that definition and throws if the player has none.
    /// </summary>
    public PlayerInventoryItem Find(int definition) =>
        Inventory.GetPlayerInventory(default).InventoryItems.First(item => item.ItemDefinitionId == definition);

    public T Call<T>() => Remote.Service<T>(_connection, _cipher);

    public void SignIn()
    {
        // Allows a test to call Connect itself and sign in later on the same connection.
        if (_connection.ConnectionState != ConnectionState.Connected)
            Connect();
        // The handshake sends this ticket, so it must be fetched first. Only the handshake is
        // repeated in ComeBack, with the ticket kept here.
        Ticket = GetTicket();
        Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = Ticket }, default);
    }

    /// <summary>Signs in with a new ticket, as after a long time.</summary>
    public void SignInAgain()
    {
        // Also drops events not yet taken, so later Hears calls only see those of the new
        // connection.
        Leave();
        SignIn();
        Load();
    }

    /// <summary>Connects again with the current ticket.</summary>
    public void Reconnect()
    {
        ComeBack();
        Load();
    }

    /// <summary>Like Reconnect, but does not load anything.</summary>
    public void ComeBack()
    {
        Leave();
        Connect();
        Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = Ticket }, default);
    }

    /// <summary>Opens a second connection while the first one is still open.</summary>
    public Resident Return()
    {
        // The twin has its own connection and event list and shares only the identity and ticket.
        // Its Id stays empty because Load is not called, and the caller must dispose it.
        var twin = new Resident(town, name, key) { Ticket = Ticket };
        twin.Connect();
        twin.Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = Ticket }, default);
        return twin;
    }

    /// <summary>Loads everything that the game loads after a sign-in. Events are only sent after this.</summary>
    public void Load()
    {
        Id = Player.GetCurrentPlayer(default).Id;
        Call<IPlayerStatsRemoteService>().GetStats(default);
        Friends.GetPlayerFriendsIds([RelationshipStatus.RequestInitiator], default);
        Friends.GetPlayerFriends([RelationshipStatus.Friend], 0, int.MaxValue, default);
        Lobby.GetInvitesToLobby(default);
        Call<IChatRemoteService>().GetUnreadChatUsersCount(default);
        Call<IChatRemoteService>().GetChatUsers(default);
        Inventory.GetInventoryItemDefinitions(default);
        Inventory.GetPlayerInventory(default);
        Inventory.GetInventoryItemPropertyDefinitions(default);
        Call<IStorageRemoteService>().ReadAllFiles(default);
        Call<IGameSettingsRemoteService>().GetGameSettingsEncrypted(default);
        Market.GetMarketplaceSettings(default);
        Market.GetPlayerProcessingRequests(default);
        Market.GetPlayerOpenRequests(default);
        Clan.GetClanSettings(default);
        Clan.GetRoles(default);
        // A player without a clan gets null here, and then the members are not requested.
        if (Clan.GetClan(default) != null)
            Clan.GetClanMembers(default);
        Call<IClanMessagesRemoteService>().GetUnreadChatMessagesCount(default);
        Call<IClanMessagesRemoteService>().GetUnreadLogMessagesCount(default);
        foreach (var game in Call<IGameEventRemoteService>().GetPlayerCurrentGameEvents(default).GameEvents)
            Call<IGameEventRemoteService>()
                .GetCurrentChallenges(new GetCurrentChallengesRequest { GameEventId = game.Id, Completed = true }, default);
        Call<IRateGameRemoteService>().GetLastRateGame(new GetLastRateGameRequest(), default);
        Call<ISpecialOffersRemoteService>().GetSpecialOffers(new GetSpecialOffersRequest(), default);
        Call<IClanStatsRemoteService>().GetCurrentClanStats(new GetCurrentClanStatsRequest(), default);
        Call<IMatchesRemoteService>().GetCurrentPlayerLastMatch(new GetCurrentPlayerLastMatchRequest(), default);
    }

    /// <summary>Waits for an event and removes it from the recorded ones.</summary>
    public T Hears<T>(string name) => (T)Hears(name)[0]!;

    /// <summary>Waits for any event and returns its name.</summary>
    public string HearsAnything() => Take(_ => true).Event;

    /// <summary>
    /// Takes the oldest event of that name and leaves the others. After A, B, A, hearing A leaves
    /// B, A.
    /// </summary>
    public object?[] Hears(string name) => Take(happened => happened == name).Values;

    private (string Event, object?[] Values) Take(Func<string, bool> isWanted)
    {
        // Holds the index found by the last poll; -1 means that nothing matched yet.
        var at = -1;
        Patience.Until(
            () =>
            {
                lock (_heard)
                    at = _heard.FindIndex(heard => isWanted(heard.Event));
                return at >= 0;
            },
            () => { },
            () =>
            {
                // Builds the failure text from the events that did arrive, which helps to tell a
                // wrong name from a missing event.
                lock (_heard)
                    return $"Only {string.Join(", ", _heard.Select(heard => heard.Event))} came.";
            }
        );
        // The index is still right although the lock was released in between, because listeners
        // only append at the end. This relies on one thread at a time taking events or leaving.
        lock (_heard)
        {
            var found = _heard[at];
            _heard.RemoveAt(at);
            return found;
        }
    }

    /// <summary>Checks that no event of this kind has arrived. Every event from before the last answer is included.</summary>
    public void HasNotHeard(string name)
    {
        // This call is only for its answer: events sent before it have then reached the
        // connection. The short pause gives the listeners time to record them.
        Player.GetCurrentPlayer(default);
        Thread.Sleep(60);
        lock (_heard)
            Assert.DoesNotContain(_heard, heard => heard.Event == name);
    }

    public void Dispose() => _connection.Disconnect();

    public void Connect()
    {
        // The timeouts are set before connecting, so that they cover the connection attempt too.
        // All three are 20 minutes.
        _connection.RequestTimeout = _connection.ConnectionTimeout = _connection.Timeout = LongestAnswer;
        _connection.Connect("127.0.0.1", town.Port);
        // Listeners belong to the connection object, so each new one needs the full set. An event
        // interface missing from this list would never reach Hears.
        Hear<IInternalRemoteEventListener>();
        Hear<IFriendsRemoteEventListener>();
        Hear<IMatchmakingRemoteEventListener>();
        Hear<IMessagesRemoteEventListener>();
        Hear<IGlobalChatRemoteEventListener>();
        Hear<IAdsRemoteEventListener>();
        Hear<IMarketplaceRemoteEventListener>();
        Hear<IClansRemoteEventListener>();
        Hear<IClanMessagesRemoteEventListener>();
        Hear<IClanStatsRemoteEventListener>();
        Hear<IGameEventRemoteEventListener>();
        Hear<IPlayerStatsRemoteEventListener>();
        Hear<IMatchesRemoteEventListener>();
    }

    /// <summary>Returns the error code with which the backend refuses a call, or 0 if the call succeeds.</summary>
    public static int Refusal(Action call)
    {
        // Only a refusal by the backend becomes a code. Other exceptions, such as a lost
        // connection, pass through and fail the test.
        try
        {
            call();
            return 0;
        }
        catch (RpcException refusal)
        {
            return refusal.Code;
        }
    }

    /// <summary>The receipt of the store for a purchase. The buyer signs it with their key.</summary>
    public static string Receipt(string product, string token, string player) =>
        JsonSerializer.Serialize(
            new
            {
                productId = product,
                purchaseToken = token,
                purchaseTime = 1L,
                playerId = player,
            }
        );

    private string GetTicket()
    {
        // Without a key, the name itself is the token for the test sign-in. With a key, the player
        // signs in through the Google service with a code made from that key.
        if (key == null)
            return Call<ITestAuthRemoteService>()
                .EncryptedAuth(
                    new()
                    {
                        AuthTest = new()
                        {
                            Token = name,
                            GameVersion = "1.0",
                            Locale = "en",
                        },
                    },
                    default
                )
                .Ticket;
        // The code is made for this backend's public key and with the town's time, so it follows a
        // clock that a test has moved.
        using var server = AccountKey.Load(Path.Combine(town.Folder, "backend.pem"));
        var code = key.CreateAuthCode(server.PublicKey, town.Clock.GetUtcNow());
        return Call<IGoogleAuthRemoteService>()
            .EncryptedAuth(
                new()
                {
                    AuthGoogle = new() { AuthCode = code, GameVersion = "1.0" },
                },
                default
            )
            .Ticket;
    }

    private void Leave()
    {
        // The old client is disconnected before the list is cleared, so its events do not mix with
        // those of the next connection.
        _connection.Disconnect();
        _connection = new ClientService();
        lock (_heard)
            _heard.Clear();
    }

    /// <summary>
    /// Single throws unless the inventory lists the currency exactly once, so a missing balance is
    /// not read as zero.
    /// </summary>
    private float GetMoney(int currency) =>
        Inventory.GetPlayerInventory(default).Currencies.Single(money => money.CurrencyId == currency).Value;

    /// <summary>
    /// The proxy passes on each event's name and values, and the closure stores them under the same
    /// lock that Take uses.
    /// </summary>
    private void Hear<T>() =>
        _connection.AddEventListener(
            Remote.Listener<T>(
                (happened, values) =>
                {
                    lock (_heard)
                        _heard.Add((happened, values));
                }
            )!
        );
}

/// <summary>Hides messages of the transport, because tests cut connections on purpose.</summary>
internal sealed class Silence : ILogStream
{
    /// <summary>
    /// The runtime runs this when the test assembly's module is initialized, so no test has to set
    /// the logger itself.
    /// </summary>
    [ModuleInitializer]
    internal static void Fall() => Logger.Stream = new Silence();

    public void Debug(object message) { }

    public void Error(object message) { }

    public void Exception(Exception exception) { }
}

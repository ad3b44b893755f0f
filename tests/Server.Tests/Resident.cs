using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Korvanth.Zenk.Accounts;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>A player's client without the game: it makes the game's calls and remembers what it hears.</summary>
internal sealed class Resident(IBackendPlace town, string name, AccountKey? key = null) : IDisposable
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(5);

    private readonly Encryption _cipher = new(town.Settings.Key, town.Settings.Iv);
    private readonly List<(string Event, object?[] Values)> _heard = [];
    private ClientService _connection = new();

    public string Ticket { get; private set; } = "";
    public string Id { get; private set; } = "";
    public ClientService Connection => _connection;

    public IPlayerRemoteService Player => Call<IPlayerRemoteService>();
    public IFriendsRemoteService Friends => Call<IFriendsRemoteService>();
    public IMatchmakingRemoteService Lobby => Call<IMatchmakingRemoteService>();
    public IClanRemoteService Clan => Call<IClanRemoteService>();
    public IInventoryRemoteService Inventory => Call<IInventoryRemoteService>();
    public IMarketplaceRemoteService Market => Call<IMarketplaceRemoteService>();

    public float Coins => GetMoney(101);
    public float Gold => GetMoney(102);

    public PlayerInventoryItem Find(int definition) =>
        Inventory.GetPlayerInventory(default).InventoryItems.First(item => item.ItemDefinitionId == definition);

    public T Call<T>() => Remote.Service<T>(_connection, _cipher);

    public void SignIn()
    {
        if (_connection.ConnectionState != ConnectionState.Connected)
            Connect();
        Ticket = GetTicket();
        Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = Ticket }, default);
    }

    /// <summary>Comes back with a new ticket, as after a long time.</summary>
    public void SignInAgain()
    {
        Leave();
        SignIn();
        Load();
    }

    /// <summary>Comes back with the ticket that he has.</summary>
    public void Reconnect()
    {
        ComeBack();
        Load();
    }

    /// <summary>The same, but he asks for nothing yet.</summary>
    public void ComeBack()
    {
        Leave();
        Connect();
        Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = Ticket }, default);
    }

    /// <summary>The same game on a new line, while the old one still hangs.</summary>
    public Resident Return()
    {
        var twin = new Resident(town, name, key) { Ticket = Ticket };
        twin.Connect();
        twin.Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = Ticket }, default);
        return twin;
    }

    /// <summary>All that the game asks for when it has signed in. Events of each kind come from then on.</summary>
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

    /// <summary>Waits for an event and takes it out of what he has heard.</summary>
    public T Hears<T>(string name) => (T)Hears(name)[0]!;

    public string HearsAnything()
    {
        SpinWait.SpinUntil(() => _heard.Count > 0, _patience);
        return _heard[0].Event;
    }

    public object?[] Hears(string name)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            lock (_heard)
            {
                var at = _heard.FindIndex(heard => heard.Event == name);
                if (at >= 0)
                {
                    var values = _heard[at].Values;
                    _heard.RemoveAt(at);
                    return values;
                }
                if (watch.Elapsed > _patience)
                    throw new TimeoutException($"{name} did not come, only {string.Join(", ", _heard.Select(heard => heard.Event))}");
            }
            Thread.Sleep(5);
        }
    }

    /// <summary>Has heard nothing of this kind; everything before the caller's last answer has arrived.</summary>
    public void HasNotHeard(string name)
    {
        Player.GetCurrentPlayer(default);
        Thread.Sleep(60);
        lock (_heard)
            Assert.DoesNotContain(_heard, heard => heard.Event == name);
    }

    public void Dispose() => _connection.Disconnect();

    public void Connect()
    {
        _connection.RequestTimeout = 20000;
        _connection.Connect("127.0.0.1", town.Port);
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

    /// <summary>The number under which the backend refuses a call; 0 when it does not.</summary>
    public static int Refusal(Action call)
    {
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

    /// <summary>What the store gives for a purchase. Its buyer signs it with his key.</summary>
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
        var code = key.CreateAuthCode(town.Settings.Key, town.Settings.Iv, town.Clock.GetUtcNow());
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
        _connection.Disconnect();
        _connection = new ClientService();
        lock (_heard)
            _heard.Clear();
    }

    private float GetMoney(int currency) =>
        Inventory.GetPlayerInventory(default).Currencies.Single(money => money.CurrencyId == currency).Value;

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

/// <summary>Tests cut connections on purpose; what the transport has to say about it would bury everything else.</summary>
internal sealed class Silence : ILogStream
{
    [ModuleInitializer]
    internal static void Fall() => Logger.Stream = new Silence();

    public void Debug(object message) { }

    public void Error(object message) { }

    public void Exception(Exception exception) { }
}

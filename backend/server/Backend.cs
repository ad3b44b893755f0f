using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Server.Accounts;
using Korvanth.Zenk.Server.Clans;
using Korvanth.Zenk.Server.Events;
using Korvanth.Zenk.Server.Friends;
using Korvanth.Zenk.Server.Inventory;
using Korvanth.Zenk.Server.Lobbies;
using Korvanth.Zenk.Server.Market;
using Korvanth.Zenk.Server.Matchmaking;
using Korvanth.Zenk.Server.Players;
using Korvanth.Zenk.Server.RoomServer;
using Korvanth.Zenk.Server.Shop;
using Korvanth.Zenk.Server.Stats;
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server;

/// <summary>All services of a running backend. Only used on the world's thread.</summary>
internal sealed class Backend
{
    private string? _actor;

    public Backend(BackendOptions options, BackendSettings settings, Database db)
    {
        (Options, Settings, Db) = (options, settings, db);
        Identity = AccountKey.Load(Path.Combine(options.DataFolder, "backend.pem"));
        World = new WorldThread(options.Clock, failure => Log(LogLevel.Error, "A timer failed", failure));
        ChatPace = new Pace(World, 5, TimeSpan.FromSeconds(5));
        PopupPace = new Pace(World, 1, TimeSpan.FromSeconds(10));
        EndedRequests = new Pace(World, 1, TimeSpan.FromSeconds(5));
        PicturePace = new Pace(World, 10, TimeSpan.FromHours(1));
        JoiningPace = new Pace(World, 10, TimeSpan.FromHours(1));
        NewsPace = new Pace(World, 20, TimeSpan.FromSeconds(4));
        AccountPace = new Pace(World, options.MaxConnectionsPerAddress, TimeSpan.FromHours(1));
        GiftPace = new Pace(World, 10, TimeSpan.FromDays(1));
        StatNames = new StatNames();
        Bans = new Bans(this);
        Accounts = new AccountService(this);
        Players = new PlayerService(this);
        Presence = new Presence(this);
        PlayedTime = new PlayedTime(this);
        Avatars = new AvatarService(this);
        Friends = new FriendsService(this);
        Lobbies = new LobbyService(this);
        Clans = new ClanService(this);
        ClanRequests = new ClanRequests(this);
        ClanMessages = new ClanMessagesService(this);
        Belongings = new Belongings(this);
        Recipes = new ExchangeRecipes(this);
        Coupons = new Coupons(this);
        Offers = new OffersService(this);
        Purchases = new PurchaseService(this);
        OrderBook = new OrderBook(this);
        Readers = new Readers(this);
        Seasons = new Seasons(this);
        Stats = new StatsService(this);
        ClanStats = new ClanStatsService(this);
        Experience = new Experience(this);
        Matches = new MatchesService(this);
        GameEvents = new GameEventService(this);
        Pass = new BattlePass(this);
        Challenges = new Challenges(this);
        Matchmaking = new MatchmakingService(this);
        RoomServer = new RoomServerService(this);
        People = new PracticePeople(this);
    }

    public BackendOptions Options { get; }
    public BackendSettings Settings { get; }

    /// <summary>Other servers can have the same settings, because all players know the keys in them. Nobody else has this key.</summary>
    public AccountKey Identity { get; }
    public WorldThread World { get; }
    public Database Db { get; }
    public Sessions Sessions { get; } = new();
    public Pushes Pushes { get; } = new();
    public Catalogue Catalogue { get; } = new();
    public StatNames StatNames { get; }

    public int GoldPerDay => Options.GoldPerDay ?? Settings.GoldPerDay;
    public bool SellsPacks => Settings.Purchases == "free";

    /// <summary>When this backend was started for the first time. Seasons and events are counted from there.</summary>
    public long FirstStart { get; private set; }

    /// <summary>The connection of the current call.</summary>
    public Connection Caller { get; set; } = null!;

    /// <summary>The player who acts: the caller or a bot.</summary>
    public string Me => _actor ?? Caller.PlayerId;

    /// <summary>The caller has changed something that other players are notified of. Too many of these delay the next call.</summary>
    public void SlowDown() => Caller.Rest = NewsPace.Delay(Caller.PlayerId);

    /// <summary>
    /// Returns false if the limit for the caller's address is exceeded. Accounts cost nothing, so some limits count by address. This
    /// computer has none.
    /// </summary>
    public bool TryCountAddress(Pace pace, string what) => Caller.IsLocal || pace.TryCount($"{what} {Caller.RemoteAddress}");

    public Bans Bans { get; }
    public AccountService Accounts { get; }
    public PlayerService Players { get; }
    public Presence Presence { get; }
    public PlayedTime PlayedTime { get; }
    public AvatarService Avatars { get; }
    public FriendsService Friends { get; }

    /// <summary>The limit for chat messages.</summary>
    public Pace ChatPace { get; }

    /// <summary>The limit for invitations and requests, because they open a window on the other player's screen.</summary>
    public Pace PopupPace { get; }

    /// <summary>
    /// Requests that have just been withdrawn or declined. The other side may still see them, so what it sends now is a late answer, and no
    /// request of its own.
    /// </summary>
    public Pace EndedRequests { get; }
    public Pace PicturePace { get; }

    /// <summary>The limit for joining clans without being asked.</summary>
    public Pace JoiningPace { get; }

    /// <summary>The limit for all changes that other players are notified of. Players who exceed it are not refused, but slowed down.</summary>
    public Pace NewsPace { get; }

    /// <summary>The limit for new accounts from one address.</summary>
    public Pace AccountPace { get; }

    /// <summary>The limit for what an address gets for free: the first belongings of new accounts, and coupons.</summary>
    public Pace GiftPace { get; }
    public LobbyService Lobbies { get; }
    public ClanService Clans { get; }
    public ClanRequests ClanRequests { get; }
    public ClanMessagesService ClanMessages { get; }
    public Belongings Belongings { get; }
    public ExchangeRecipes Recipes { get; }
    public Coupons Coupons { get; }
    public OffersService Offers { get; }
    public PurchaseService Purchases { get; }
    public OrderBook OrderBook { get; }
    public Readers Readers { get; }
    public Seasons Seasons { get; }
    public StatsService Stats { get; }
    public ClanStatsService ClanStats { get; }
    public Experience Experience { get; }
    public MatchesService Matches { get; }
    public GameEventService GameEvents { get; }
    public BattlePass Pass { get; }
    public Challenges Challenges { get; }
    public MatchmakingService Matchmaking { get; }
    public RoomServerService RoomServer { get; }
    public PracticePeople People { get; }

    /// <summary>Restores the state after a start. No calls are possible yet.</summary>
    public void Resume()
    {
        Db.Execute($"INSERT OR IGNORE INTO fact VALUES ('first start', {World.Now})");
        FirstStart = Db.Long($"SELECT value FROM fact WHERE name = 'first start'");
        Bans.Watch();
        OrderBook.Resume();
        Avatars.Tidy();
        if (Options.HasPracticeTraders)
        {
            People.Start();
            new PracticeTraders(this).Start();
        }
    }

    /// <summary>Registers all calls.</summary>
    public void Connect(Switchboard switchboard)
    {
        switchboard.Add(Accounts, Peer.Unknown);
        switchboard.Add(new MatchmakingHandshake(this), Peer.Unknown);
        switchboard.Add(new RoomServerHandshake(this), Peer.Unknown);
        object[] ofPlayers =
        [
            Players,
            Avatars,
            new FileService(this),
            new SettingsService(this),
            new TopicService(this),
            Friends,
            new ChatService(this),
            new GlobalChatService(this),
            Lobbies,
            Clans,
            ClanMessages,
            ClanStats,
            new InventoryService(this),
            new MarketplaceService(this),
            new RatingService(this),
            Offers,
            new AdsService(this),
            Purchases,
            Stats,
            Matches,
            GameEvents,
        ];
        foreach (var service in ofPlayers)
            switchboard.Add(service, Peer.Player);
        switchboard.Add(Matchmaking, Peer.Matchmaking);
        switchboard.Add(RoomServer, Peer.RoomServer);
    }

    /// <summary>
    /// Runs a call or a timer as one transaction. Changes are stored first, then answered, then sent to other players. After an exception
    /// nothing has changed.
    /// </summary>
    public void Turn(Action change, Action? answer = null)
    {
        Db.Begin();
        try
        {
            change();
            Db.Commit();
        }
        catch
        {
            Db.Rollback();
            Pushes.Forget();
            throw;
        }
        answer?.Invoke();
        Pushes.Send();
    }

    /// <summary>Runs a transaction later.</summary>
    public Alarm After(TimeSpan delay, Action change) => World.After(delay, () => Attempt(change));

    /// <summary>Runs a transaction without a caller.</summary>
    public void Attempt(Action change)
    {
        try
        {
            Turn(change);
        }
        catch (Exception e)
        {
            Log(LogLevel.Error, "A transaction without a caller failed", e);
        }
    }

    /// <summary>Acts as a player without a client.</summary>
    public void ActAs(string playerId, Action action)
    {
        _actor = playerId;
        try
        {
            action();
        }
        finally
        {
            _actor = null;
        }
    }

    /// <summary>Called when a connection has ended for any reason.</summary>
    public void OnClosed(Connection connection)
    {
        if (connection.Peer == Peer.Matchmaking)
            Matchmaking.Leave(connection);
        if (connection.Peer == Peer.RoomServer)
            Presence.Clear();
        if (Sessions.Find(connection.PlayerId) is not { } session || session.Connection != connection)
            return;
        Sessions.Remove(session);
        Db.Execute($"UPDATE player SET signed_out = {World.Now} WHERE id = {session.PlayerId}");
        Lobbies.Leave(session.PlayerId);
        Players.TellStatus(session.PlayerId);
    }

    public void Log(LogLevel level, string text, Exception? failure = null) =>
        Options.Log?.Invoke(new LogLine(level, text, "Backend", failure));
}

/*
 * Connects several clients to a real backend and turns what each of them knows into text that can
 * be compared. Neighbours owns the server, its folder and the clients: MoveIn adds a signed-in
 * player, while HavePlayed and Give change data on the server directly. AllKnowTheTruth compares
 * the data a client has gathered with the data it loads after a reconnect, with the help of
 * Settled and Describe below. Dispose closes the clients before the server and then fails the test
 * if the server has logged an error.
 */
using System.Collections.Concurrent;
using System.Globalization;
using Korvanth.Base;
using Korvanth.Zenk;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Server;

namespace BackendClient.Tests;

/// <summary>A real backend, and players who are connected to it through the services of the game.</summary>
internal sealed class Neighbours : IDisposable
{
    private readonly string _folder = TemporaryFolder.Create();
    private readonly BackendServer _server;
    private readonly List<GameClient> _clients = [];
    /// <summary>
    /// The server writes its log here through the options, and Dispose searches it for errors.
    /// </summary>
    private readonly ConcurrentQueue<LogLine> _log = new();

    public Neighbours()
    {
        // Port 0 lets the system choose a free port, so several backends can run side by side.
        // GetSettings asks the server for the real one.
        var options = new BackendOptions(_folder)
        {
            Port = 0,
            Log = _log.Enqueue,
            HasPracticeTraders = false,
        };
        _server = BackendServer.TryStart(options)!;
    }

    /// <summary>The key of servers that host matches.</summary>
    public string ApiKey => _server.Settings.ApiKey;

    /// <summary>
    /// The keys and the port come from the running server. Each name has its own temporary path, so
    /// names have to differ between players.
    /// </summary>
    public ZenkSettings GetSettings(string name) =>
        new()
        {
            GameId = "vashmere",
            GameVersion = "1.2.3",
            TempPath = Path.Combine(_folder, name),
            Key = _server.Settings.Key,
            Iv = _server.Settings.Iv,
            ServerKey = _server.Identity.PublicKey,
            Port = _server.Port,
        };

    /// <summary>A new player, who signs in with a key of their own.</summary>
    public GameClient MoveIn(string name)
    {
        var settings = GetSettings(name);
        var client = new GameClient(settings);
        // The client is listed before it signs in, so Dispose also closes one whose sign-in has
        // failed.
        _clients.Add(client);
        using var account = AccountKey.Load(Path.Combine(_folder, name + ".pem"));
        // The code is made for this server's public key and the current time, so it is created
        // just before the sign-in.
        var code = account.CreateAuthCode(settings.ServerKey, DateTimeOffset.UtcNow);
        client.Await(() => ZenkPlayerApi.Instance.SignInAsync(new GoogleCredential(code), new DeviceInfo { DeviceId = name }));
        client.Await(() => ZenkPlayerService.Instance!.SetName(name));
        return client;
    }

    /// <summary>Adds an hour in matches to all players.</summary>
    public void HavePlayed() => _server.Do(backend => backend.Db.Execute($"UPDATE player SET seconds = seconds + 3600"));

    /// <summary>Gives items to a player.</summary>
    public async Task<int[]> Give(GameClient player, params int[] definitions)
    {
        // The id is read first because it needs the client's main thread, for which the server's
        // work would otherwise have to wait.
        var id = player.Id();
        var items = _server.Do(backend => definitions.Select(definition => backend.Belongings.Give(id, definition).Id).ToArray());
        // The items were added on the server without a request from the client. After the
        // reconnect the client can be asked about them.
        await player.Reconnect();
        return items;
    }

    /// <summary>Checks that the data of all clients are the same as after a new sign-in.</summary>
    public async Task AllKnowTheTruth()
    {
        foreach (var client in _clients)
        {
            // Events that are still on their way would make the description outdated before it is
            // compared.
            await client.Settled();
            var known = client.Describe();
            await client.Reconnect();
            // The fresh data are the expected value, and what the client knew before is the actual
            // one. A difference points to a change that the client missed or applied differently.
            Assert.Equal(client.Describe(), known);
        }
    }

    public void Dispose()
    {
        // Clients go first, while the server still runs. The log is checked last, so errors during
        // the shutdown count too.
        _clients.ForEach(client => client.Dispose());
        _server.Dispose();
        Assert.DoesNotContain(_log, line => line.Level == LogLevel.Error);
    }
}

internal static class Neighbourly
{
    public static string Id(this GameClient client) => client.Do(() => ZenkPlayerService.Instance!.Player!.Id);

    public static float Gold(this GameClient client) => client.Do(() => ZenkInventoryService.Instance!.GetCurrencyAmount(102));

    /// <summary>Waits until the client's data don't change any more.</summary>
    public static async Task Settled(this GameClient client)
    {
        // A description is never empty, so at least one round runs. If the descriptions are A, B
        // and B, the loop waits twice and ends at the second B.
        for (var before = ""; client.Describe() is var now && now != before; before = now)
        {
            await Task.Delay(120);
            // The events of that time arrive before this answer.
            client.Await(() => ZenkFriendsService.Instance!.SearchFriends("nobody", 0, 1));
        }
    }

    /// <summary>Everything that the screens could show about the player.</summary>
    public static string Describe(this GameClient client) =>
        client.Do(() =>
        {
            // All data are read in one action on the main thread, so no event handled there can
            // change them halfway. The player has to be signed in, or the services and the player
            // may be null.
            var me = ZenkPlayerService.Instance!.Player!;
            var inventory = ZenkInventoryService.Instance!;
            var clans = ZenkClanService.Instance!;
            var market = ZenkMarketplaceService.Instance!;
            // Amounts of money are rounded to two decimals in the invariant culture, so the text
            // doesn't depend on the machine. Open sales and purchases share one line.
            var lines = new List<string>
            {
                $"I am {me.Name}, {me.Id}",
                "friends: " + List(ZenkFriendsService.Instance!.GetFriends().Select(f => $"{f.Name} {f.OnlineStatus} {f.GetClanTag()}")),
                $"requests: {ZenkFriendsService.Instance.GetFriendshipRequestCount()}",
                "invited by: " + List(ZenkLobbyService.Instance!.LobbyInvitesIncoming.Select(invite => invite.Friend.Name)),
                $"unread chats: {ZenkChatService.Instance!.GetUnreaChatsCount()}",
                "chats: " + List(ZenkChatService.Instance.GetChats().Select(c => $"{c.Friend.Name}: {c.Message} ({c.UnreadMsgsCount})")),
                "money: "
                    + List(new[] { 101, 102 }.Select(id => inventory.GetCurrencyAmount(id).ToString("F2", CultureInfo.InvariantCulture))),
                "items: "
                    + List(
                        inventory
                            .GetInventoryItems()
                            .Select(item => $"{item.Id}={item.DefinitionId}x{item.Quantity}/{item.Flags} {Parts(item)}")
                    ),
                "selling: "
                    + List(
                        market
                            .GetOpenRequests(ZenkMarketplaceRequestType.Sale)
                            .Concat(market.GetOpenRequests(ZenkMarketplaceRequestType.Purchase))
                            .Select(request => $"{request.RequestId} {request.Price} x{request.Quantity}")
                    ),
                $"in processing: {market.GetProcessingRequests(ZenkMarketplaceRequestType.Sale).Length}",
                "season: " + List(ZenkGameEventService.Instance!.GetGameEvents().Select(e => $"{e.Points} {e.GamePasses[0].CurrentLevel}")),
                "missions: "
                    + List(
                        ZenkGameEventService.Instance.GetGameChallenges().Values.SelectMany(c => c).Select(c => $"{c.Id} {c.CurrentPoints}")
                    ),
            };
            // Clan details exist only for members. Other players get a line with their open
            // invitations and requests instead, so joining or leaving a clan always changes the
            // text.
            if (clans.IsInClan())
            {
                var clan = clans.GetClan();
                lines.Add($"clan: {clan.Tag} {clan.Name} {clan.Description} {clan.ClanType} {clan.MembersCount}/{clan.MaxMembersCount}");
                lines.Add(
                    "members: " + List(clans.GetClanMembersArray().Select(m => $"{m.Friend.Name} {m.Role.Name} {m.Friend.OnlineStatus}"))
                );
                lines.Add($"waiting for the clan: {clans.GetClanJoinRequestsCount()} {clans.GetClanUnreadInviteRequestsCount()}");
                lines.Add($"unread in the clan: {ZenkClanMessagesService.Instance!.GetUnreadChatMessagesCount()}");
            }
            else
                lines.Add($"clans that wait: {clans.GetPlayerInviteRequestsCount()} {clans.GetPlayerUnreadJoinRequestsCount()}");
            return string.Join('\n', lines);
        });

    /// <summary>
    /// Properties are part of the comparison through their integer values: a key k with the value 3
    /// becomes k:3.
    /// </summary>
    private static string Parts(ZenkInventoryItem item) =>
        List(item.ItemProperties.Properties.Select(property => $"{property.Key}:{property.Value.IntValue}"));

    /// <summary>
    /// Sorting makes the text independent of the order in which a service returns its entries: b
    /// and a become "a, b". A change of order alone therefore goes unnoticed.
    /// </summary>
    private static string List(IEnumerable<string> entries) => string.Join(", ", entries.Order());
}

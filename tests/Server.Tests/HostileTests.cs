/*
 * Tests that calls which are excessive, malformed or out of turn are refused or slowed down, while
 * others can go on playing. Residents act through typed services, a RawLine sends calls without
 * waiting for answers, and connections to this computer's own network address fall under the
 * limits per address, from which local ones are exempt. Refusal returns the error code of a call,
 * or 0 if it was accepted. Delays are measured in real time with Stopwatch, but limits over
 * seconds, hours or days follow the town's clock, which the tests stop or skip.
 */
using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Google.Protobuf;
using Korvanth.Zenk.Accounts;
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>Players who attack the server must not harm others.</summary>
public class HostileTests
{
    [Fact]
    public void Unknown_roles_and_types_of_lobbies_are_refused()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        // An enum in C# can hold any number of its underlying type, so such a value compiles and
        // travels like a valid one. The server has to check it.
        var odd = (LobbyPlayerType)7;
        Assert.Equal(4001, Refusal(() => ada.Lobby.CreateLobby("FriendLobby", (LobbyType)99, 5, 2, default)));
        var lobby = ada.Lobby.CreateLobby("FriendLobby", LobbyType.Private, 5, 2, default);
        Assert.Equal(4001, Refusal(() => ada.Lobby.InvitePlayerToLobby(bo.Id, odd, default)));
        // Any has a name but is still refused, because an invitation must give one particular
        // role.
        Assert.Equal(4001, Refusal(() => ada.Lobby.InvitePlayerToLobby(bo.Id, LobbyPlayerType.Any, default)));
        Assert.Equal(4001, Refusal(() => ada.Lobby.ChangeLobbyPlayerType(ada.Id, odd, default)));
        Assert.Equal(4001, Refusal(() => bo.Lobby.JoinLobby(lobby.Id, odd, default)));
        // A refused invitation must not leave a trace with the invited player.
        Assert.Empty(bo.Lobby.GetInvitesToLobby(default));
    }

    [Fact]
    public void A_connection_cannot_change_its_player()
    {
        // The limit shows whether places are given back: bo, cy and di fill all three after ada
        // has left. If the handshakes had taken a place too many, di would be turned away.
        using var town = new Town(options => options with { MaxPlayers = 3 });
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));

        void ShakeHands(string ticket) => ada.Call<IHandshakeRemoteService>().Handshake(new Handshake { Ticket = ticket }, default);
        // A ticket of another player is refused on a connection that has its player. Repeating
        // one's own ticket is accepted and changes nothing.
        Assert.Equal(2002, Refusal(() => ShakeHands(bo.Ticket)));
        ShakeHands(ada.Ticket);

        Assert.Equal(ada.Id, ada.Player.GetCurrentPlayer(default).Id);
        bo.Player.GetCurrentPlayer(default);
        ada.Dispose();
        // The server notices a closed connection only after a while. Cy and di must wait for that,
        // or ada's place might still be taken.
        Patience.Until(
            () => bo.Friends.GetPlayerFriend(ada.Id, default).Player.PlayerStatus.OnlineStatus == OnlineStatus.StateOffline,
            () => { }
        );
        town.SignIn("cy");
        town.SignIn("di");
    }

    [Fact]
    public void Each_player_has_one_avatar_and_can_change_it_ten_times_an_hour()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        // This is the same picture as ada's first one. Equal pictures share an id, so it must
        // outlive ada's change to another, because bo still uses it.
        var shared = bo.Player.SetPlayerAvatar(Picture(0), default);
        // Select is lazy. ToArray makes the ten changes happen here, before the eleventh is tried.
        var pictures = Enumerable.Range(0, 10).Select(number => ada.Player.SetPlayerAvatar(Picture(number), default)).ToArray();
        Assert.Equal(3104, Refusal(() => ada.Player.SetPlayerAvatar(Picture(10), default)));

        var kept = ada.Call<IAvatarRemoteService>().GetAvatars(pictures, default).Select(avatar => avatar.Id);
        // Of ada's ten pictures only the last remains, plus the one shared with bo. Both sides are
        // sorted because the order of the answer does not matter.
        Assert.Equal(new[] { shared, pictures[^1] }.Order(), kept.Order());
    }

    [Fact]
    public void Many_avatars_are_sent_in_several_answers()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        // 300 pictures of 64 KiB are about 19 MB, too much for one answer. They go directly into
        // the backend, since a player can set only ten an hour.
        var wanted = town
            .Server.Do(backend => Enumerable.Range(0, 300).Select(number => backend.Avatars.Keep(Picture(number, 64 * 1024))).ToArray())
            .ToHashSet();
        // Each round asks only for what is still missing, and two rounds must be enough for all
        // 300.
        for (var answers = 0; answers < 2; answers++)
            wanted.ExceptWith(ada.Call<IAvatarRemoteService>().GetAvatars([.. wanted], default).Select(avatar => avatar.Id));
        Assert.Empty(wanted);
    }

    [Fact]
    public void Invitations_and_requests_to_the_same_player_are_limited()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        // The clock stands still, so that the time limit cannot run out between the calls.
        town.Clock.IsRunning = false;
        ada.Lobby.CreateLobby("FriendLobby", LobbyType.Private, 5, 2, default);
        void Invite() => ada.Lobby.InvitePlayerToLobby(bo.Id, LobbyPlayerType.Member, default);
        Invite();
        bo.Hears("onReceivedInviteToLobbyEvent");
        Invite(); // renews the first invitation
        ada.Lobby.RevokePlayerInvitationToLobby(bo.Id, default);
        // Withdrawing an invitation does not reset the limit. Otherwise a player could invite and
        // withdraw in turn, and bo would hear of it each time.
        Assert.Equal(3104, Refusal(Invite));
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Hears("onNewFriendshipRequest");
        ada.Friends.RevokeFriendRequest(bo.Id, default);
        Assert.Equal(3104, Refusal(() => ada.Friends.SendFriendRequest(bo.Id, default)));
        bo.HasNotHeard("onReceivedInviteToLobbyEvent");
        bo.HasNotHeard("onNewFriendshipRequest");

        // After ten seconds the same invitation is allowed again and announced.
        town.Clock.Skip(TimeSpan.FromSeconds(10));
        Invite();
        bo.Hears("onReceivedInviteToLobbyEvent");
    }

    [Fact]
    public void Names_only_have_letters_that_the_game_can_show_and_are_found_in_any_alphabet()
    {
        using var town = new Town();
        var (ivan, ada) = (town.SignIn("ivan"), town.SignIn("ada"));
        // These characters have no visible shape, so nothing would remain to be seen of such a
        // name. The next two names are refused too: one is just as invisible, the other has a
        // letter outside the permitted alphabets.
        Assert.Equal(4001, Refusal(() => ivan.Player.SetPlayerName("\u200B\u200B", default)));
        Assert.Equal(4001, Refusal(() => ivan.Player.SetPlayerName("\u3164\u034F", default)));
        Assert.Equal(4001, Refusal(() => ivan.Player.SetPlayerName("Ivan \u674E", default)));
        // Here the invisible characters are dropped and the name is accepted, because enough
        // letters remain.
        ivan.Player.SetPlayerName("\u202EИван\u2028 Грозный", default);
        Assert.Equal("Иван Грозный", Assert.Single(ada.Friends.SearchPlayers("иван", 0, 10, default)).Player.Name);

        Assert.Equal(2016, Refusal(() => ivan.Clan.ValidateClanTag("\u72FC\u72FC", default)));
        Assert.Equal(2017, Refusal(() => ivan.Clan.ValidateClanName("\u72FC\u72FC", default)));
        ivan.Clan.CreateClan("ВОЛК", "Стая Волков", ClanType.Opened, default);
        // The tag differs from the existing one only in case. Comparing must ignore case in
        // Cyrillic too, and so must the search below.
        Assert.Equal(2019, Refusal(() => ada.Clan.ValidateClanTag("волк", default)));
        Assert.Equal(2018, Refusal(() => ada.Clan.ValidateClanName("стая волков", default)));
        Assert.Single(ada.Clan.FindClan("стая", 0, 10, default));
        Assert.Equal(2008, Refusal(() => ada.Clan.GetClanMembersByClanId("nowhere", default)));
    }

    [Fact]
    public void Withdrawn_and_open_requests_are_not_changed()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        ada.Friends.SendFriendRequest(bo.Id, default);
        ada.Friends.RevokeFriendRequest(bo.Id, default);
        // The request no longer exists, so accepting it must not create a friendship that ada has
        // withdrawn from.
        Assert.Equal(3306, Refusal(() => bo.Friends.AcceptFriendRequest(ada.Id, default)));

        var clan = ada.Clan.CreateClan("ABC", "Early Birds", ClanType.ByRequest, default);
        bo.Clan.RequestToJoinClan(clan.Id, default);
        var open = bo.Clan.GetPlayerJoinRequests(0, 10, default).Single();
        // Only closed requests can be deleted this way. The open one must stay, and the clan still
        // counts it.
        Assert.Equal(4001, Refusal(() => bo.Clan.DeleteClosedJoinRequest(open.Id, default)));
        Assert.Equal(1, ada.Clan.GetClanJoinRequestsCount(default));
    }

    [Fact]
    public void Setting_the_clock_back_does_not_stop_the_server()
    {
        using var town = new Town();
        var (seller, buyer) = (town.SignIn("seller"), town.SignIn("buyer"));
        var item = town.Give(seller, 45302);
        // Trading starts after the clock has jumped back two hours. The events below arrive only
        // if the market goes on working with times earlier than those it has already seen.
        town.Clock.Skip(TimeSpan.FromHours(-2));

        seller.Market.CreateSaleRequest(new() { ItemId = item, Price = 3 }, default);
        seller.Hears("onPlayerRequestOpened");
        buyer.Market.CreatePurchaseRequest(
            new()
            {
                ItemDefinitionId = 45302,
                Price = 3,
                Quantity = 1,
            },
            default
        );
        buyer.Hears("onPlayerRequestClosed");
    }

    [Fact]
    public void A_purchase_request_is_only_filled_after_the_buyer_has_loaded_it()
    {
        using var town = new Town();
        var (seller, buyer) = (town.SignIn("seller"), town.SignIn("buyer"));
        buyer.Market.CreatePurchaseRequest(
            new()
            {
                ItemDefinitionId = 45302,
                Price = 3,
                Quantity = 2,
            },
            default
        );
        buyer.Hears("onPlayerRequestOpened");
        var item = town.Give(seller, 45302);
        // From here on buyer has a new connection and has not loaded the open requests, so the
        // server must hold back a matching sale.
        buyer.ComeBack();
        var gold = buyer.Gold;
        // Loading the processing requests is not enough to release the purchase.
        buyer.Market.GetPlayerProcessingRequests(default);
        seller.Market.CreateSaleRequest(new() { ItemId = item, Price = 3 }, default);
        seller.Hears("onPlayerRequestOpened");

        buyer.HasNotHeard("onPlayerRequestClosed");
        // The request still has its full quantity of 2. This call is also the loading that the
        // server waits for, so the closing event can follow only now.
        Assert.Equal((2, gold), (buyer.Market.GetPlayerOpenRequests(default).Single().Quantity, gold));
        buyer.Hears("onPlayerRequestClosed");
        // The gold was read while the request was already open, so the 3 are paid when it is
        // filled, for one of the two items.
        Assert.Equal(gold - 3, buyer.Gold);
    }

    /// <summary>A player requests the most expensive answers without waiting for them.</summary>
    [Fact]
    public void A_flood_of_calls_only_delays_its_sender()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        using var line = new RawLine(town.Port);
        line.Send(RawLine.Call("HandshakeRemoteService", "protoHandshake", new Handshake { Ticket = bo.Ticket }.ToByteString()));
        line.ReadAnswer();
        // The same measurement before the flood gives a standard for this computer, so the test
        // does not depend on its speed.
        var calm = MeasureCalls();
        for (var i = 0; i < 2000; i++)
            line.Send(RawLine.Call("InventoryRemoteService", "getInventoryItemDefinitions"));

        var disturbed = MeasureCalls();
        // If the calls took 0.1 seconds before, they may take up to 6 seconds during the flood.
        Assert.True(disturbed < 10 * calm + TimeSpan.FromSeconds(5), $"An honest player waited {disturbed}, and before {calm}");

        // Fifty calls, one after the other, each waiting for its answer. A delay by others
        // therefore adds up and becomes visible.
        TimeSpan MeasureCalls()
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < 50; i++)
                ada.Player.GetCurrentPlayer(default);
            return Stopwatch.GetElapsedTime(start);
        }
    }

    /// <summary>All players wait while the backend handles a call.</summary>
    [Fact]
    public void Lists_that_would_take_seconds_are_refused()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var counted = town.Server.Do(backend => backend.Catalogue.All.First(item => item.IsStatTrack).Id);
        var kills = new InventoryItemProperties
        {
            Id = town.Give(ada, counted),
            Properties =
            {
                ["stattrack_value"] = new InventoryItemProperty { Type = PropertyType.Int, IntValue = 1 },
            },
        };

        Assert.Equal(4001, Refusal(() => ada.Inventory.GetPlayerInventory(ada.Id, new int[100_000], default)));
        // The same item is listed twice, which is refused. The single entry on the next line is
        // accepted, so the repetition is the reason.
        Assert.Equal(4001, Refusal(() => ada.Inventory.SetInventoryItemsProperties([kills, kills], default)));
        Assert.Equal(0, Refusal(() => ada.Inventory.SetInventoryItemsProperties([kills], default)));
        // A search text of this length is not refused but finds nobody.
        Assert.Empty(ada.Friends.SearchPlayers(new string('a', 500_000), 0, 10, default));
    }

    [Fact]
    public void Players_who_change_something_all_the_time_are_slowed_down()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        // With ada as a friend, each new name also has to be sent to her, so a change costs more
        // than its own call.
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        TimeSpan Rename(int times)
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < times; i++)
                bo.Player.SetPlayerName("Bo" + i, default);
            return Stopwatch.GetElapsedTime(start);
        }
        var (few, many) = (Rename(10), Rename(30));
        // The changes are delayed and not refused, since a refusal would throw inside Rename.
        // Thirty of them must take more than 4 seconds and more than twice as long as ten.
        Assert.True(many > TimeSpan.FromSeconds(4) && many > 2 * few, $"Few changes took {few}, many {many}");

        var clan = ada.Clan.CreateClan("ABC", "Early Birds", ClanType.Opened, default);
        var refusal = 0;
        // Each pass joins the open clan and leaves it again. Only the last code is kept, so the
        // eleventh attempt must meet the limit. What LeaveClan returns does not matter, as bo is
        // in no clan once joining is refused.
        for (var i = 0; i < 11; i++)
        {
            refusal = Refusal(() => bo.Clan.RequestToJoinClan(clan.Id, default));
            Refusal(() => bo.Clan.LeaveClan(default));
        }
        Assert.Equal(3104, refusal);
    }

    /// <summary>Everybody who looks at the market hears of each request.</summary>
    [Fact]
    public void Players_who_flood_the_market_are_slowed_down()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var sale = ada.Market.CreateSaleRequest(new() { ItemId = town.Give(ada, 45302), Price = 3000 }, default);
        ada.Hears("onPlayerRequestOpened");

        var start = Stopwatch.GetTimestamp();
        // Each call has to succeed, so the limit shows only as time: more than 0.1 seconds per
        // request on average.
        for (var i = 0; i < 30; i++)
            bo.Market.CreatePurchaseRequestBySale(new() { SaleId = sale }, default);
        Assert.True(Stopwatch.GetElapsedTime(start) > TimeSpan.FromSeconds(3));
    }

    /// <summary>Accounts cost nothing, so the limits for new ones apply to their address. This computer has none.</summary>
    [Fact]
    public void New_accounts_from_one_address_are_limited()
    {
        // Without such an address the limits cannot be reached, and the test ends without checking
        // anything.
        if (OwnAddress is not { } there)
            return;
        // IPAddress.Any makes the server listen on all its IPv4 addresses, so that it can be
        // reached at the network address and not just locally.
        using var town = new Town(options => options with { Addresses = [IPAddress.Any] });
        var line = new ClientService();
        line.Connect(there.ToString(), town.Port);
        var cipher = new Encryption(town.Settings.Key, town.Settings.Iv);
        // The number chooses the key file and with it the account: the same number later signs in
        // to the same account. The result is 0 if the server accepts it.
        int Create(int number)
        {
            using var key = AccountKey.Load(Path.Combine(town.Folder, number + ".pem"));
            var code = key.CreateAuthCode(town.Server.Identity.PublicKey, town.Clock.GetUtcNow());
            return Refusal(() =>
                Remote
                    .Service<IGoogleAuthRemoteService>(line, cipher)
                    .EncryptedAuth(
                        new()
                        {
                            AuthGoogle = new() { AuthCode = code, GameVersion = "1.0" },
                        },
                        default
                    )
            );
        }
        // Gifts are recognised by their amount, as rows of exactly 30000 cents, so the test must
        // not cause other payments of that size.
        long CountGifts() => town.Server.Do(backend => backend.Db.Long($"SELECT COUNT(*) FROM money WHERE cents = 30000"));
        // The address may create 32 accounts, and number 32, the thirty-third, is refused. Only
        // new accounts count, so number 0 can still sign in.
        Assert.All(Enumerable.Range(0, 32), number => Assert.Equal(0, Create(number)));
        Assert.Equal(600, Create(32));
        Assert.Equal(0, Create(0)); // an account that exists already
        Assert.Equal(10, CountGifts());
        // The others get the same when they return on another day.
        town.Clock.Skip(TimeSpan.FromDays(1));
        // Numbers 8 and 9 were among the first ten and have their gift. Numbers 10 and 11 get
        // theirs now, so 10 becomes 12.
        Assert.All(Enumerable.Range(8, 4), number => Assert.Equal(0, Create(number)));
        Assert.Equal(12, CountGifts());
        town.SignIn("ada");
        line.Disconnect();
    }

    [Fact]
    public void Only_other_computers_have_a_limit_of_connections()
    {
        if (OwnAddress is not { } there)
            return;
        using var town = new Town(options => options with { Addresses = [IPAddress.Any], MaxConnectionsPerAddress = 1 });
        using var first = new TcpClient($"{there}", town.Port);
        using var second = new TcpClient($"{there}", town.Port);
        // The system accepts the second connection, but the server closes it at once. ReadByte
        // then returns -1 for the end of the stream.
        Assert.Equal(-1, second.GetStream().ReadByte());
        // These residents connect locally, so both get in although the address has used its only
        // connection.
        town.SignIn("a bot");
        town.SignIn("another bot");
    }

    /// <summary>Old accounts have saved gold, and can pass it on.</summary>
    [Fact]
    public void The_free_gold_of_an_address_goes_to_ten_accounts()
    {
        if (OwnAddress is not { } there)
            return;
        using var town = new Town(options => options with { Addresses = [IPAddress.Any], GoldPerDay = 100 });
        var keys = Enumerable.Range(0, 12).Select(number => AccountKey.Load(Path.Combine(town.Folder, number + ".pem"))).ToArray();
        // The sign-ins go through the town's local connections. Only the purchases below come from
        // the network address and count for it.
        var players = Array.ConvertAll(keys, town.SignIn);
        int Take(int number, int pack)
        {
            // A fresh connection for each purchase ties the account to the address. The handshake
            // comes first, because it tells the server whose connection this is.
            var line = new ClientService();
            line.Connect(there.ToString(), town.Port);
            Remote.Service<IHandshakeRemoteService>(line).Handshake(new Handshake { Ticket = players[number].Ticket }, default);
            // A new GUID makes each receipt a different order, and the account's own key signs it
            // below.
            var receipt = Receipt("gold_pack_" + pack, Guid.NewGuid().ToString(), players[number].Id);
            var shop = Remote.Service<IInAppPurchaseRemoteService>(line, new Encryption(town.Settings.Key, town.Settings.Iv));
            var refusal = Refusal(() => shop.ConfirmGooglePurchase(receipt, keys[number].Sign(receipt), default));
            line.Disconnect();
            return refusal;
        }

        town.Clock.Skip(TimeSpan.FromDays(29));
        // The accounts ask in the order of their numbers, so 0 to 9 become the ten and the last
        // two are refused, although they have saved gold as well.
        Assert.Equal([.. Enumerable.Repeat(0, 10), 3405, 3405], keys.Select((_, number) => Take(number, 1000)));
        town.Clock.Skip(TimeSpan.FromDays(1));
        // A day later number 0 may still take more, while number 11 is refused even a small pack:
        // the address keeps its ten accounts.
        Assert.Equal([0, 3405], [Take(0, 1000), Take(11, 100)]);
        foreach (var key in keys)
            key.Dispose();
    }

    /// <summary>This computer's address in its network. Null without one, because then every connection is local.</summary>
    private static IPAddress? OwnAddress =>
        NetworkInterface
            .GetAllNetworkInterfaces()
            .SelectMany(network => network.GetIPProperties().UnicastAddresses)
            .Select(own => own.Address)
            .FirstOrDefault(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address));

    // The smallest data that count as a picture: a header for 16 by 16 pixels.
    private static byte[] Picture(int number, int size = 20)
    {
        // The last two bytes hold the number, low byte first, so 299 gives 43 and 1. That keeps
        // the 300 pictures of one test different, where a single byte would repeat after 256.
        byte[] beginning = [0xFF, 0xD8, 0xFF, 0xC0, 0, 11, 8, 0, 16, 0, 16, 1, (byte)number, (byte)(number >> 8)];
        // The rest is filled with zeros. A size below 14 would cut off the number and make
        // pictures equal.
        Array.Resize(ref beginning, size);
        return beginning;
    }
}

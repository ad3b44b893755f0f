/*
 * Plays whole scenes with one or two players, each with a client that Neighbours connects to a
 * common backend. Do runs code for one client, so Instance of a service means the service of that
 * player; Await does this for a task and returns when its result is there. What one player does
 * reaches the other with a delay, so the tests poll with Until before they look at the other side.
 * AllKnowTheTruth is called after the steps to compare what the clients hold with what the backend
 * would tell them anew.
 */
using Korvanth.Base;
using Korvanth.Zenk;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.GameEvents;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Matchmaking;
using static BackendClient.Tests.Eventually;

namespace BackendClient.Tests;

/// <summary>
/// Players use the real backend through the services of the game. After everything they do, their data must be the same as after a new
/// sign-in.
/// </summary>
public sealed class EveningTests : IDisposable
{
    private readonly Neighbours _neighbours = new();

    public void Dispose() => _neighbours.Dispose();

    /// <summary>
    /// A first sign-in must already fill the services: definitions, the items a new player owns,
    /// the clan settings and the events are read without asking the backend again.
    /// </summary>
    [Fact]
    public async Task A_new_player_finds_everything_and_no_errors()
    {
        var anna = _neighbours.MoveIn("Anna");
        anna.Do(() =>
        {
            Assert.True(ZenkPlayerApi.Instance.IsConnectedAndReady);
            Assert.NotEmpty(ZenkInventoryService.Instance!.GetInventoryItemDefinitions());
            Assert.NotEmpty(ZenkInventoryService.Instance.GetInventoryItems());
            Assert.NotNull(ZenkClanService.Instance!.GetSettings().ClanCreateCost);
            Assert.NotEmpty(ZenkGameEventService.Instance!.GetGameEvents());
            ZenkApi.LogMetrics("evening", "nobody counts it");
        });
        // Counters are sent within a fifth of a second.
        await Task.Delay(500);
        // The log is read only after the delay, because an error from sending the metric would
        // come after LogMetrics has returned.
        Assert.DoesNotContain(anna.Log, line => line.StartsWith("Error"));
    }

    [Fact]
    public void A_server_of_matches_signs_in_with_its_key_alone()
    {
        // The scope is entered before the settings are set, and both API objects are made inside
        // it. No player and no GameClient takes part here.
        using var app = new AppScope().Enter();
        ZenkSettings.Instance = _neighbours.GetSettings("server");
        var wrong = new ZenkGameServerApi("vashmere", "wrong", "1.2.3");
        // A wrong key must be refused with its own exception, not with a general failure to
        // connect. The refused object is still disconnected, and the right key is tried with a new
        // one.
        Assert.Throws<InvalidApiKeyRpcException>(wrong.ConnectAndAuthorize);
        wrong.Disconnect();
        var server = new ZenkGameServerApi("vashmere", _neighbours.ApiKey, "1.2.3");
        server.ConnectAndAuthorize();
        Assert.True(server.IsConnectedAndReady);
        server.Disconnect();
    }

    [Fact]
    public async Task Players_who_ask_each_other_are_friends_and_have_no_open_request()
    {
        var (anna, ben) = (_neighbours.MoveIn("Anna"), _neighbours.MoveIn("Ben"));
        // Ben's page still shows a stranger when Anna's request arrives.
        var found = Assert.Single(ben.Await(() => ZenkFriendsService.Instance!.SearchFriends("Anna", 0, 10)));
        anna.Await(() => ZenkFriendsService.Instance!.SendFriendRequest(ben.Id()));
        await Until(() => ben.Do(() => ZenkFriendsService.Instance!.GetFriendshipRequestCount()) == 1);
        // The object found before Anna's request is used on purpose of the test: it still says
        // that she is a stranger. The backend must take this second request as a yes to the first,
        // not open another one in the other direction.
        ben.Await(() => ZenkFriendsService.Instance!.SendFriendRequest(found));
        // Anna did nothing more herself, so her list can only grow through a message from the
        // backend.
        await Until(() => anna.Do(() => ZenkFriendsService.Instance!.GetFriends().Length) == 1);
        await _neighbours.AllKnowTheTruth();
    }

    [Fact]
    public async Task Strangers_become_friends_talk_and_play_in_one_party()
    {
        var (anna, ben) = (_neighbours.MoveIn("Anna"), _neighbours.MoveIn("Ben"));
        var found = Assert.Single(anna.Await(() => ZenkFriendsService.Instance!.SearchFriends("Ben", 0, 10)));
        anna.Await(() => ZenkFriendsService.Instance!.SendFriendRequest(found));
        // The call changes the object it was given, so a page that shows Ben is right without a
        // new search. Ben is the recipient from Anna's point of view.
        Assert.Equal(RelationshipStatus.RequestRecipient, found.Relationship);
        await Until(() => ben.Do(() => ZenkFriendsService.Instance!.GetFriendshipRequestCount()) == 1);
        await _neighbours.AllKnowTheTruth();

        // Ben sees the same request from the other end, so he finds Anna under RequestInitiator.
        var asking = Assert.Single(
            ben.Await(() => ZenkFriendsService.Instance!.GetFriendsByStatus([RelationshipStatus.RequestInitiator], 0, 10, default))
        );
        ben.Await(() => ZenkFriendsService.Instance!.AcceptFriendRequest(asking));
        await Until(() => anna.Do(() => ZenkFriendsService.Instance!.GetFriends().Length) == 1);

        anna.Await(() => ZenkChatService.Instance!.SendFriendMsg(ben.Id(), "Hello Ben"));
        await Until(() => ben.Do(() => ZenkChatService.Instance!.GetUnreaChatsCount()) == 1);
        await _neighbours.AllKnowTheTruth();
        // Fetching the messages and marking them as read are two calls. The comparison runs before
        // the fetch, with one unread chat, and again after ReadFriendMsgs.
        var line = Assert.Single(ben.Await(() => ZenkChatService.Instance!.GetFriendMsgs(anna.Id(), 0, 10)));
        Assert.Equal(("Anna", "Hello Ben"), (line.Sender!.Name, line.Message));
        ben.Await(() => ZenkChatService.Instance!.ReadFriendMsgs(anna.Id()));
        await _neighbours.AllKnowTheTruth();

        anna.Await(() => ZenkLobbyService.Instance!.CreateLobby("FriendLobby", ZenkLobby.LobbyType.Private, 5, 2));
        anna.Await(() => ZenkLobbyService.Instance!.InviteMemberToLobby(ben.Id()));
        // Both ends of the invitation are awaited before Ben joins. Otherwise the check for an
        // empty outgoing list further down could pass just because the invitation had not arrived
        // yet.
        await Until(() => ben.Do(() => ZenkLobbyService.Instance!.LobbyInvitesIncoming.Count) == 1);
        await Until(() => anna.Do(() => ZenkLobbyService.Instance!.LobbyInvitesOutcoming.Count) == 1);
        var invite = ben.Do(() => ZenkLobbyService.Instance!.LobbyInvitesIncoming[0]);
        // Ben joins with the player type from the invitation, as a lobby has places for members
        // and for spectators.
        ben.Await(() => ZenkLobbyService.Instance!.JoinLobby(invite.LobbyId, invite.PlayerType));
        await Until(() => anna.Do(() => ZenkLobbyService.Instance!.CurrentLobby.LobbyMembers.Length) == 2);
        // Not polled: by the time Anna sees two members, the invitation must be gone too.
        Assert.Empty(anna.Do(() => ZenkLobbyService.Instance!.LobbyInvitesOutcoming));
        anna.Await(() => ZenkLobbyService.Instance!.SetLobbyData(new Dictionary<string, string> { ["SearchingRegion"] = "local" }));
        // The data is set before the lobby is closed, and this order matters: Ben only waits for
        // Joinable to change and then reads the region at once, so the earlier change must have
        // reached him by then.
        anna.Await(() => ZenkLobbyService.Instance!.SetLobbyJoinableAsync(false));
        await Until(() => ben.Do(() => !ZenkLobbyService.Instance!.CurrentLobby.Joinable));
        Assert.Equal("local", ben.Do(() => ZenkLobbyService.Instance!.CurrentLobby.Data["SearchingRegion"]));

        anna.Await(() => ZenkPlayerApi.Instance.LogoutAsync());
        // When the owner signs out, the lobby stays and its remaining member becomes the owner. No
        // comparison follows, as Anna is no longer signed in.
        await Until(() => ben.Do(() => ZenkLobbyService.Instance!.IsLobbyOwner()));
    }

    [Fact]
    public async Task A_clan_is_created_found_joined_led_and_left()
    {
        var (anna, ben) = (_neighbours.MoveIn("Anna"), _neighbours.MoveIn("Ben"));
        var gold = anna.Gold();
        anna.Await(() => ZenkClanService.Instance!.CreateClanAsync("FOX", "Foxes", ZenkClanType.ByRequest));
        // Creating a clan costs gold. Only the direction is checked, so the test does not depend
        // on the price.
        Assert.True(anna.Gold() < gold);
        await _neighbours.AllKnowTheTruth();

        // The search for "fox" has to find "FOX", whatever the case of the letters.
        var clan = Assert.Single(ben.Await(() => ZenkClanService.Instance!.FindClanAsync("fox", 0, 10, default)));
        // The clan was created as ByRequest, so this only leaves a request, and Ben is a member
        // only after Anna accepts it.
        ben.Await(() => ZenkClanService.Instance!.RequestToJoinClanAsync(clan.Id));
        await Until(() => anna.Do(() => ZenkClanService.Instance!.GetClanJoinRequestsCount()) == 1);
        await _neighbours.AllKnowTheTruth();
        var request = Assert.Single(anna.Await(() => ZenkClanService.Instance!.GetClanJoinRequestsAsync(0, 10, default)));
        anna.Await(() => ZenkClanService.Instance!.AcceptJoinRequestAsync(request));
        // The acceptance reaches Ben as news about himself and Anna as a longer list of members,
        // so each side is awaited on its own.
        await Until(() => ben.Do(() => ZenkClanService.Instance!.IsInClan()));
        await Until(() => anna.Do(() => ZenkClanService.Instance!.GetClanMembersArray().Length) == 2);
        await _neighbours.AllKnowTheTruth();

        ben.Await(() => ZenkClanMessagesService.Instance!.SendMessageAsync("Hi all"));
        await Until(() => anna.Do(() => ZenkClanMessagesService.Instance!.GetUnreadChatMessagesCount()) == 1);
        anna.Await(() => ZenkClanService.Instance!.AssignRoleAsync(ben.Id(), 10));
        // Ben's client must know his new role before he changes the description, which he does as
        // the holder of role 10 and not as the leader.
        await Until(() => ben.Do(() => ZenkClanService.Instance!.GetMyClanMember().RoleId) == 10);
        ben.Await(() => ZenkClanService.Instance!.SetClanDescriptionAsync("We like chickens"));
        await _neighbours.AllKnowTheTruth();

        anna.Await(() => ZenkClanService.Instance!.AssignLeaderRoleAsync(ben.Id(), 1000));
        // Role 0 is the leader's. Ben has to hold it before Anna leaves, so that the clan goes on
        // with him as its one member.
        await Until(() => ben.Do(() => ZenkClanService.Instance!.GetMyClanMember().RoleId) == 0);
        await _neighbours.AllKnowTheTruth();
        anna.Await(() => ZenkClanService.Instance!.LeaveClanAsync());
        await Until(() => ben.Do(() => ZenkClanService.Instance!.GetClanMembersArray().Length) == 1);
        await _neighbours.AllKnowTheTruth();
    }

    [Fact]
    public async Task Items_are_won_sold_and_bought()
    {
        var (anna, ben) = (_neighbours.MoveIn("Anna"), _neighbours.MoveIn("Ben"));
        var inventory = anna.Do(() => ZenkInventoryService.Instance!.GetInventoryItems());
        // A new player must own an item 401, or First throws here.
        var box = inventory.First(item => item.DefinitionId == 401);
        // The recipe takes the id of the owned item, not of its definition, and no currency. It
        // must give exactly one item.
        var won = anna.Await(() => ZenkInventoryService.Instance!.ExecuteRecipe("RECIPE_401", new ZenkCurrencyAmounts(), [box.Id]));
        var skin = Assert.Single(won.InventoryItems);
        await _neighbours.AllKnowTheTruth();

        anna.Await(() => ZenkMarketplaceService.Instance!.CreateSaleRequest(skin.Id, 10));
        await Until(() => anna.Do(() => ZenkMarketplaceService.Instance!.GetOpenRequests(ZenkMarketplaceRequestType.Sale).Length) == 1);
        await _neighbours.AllKnowTheTruth();

        // Both balances are read after the sale request was made and before the purchase, so the
        // differences below come from the trade alone.
        var (annasGold, bensGold) = (anna.Gold(), ben.Gold());
        var offer = Assert.Single(
            ben.Await(() => ZenkMarketplaceService.Instance!.GetTradeOpenSaleRequestsAsync(skin.DefinitionId, 0, 10, default))
        );
        ben.Await(() => ZenkMarketplaceService.Instance!.CreatePurchaseRequestBySale(offer));
        // The two balances change through separate messages, so both must have moved before the
        // exact sums are compared.
        await Until(() => ben.Gold() < bensGold && anna.Gold() > annasGold);
        // Ben pays the full price of 10 and Anna receives 9, so 1 stays with the market.
        Assert.Equal((9, -10), (anna.Gold() - annasGold, ben.Gold() - bensGold));
        // The bought item is looked up by its definition, because the test does not rely on it
        // keeping its id when it changes hands.
        Assert.Contains(ben.Do(() => ZenkInventoryService.Instance!.GetInventoryItems()), item => item.DefinitionId == skin.DefinitionId);
        await _neighbours.AllKnowTheTruth();
    }

    [Fact]
    public async Task Ten_skins_make_a_better_one_and_charms_hang_on_guns()
    {
        var anna = _neighbours.MoveIn("Anna");
        // The definition is chosen by its properties instead of a fixed id. GetValueOrDefault
        // gives null for a missing property, which drops that definition instead of throwing.
        var common = anna.Do(() =>
            ZenkInventoryService
                .Instance!.GetInventoryItemDefinitions()
                .Where(d => d.Properties.GetValueOrDefault("collection") == "Origin" && d.Properties.GetValueOrDefault("value") == "1")
                .Where(d => d.Properties.GetValueOrDefault("craftable") == "true" && d.Id < 1000000)
                .Select(d => d.Id)
                .First()
        );
        var skins = await _neighbours.Give(anna, [.. Enumerable.Repeat(common, 10)]);
        // All ten ids go in and one skin comes out, whose value is "2" where the ten had "1".
        var made = anna.Await(() => ZenkInventoryService.Instance!.ExecuteRecipe("CRAFT_COMMON_ORIGIN", [], skins));
        Assert.Equal("2", Assert.Single(made.InventoryItems).Definition!.Properties["value"]);
        await _neighbours.AllKnowTheTruth();

        var charms = await _neighbours.Give(anna, 5067, 5068);
        var gun = anna.Do(() => ZenkInventoryService.Instance!.GetInventoryItems()).First(item => item.DefinitionId == 45302).Id;
        anna.Await(() => ZenkInventoryService.Instance!.MountInventoryItemAsync(charms[0], gun, "charm"));
        // The second charm goes to the same place as the first and replaces it, with no unmounting
        // in between. The property of the gun then holds 5068, the definition of the charm, and
        // not the id of the item charms[1].
        anna.Await(() => ZenkInventoryService.Instance!.MountInventoryItemAsync(charms[1], gun, "charm"));
        Assert.Equal(5068, anna.Do(() => ZenkInventoryService.Instance!.GetInventoryItem(gun).ItemProperties.GetIntProperty("charm", 0)));
        await _neighbours.AllKnowTheTruth();
        anna.Await(() => ZenkInventoryService.Instance!.UnmountInventoryItemAsync(gun, "charm"));
        anna.Await(() => ZenkInventoryService.Instance!.SetInventoryItemFlags(gun, 3));
        await _neighbours.AllKnowTheTruth();
    }

    [Fact]
    public async Task A_purchase_request_for_several_items_is_filled_one_by_one()
    {
        var (anna, ben) = (_neighbours.MoveIn("Anna"), _neighbours.MoveIn("Ben"));
        var skins = await _neighbours.Give(anna, 45302, 45302);
        // Read before the request is made, so the later comparison also shows that the request
        // itself keeps no gold back: with 3 times 10 set aside, the balance would be lower by 30
        // and not 20.
        var gold = ben.Gold();
        ben.Await(() => ZenkMarketplaceService.Instance!.CreatePurchaseRequest(45302, 10, 3));
        await Until(() => ben.Do(() => ZenkMarketplaceService.Instance!.GetOpenPurchaseRequest(45302)) != null);
        foreach (var skin in skins)
            anna.Await(() => ZenkMarketplaceService.Instance!.CreateSaleRequest(skin, 8));
        // Anna asks for 8, but Ben pays the 10 he offered for each: 2 times 10 is 20, where her
        // price would have made 16.
        await Until(() => ben.Gold() == gold - 20);
        // Two of the three wanted items were delivered, so the request stays open for one.
        Assert.Equal(1, ben.Do(() => ZenkMarketplaceService.Instance!.GetOpenPurchaseRequest(45302)!.Quantity));
        await _neighbours.AllKnowTheTruth();

        // The id must be fetched while the request is still open, since afterwards
        // GetOpenPurchaseRequest gives null.
        var order = ben.Do(() => ZenkMarketplaceService.Instance!.GetOpenPurchaseRequest(45302)!.RequestId);
        ben.Await(() => ZenkMarketplaceService.Instance!.CancelRequest(order));
        await Until(() => ben.Do(() => ZenkMarketplaceService.Instance!.GetOpenPurchaseRequest(45302)) == null);
        await _neighbours.AllKnowTheTruth();
    }

    [Fact]
    public async Task A_mission_brings_points_and_levels_that_last()
    {
        var anna = _neighbours.MoveIn("Anna");
        _neighbours.HavePlayed();
        anna.Await(() =>
        {
            var events = ZenkGameEventService.Instance!;
            var season = events.GetGameEvents()[0];
            // Takes a mission that names no key item, so Anna needs to own nothing for it.
            var mission = events.GetGameChallenges(season.Id, "D").First(challenge => challenge.KeyItemDefinitionId == 0);
            // Setting the progress to the target finishes the mission in one step.
            return events.SetGameChallengeProgressAsync(season.Id, mission.Id, mission.TargetPoints);
        });
        Assert.True(anna.Do(() => ZenkGameEventService.Instance!.GetGameEvents()[0].Points) > 0);
        await _neighbours.AllKnowTheTruth();
    }

    [Fact]
    public async Task Two_players_find_a_ranked_match_and_meet_in_one_room()
    {
        var (anna, ben) = (_neighbours.MoveIn("Anna"), _neighbours.MoveIn("Ben"));
        Task<ZenkMatchmakingDone> Search(GameClient client) =>
            client.Do(() => ZenkMatchmakingApi.Instance.MakeAsync("testfra-local_ranked_defuse", ["Sandstone"], "", 1, Confirm, default));
        static void Confirm(ZenkMatchmakingProgressEvent progress)
        {
            // Progress is reported more than once. Only the report with nobody confirmed yet is
            // answered, so a player does not confirm again when the other one has. The task is
            // dropped, because the outcome arrives through the search itself.
            if (progress is { State: ZenkMatchmakingState.Confirmation, NewConfirmedPlayers.Count: 0 })
                _ = ZenkMatchmakingApi.Instance.ConfirmAsync(default);
        }

        // Both searches must be started before either is awaited, as neither player can be matched
        // without the other.
        var searches = new[] { Search(anna), Search(ben) };
        var matches = Eventually.Result(Task.WhenAll(searches));
        Assert.Equal(matches[0].Id, matches[1].Id);
        // The order of the players in the group is not fixed, so both lists are sorted before they
        // are compared.
        Assert.Equal(new[] { anna.Id(), ben.Id() }.Order(), new RankedMatchGroup(matches[0].MatchGroup).GetPlayerIds().Order());
    }
}

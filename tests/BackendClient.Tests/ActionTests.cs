/*
 * Checks which actions are offered for a player, what two of them do when executed, how friends
 * and clan members are sorted and which chat lines are presets. Before each test a GameClient
 * signs in as "me" to a ScriptedServer, which answers calls by their names. Offered asks the
 * actions in _actions whether they are available, and Execute runs one of them. Both go through
 * the client's Do, where ActionScreens.Current was set as well, and the tests read the outcome
 * from the Shown list of the screens.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Protobuf;
using Failure = Korvanth.RpcSupport.Protobuf.Exception;
using OnlineStatus = Korvanth.Zenk.Player.OnlineStatus;
using PlayerStatus = Korvanth.Zenk.Player.PlayerStatus;
using PlayInGame = Korvanth.Zenk.Player.PlayInGame;
using RelationshipStatus = Korvanth.Zenk.Friends.RelationshipStatus;

namespace BackendClient.Tests;

/// <summary>The actions for other players, and their effects.</summary>
public sealed class ActionTests : IAsyncLifetime
{
    /// <summary>
    /// Reflection finds the actions, so a new one joins these tests by itself and can change the
    /// expected lists. Each concrete type needs a public constructor without parameters, or
    /// CreateInstance throws and the tests of this class fail.
    /// </summary>
    private static readonly IFriendAction[] _actions =
    [
        .. typeof(IFriendAction)
            .Assembly.GetTypes()
            .Where(type => !type.IsAbstract && typeof(IFriendAction).IsAssignableFrom(type))
            .Select(type => (IFriendAction)Activator.CreateInstance(type)!),
    ];

    /// <summary>
    /// These answers must be scripted before InitializeAsync signs in. The tests rely on the id
    /// "me" to ask for the actions on the player's own entry.
    /// </summary>
    private readonly ScriptedServer _server = new ScriptedServer()
        .On("encryptedAuth", new GoogleAuthResponse { Ticket = "T" })
        .On("getPlayer", new Player { Id = "me" });
    private readonly GameClient _client;
    private readonly PaperScreens _screens = new();

    public ActionTests() => _client = new GameClient(_server);

    public async Task InitializeAsync()
    {
        await _client.SignIn();
        _client.Do(() => ActionScreens.Current = _screens);
    }

    public Task DisposeAsync()
    {
        // The client goes first, while its server still exists.
        _client.Dispose();
        _server.Dispose();
        return Task.CompletedTask;
    }

    /// <summary>
    /// The status names the part of the other player. A RequestRecipient was asked by "me", so that
    /// request can be revoked; a RequestInitiator has asked "me", so AddFriend and IgnoreFriend are
    /// both possible answers.
    /// </summary>
    [Theory]
    [InlineData(RelationshipStatus.None, "AddFriend BlockFriend")]
    [InlineData(RelationshipStatus.Blocked, "UnblockFriend")]
    [InlineData(RelationshipStatus.RequestRecipient, "RevokeFriend")]
    [InlineData(RelationshipStatus.Friend, "")]
    [InlineData(RelationshipStatus.RequestInitiator, "AddFriend IgnoreFriend BlockFriend")]
    [InlineData(RelationshipStatus.Ignored, "AddFriend BlockFriend")]
    public void The_actions_for_a_player_depend_on_the_friendship(RelationshipStatus relationship, string expected)
    {
        // These three are offered with each tested status, even Blocked, so they are taken out of
        // the comparison and checked on their own.
        var always = new[] { FriendActionKind.SendMessage, FriendActionKind.OpenProfile, FriendActionKind.InviteFriendToLobby };
        var offered = Offered(new ZenkFriend { Id = "other", Relationship = relationship });
        Assert.Equal(expected, string.Join(' ', offered.Except(always)));
        Assert.All(always, kind => Assert.Contains(kind, offered));
        Assert.Equal([FriendActionKind.InviteFriendToLobby], Offered(new ZenkFriend { Id = "me" }));
    }

    [Fact]
    public async Task The_owner_of_a_party_can_move_and_remove_the_other_members()
    {
        var lobby = new Lobby
        {
            Id = "L",
            OwnerPlayerId = "me",
            LobbyType = LobbyType.Private,
            Joinable = true,
            MaxMembers = 3,
            MaxSpectators = 1,
            Members = { Friend("me"), Friend("member") },
            Spectators = { Friend("watcher") },
            Invites = { Friend("invited") },
        };
        // The kick is scripted to fail although "me" owns this lobby, so the way of an error to
        // the screen can be checked below.
        _server.On("joinLobbyAs", lobby).On("kickPlayerFromLobby", new Failure { Code = 5002 });
        await _client.Do(() => ZenkLobbyService.Instance!.JoinLobby("L"));

        Assert.Equal([FriendActionKind.KickLobbyMember], OfParty("member"));
        // The kinds come in the order of their enum values, and this list must keep it. Two of the
        // three places for members are taken, so the spectator can still move to the third.
        Assert.Equal(
            [
                FriendActionKind.InviteFriendToLobby,
                FriendActionKind.InviteAsSpectatorToLobby,
                FriendActionKind.KickSpectator,
                FriendActionKind.ChangeLobbyMemberTypeToPlayer,
            ],
            OfParty("watcher")
        );
        Assert.Contains(FriendActionKind.RevokeLobbyInvite, OfParty("invited"));
        Assert.Empty(OfParty("me"));

        await Execute(FriendActionKind.KickLobbyMember, new ZenkFriend { Id = "member" });
        await Execute(FriendActionKind.ChangeLobbyMemberTypeToPlayer, new ZenkFriend { Id = "watcher" });
        // The failure with code 5002 is shown by the name of its exception and does not escape
        // from Execute, or the await above would have thrown. The entries follow the order of the
        // two calls.
        Assert.Equal(["NotLobbyOwnerRpcException", "watcher becomes Member"], _screens.Shown);
    }

    /// <summary>
    /// For a friend the name of the room decides: RankedDefuse_1 is open, but
    /// ClanRankedDefuse_Public_1 and the room of PaperScreens.OwnMatch are not.
    /// </summary>
    [Theory]
    [InlineData(true, "Defuse_1", true)]
    [InlineData(false, "Defuse_1", false)]
    [InlineData(true, "ClanRankedDefuse_Public_1", false)]
    [InlineData(true, "RankedDefuse_1", true)]
    [InlineData(true, PaperScreens.OwnMatch, false)]
    public void Friends_can_join_other_rooms_that_are_not_ranked(bool isFriend, string room, bool expected)
    {
        var friend = new ZenkFriend
        {
            Id = "other",
            Relationship = isFriend ? RelationshipStatus.Friend : RelationshipStatus.None,
            PlayerStatus = new PlayerStatus
            {
                PlayInGame = new PlayInGame("g", "1", "L", "FriendLobby", new ZenkPhotonGame("r", room, "1")),
            },
        };
        Assert.Equal(expected, Offered(friend).Contains(FriendActionKind.JoinGameOrLobby));
    }

    [Fact]
    public void Friends_are_sorted_by_status_and_name()
    {
        ZenkFriend Somebody(string name, OnlineStatus status) =>
            new()
            {
                Name = name,
                PlayerStatus = new PlayerStatus { OnlineStatus = status },
            };
        var friends = new List<ZenkFriend?>
        {
            Somebody("Off", OnlineStatus.StateOffline),
            null,
            Somebody("Ann", OnlineStatus.StateOnline),
            Somebody("Busy", OnlineStatus.StateBusy),
            Somebody("ann", OnlineStatus.StateOnline),
            Somebody("Away", OnlineStatus.StateAway),
        };
        // Swapping x and y reverses the comparer, which by itself puts null first and the players
        // who are online last. Busy ranks even below Off. List.Sort is not stable, so the comparer
        // must tell "ann" from "Ann" to give a fixed order.
        friends.Sort((x, y) => new FriendStatusComparer().Compare(y, x));
        Assert.Equal(["ann", "Ann", "Away", "Off", "Busy", null], friends.Select(friend => friend?.Name));

        var members = new List<ZenkClanMember?>
        {
            null,
            new() { Friend = Somebody("Member", OnlineStatus.StateOnline), RoleId = 1000 },
            new() { Friend = Somebody("Off", OnlineStatus.StateOffline), RoleId = 0 },
            new() { Friend = Somebody("Leader", OnlineStatus.StateOnline), RoleId = 0 },
        };
        // This comparer is not swapped and puts null last by itself. Being online counts before
        // the role: Member with role 1000 comes before Off with role 0. Among those online, role 0
        // comes first.
        members.Sort(new ClanMemberStatusComparer());
        Assert.Equal(["Leader", "Member", "Off", null], members.Select(member => member?.Friend.Name));
    }

    [Fact]
    public void A_chat_line_is_only_a_button_if_the_whole_line_is_a_key()
    {
        Assert.Equal(["#AddFriend", "#JoinClan"], ChatPresets.GetKeys());
        // One space after the key is enough to make the line ordinary text.
        Assert.False(ChatPresets.TryGetPreset("#AddFriend ", out _));
        Assert.True(ChatPresets.TryGetPreset("#JoinClan", out var preset));
        _client.Do(() =>
        {
            Assert.False(preset!.CanSend(null));
            Assert.True(preset.IsAvailable(new ZenkFriend { Id = "other" }));
        });
    }

    /// <summary>
    /// Order makes the result independent of the order in which reflection lists the types. ToList
    /// must stay inside Do, because a lazy query would ask the actions only after Do had returned.
    /// </summary>
    private List<FriendActionKind> Offered(ZenkFriend friend) =>
        _client.Do(() => _actions.Where(action => action.IsAvailable(friend)).Select(action => action.Kind).Order().ToList());

    /// <summary>
    /// Takes out two kinds that a friend gets without a party too, so the lists above show what the
    /// lobby brings.
    /// </summary>
    private IEnumerable<FriendActionKind> OfParty(string id) =>
        Offered(new ZenkFriend { Id = id, Relationship = RelationshipStatus.Friend })
            .Except([FriendActionKind.SendMessage, FriendActionKind.OpenProfile]);

    /// <summary>
    /// Does not ask whether the action is available, so a test has to check that itself. First
    /// throws if no action has the kind.
    /// </summary>
    private Task Execute(FriendActionKind kind, ZenkFriend friend) =>
        _client.Do(() => _actions.First(action => action.Kind == kind).Execute(friend));

    private static PlayerFriend Friend(string id) => new() { Player = new Player { Id = id } };
}

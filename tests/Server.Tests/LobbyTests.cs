/*
 * Checks the rules of a party with two signed-in players: who may enter, who may change what, and
 * which events the members receive. A call by one player is usually followed by reading an event
 * on the other, since the server passes changes on to the party. Refusal gives the error code of a
 * call, or 0 if it was accepted. The tests share no state, as each starts its own Town, but inside
 * a test the membership left by one step decides the result of the next.
 */
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class LobbyTests
{
    [Fact]
    public void A_party_starts_its_match_together()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var lobby = ada.Lobby.CreateLobby("FriendLobby", LobbyType.Private, 5, 2, default);
        Assert.Equal("1.0", lobby.Members.Single().Player.PlayerStatus.PlayInGame.GameVersion);
        // Nobody has invited bo yet, and a private lobby does not admit him just because he knows
        // its id.
        Assert.Equal(5005, Refusal(() => bo.Lobby.JoinLobby(lobby.Id, LobbyPlayerType.Any, default)));

        ada.Lobby.InvitePlayerToLobby(bo.Id, LobbyPlayerType.Member, default);
        Assert.Equal(lobby.Id, bo.Hears<OnReceivedInviteToLobbyEvent>("onReceivedInviteToLobbyEvent").Invite.LobbyId);
        Assert.Equal(ada.Id, bo.Lobby.GetInvitesToLobby(default).Single().InviteSender.Player.Id);
        var joined = bo.Lobby.JoinLobby(lobby.Id, LobbyPlayerType.Any, default);
        // Members are listed in the order in which they joined, the owner first.
        Assert.Equal([ada.Id, bo.Id], joined.Members.Select(member => member.Player.Id));
        Assert.Equal(lobby.Id, ada.Hears<PlayerFriend>("onNewPlayerJoinedLobby").Player.PlayerStatus.PlayInGame.LobbyId);
        // Joining uses up the invitation.
        Assert.Empty(bo.Lobby.GetInvitesToLobby(default));
        // The player who joins learns the members from the response, so the event goes to the
        // others.
        bo.HasNotHeard("onNewPlayerJoinedLobby");

        ada.Lobby.SetLobbyJoinable(false, default);
        // The owner hears of her own change too, unlike a player who joins.
        Assert.False(ada.Hears<bool>("onLobbyJoinableChanged"));
        Assert.False(bo.Hears<bool>("onLobbyJoinableChanged"));
        ada.Lobby.SetLobbyMaxMembers(4, default);
        Assert.Equal(4, bo.Hears<byte>("onLobbyMaxMembersChanged"));
    }

    [Fact]
    public void Members_of_a_party_can_only_change_their_own_data()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var lobby = ada.Lobby.CreateLobby("FriendLobby", LobbyType.Public, 5, 0, default);
        bo.Lobby.JoinLobby(lobby.Id, LobbyPlayerType.Any, default);

        // Tries to set a single key of the lobby's data and returns the error code, or 0 if it was
        // stored.
        int Set(Resident who, string key) => Refusal(() => who.Lobby.SetLobbyData(new Dictionary { Content = { [key] = "1" } }, default));
        Assert.Equal(0, Set(bo, "PlayerMmr" + bo.Id));
        // The event carries just the changed key, not all the lobby's data.
        Assert.Equal("PlayerMmr" + bo.Id, ada.Hears<Dictionary>("onLobbyDataChanged").Content.Single().Key);
        // A key that ends in a player's id belongs to that player. Using another member's id gives
        // 4001, while a key of the whole lobby gives 5002 to anyone but the owner, who may set it.
        Assert.Equal(4001, Set(bo, "PlayerMmr" + ada.Id));
        Assert.Equal(5002, Set(bo, "LobbyOptions"));
        Assert.Equal(0, Set(ada, "LobbyOptions"));
        Assert.Equal(5002, Refusal(() => bo.Lobby.SetLobbyPhotonGame(new PhotonGame { RoomId = "mine" }, default)));
        Assert.Equal(5002, Refusal(() => bo.Lobby.KickPlayerFromLobby(ada.Id, default)));
    }

    [Theory]
    [InlineData(LobbyType.FriendsOnly)]
    [InlineData(LobbyType.Public)]
    public void A_player_who_was_kicked_out_of_a_party_needs_an_invitation_to_return(LobbyType type)
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        // The friendship is there for the FriendsOnly case, in which bo could not enter without
        // it. With it, both types admit him at first, so the later refusal can only come from the
        // kick.
        ada.Friends.SendFriendRequest(bo.Id, default);
        bo.Friends.AcceptFriendRequest(ada.Id, default);
        var lobby = ada.Lobby.CreateLobby("FriendLobby", type, 5, 0, default);
        int Join() => Refusal(() => bo.Lobby.JoinLobby(lobby.Id, LobbyPlayerType.Any, default));

        Assert.Equal(0, Join());
        ada.Lobby.KickPlayerFromLobby(bo.Id, default);
        Assert.Equal(5005, Join());
        ada.Lobby.InvitePlayerToLobby(bo.Id, LobbyPlayerType.Member, default);
        Assert.Equal(0, Join());
        bo.Lobby.LeaveLobby(default);
        // The invitation has lifted the ban for good: bo leaves of his own accord and can return
        // without another one.
        Assert.Equal(0, Join());
    }

    [Fact]
    public void When_the_owner_of_a_party_disconnects_the_next_member_leads()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var lobby = ada.Lobby.CreateLobby("FriendLobby", LobbyType.Public, 5, 5, default);
        // Bo joins as a spectator so that the test also covers his promotion to a full member when
        // he takes over.
        bo.Lobby.JoinLobby(lobby.Id, LobbyPlayerType.Spectator, default);

        // Closes the socket without a call to leave, as when a game crashes or loses its network.
        ada.Connection.TcpClient!.Client.Close(0);

        Assert.Equal([ada.Id], bo.Hears("onPlayerLeftLobby"));
        Assert.Equal([bo.Id, LobbyPlayerType.Member], bo.Hears("onLobbyPlayerTypeChanged"));
        Assert.Equal([bo.Id], bo.Hears("onLobbyOwnerChanged"));
        // Setting the game is reserved for the owner, so its success proves that bo really leads.
        // Null is a valid value and reaches the members as null.
        bo.Lobby.SetLobbyPhotonGame(null, default);
        Assert.Null(bo.Hears("onLobbyPhotonGameChanged")[0]);
    }
}

/*
 * Declares the events from which a client keeps its copy of a lobby up to date. Most carry just
 * the changed value and no lobby id, so a handler has to apply them to the lobby the player is in.
 * Invitations are the exception, because they name a lobby the player has not joined yet. People
 * already known to the lobby are given by id, new ones as a whole PlayerFriend.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Everything that happens in the player's party, and its invitations.</summary>
[EventListener("MatchmakingRemoteEventListener")]
public interface IMatchmakingRemoteEventListener
{
    /// <summary>
    /// The same invitation also exists as a single message object in the next event; the two have
    /// different wire names and must both stay.
    /// </summary>
    [Event("onReceivedSpectatorInviteToLobby")]
    void OnReceivedSpectatorInviteToLobby(PlayerFriend inviteSender, string lobbyId);

    [Event("onReceivedSpectatorInviteToLobbyEvent")]
    void OnReceivedSpectatorInviteToLobbyEvent(OnReceivedSpectatorInviteToLobbyEvent e);

    /// <summary>
    /// A byte limits the value to the range 0 to 255.
    /// </summary>
    [Event("onLobbyMaxSpectatorsChanged")]
    void OnLobbyMaxSpectatorsChanged(byte maxSpectators);

    /// <summary>
    /// This is the non-generic Dictionary type, not the collection with type arguments.
    /// </summary>
    [Event("onLobbyDataChanged")]
    void OnLobbyDataChanged(Dictionary data);

    [Event("onLobbyJoinableChanged")]
    void OnLobbyJoinableChanged(bool joinable);

    [Event("onNewPlayerJoinedLobby")]
    void OnNewPlayerJoinedLobby(PlayerFriend newPlayer);

    [Event("onNewSpectatorJoinedLobby")]
    void OnNewSpectatorJoinedLobby(PlayerFriend newSpectator);

    /// <summary>
    /// Null is a valid value here, so a handler must accept a lobby without a game.
    /// </summary>
    [Event("onLobbyPhotonGameChanged")]
    void OnLobbyPhotonGameChanged(PhotonGame? photonGame);

    [Event("onNewPlayerInvitedToLobby")]
    void OnNewPlayerInvitedToLobby(string inviteSenderId, PlayerFriend newPlayer);

    [Event("onLobbyPlayerTypeChanged")]
    void OnLobbyPlayerTypeChanged(string playerId, LobbyPlayerType playerType);

    [Event("onLobbyChatMessage")]
    void OnLobbyChatMessage(string playerId, string message);

    [Event("onReceivedInviteToLobby")]
    void OnReceivedInviteToLobby(PlayerFriend inviteSender, string lobbyId);

    [Event("onLobbyMaxMembersChanged")]
    void OnLobbyMaxMembersChanged(byte maxMembers);

    [Event("onPlayerLeftLobby")]
    void OnPlayerLeftLobby(string leftPlayerId);

    [Event("onLobbyGameServerChanged")]
    void OnLobbyGameServerChanged(GameServer gameServer);

    /// <summary>
    /// Both ids are needed, because one player can invite several others and one player can be
    /// invited by several.
    /// </summary>
    [Event("onRevokeInviteToLobby")]
    void OnRevokeInviteToLobby(string inviteSenderId, string invitedPlayerId);

    [Event("onRefuseInviteToLobby")]
    void OnRefuseInviteToLobby(string inviteSenderId, string invitedPlayerId);

    [Event("onLobbyTypeChanged")]
    void OnLobbyTypeChanged(LobbyType lobbyType);

    /// <summary>
    /// Counterpart of onReceivedInviteToLobby with the arguments packed into one message object.
    /// </summary>
    [Event("onReceivedInviteToLobbyEvent")]
    void OnReceivedInviteToLobbyEvent(OnReceivedInviteToLobbyEvent e);

    [Event("onLobbyNameChanged")]
    void OnLobbyNameChanged(string name);

    [Event("onLobbyOwnerChanged")]
    void OnLobbyOwnerChanged(string lobbyOwnerId);

    /// <summary>
    /// Names the one who kicked as well as the one kicked, whereas onPlayerLeftLobby has only the
    /// player who left.
    /// </summary>
    [Event("onPlayerKickedFromLobby")]
    void OnPlayerKickedFromLobby(string kickInitiatorId, string kickedPlayerId);

    [Event("onNewSpectatorInvitedToLobby")]
    void OnNewSpectatorInvitedToLobby(string inviteSenderId, PlayerFriend newSpectator);
}

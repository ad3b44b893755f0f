/*
 * Carries the data of the party events from ZenkLobbyService to its listeners, as records. The
 * service's nested listener builds them while it handles backend events, except
 * LobbyJoinedEventArgs and LobbyLeftEventArgs, which the service builds itself. Nullable players
 * come from a lookup by id that may find nobody, so listeners must check them.
 */
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Lobby.Events;

// Events of a party. A player who has already left may be missing.

public sealed record NewPlayerJoinedEventArgs(ZenkFriend JoinedPlayer);

public sealed record NewSpectatorJoinedEventArgs(ZenkFriend JoinedPlayer);

/// <summary>
/// Holds the id instead of the player, and is raised even if the id matches nobody in the party.
/// </summary>
public sealed record LobbyPlayerTypeChangedEventArgs(string PlayerId, LobbyPlayerType PlayerType);

public sealed record NewPlayerInvitedEventArgs(ZenkFriend InviteSender, ZenkFriend InvitedPlayer);

public sealed record NewSpectatorInvitedEventArgs(ZenkFriend InviteSender, ZenkFriend InvitedPlayer);

public sealed record PlayerLeftEventArgs(ZenkFriend? LeftPlayer);

public sealed record PlayerKickedEventArgs(ZenkFriend? KickInitiator, ZenkFriend? KickedPlayer);

/// <summary>
/// The sender is searched among members and spectators, the refused player among the open
/// invitations.
/// </summary>
public sealed record PlayerRefusedEventArgs(ZenkFriend? InviteSenderPlayer, ZenkFriend? RefusedPlayer);

public sealed record PlayerRevokedEventArgs(ZenkFriend? InviteSender, ZenkFriend? RevokedPlayer);

public sealed record LobbyJoinedEventArgs(ZenkLobby LobbyJoined);

/// <summary>
/// Null if LeaveLobby ran without a local party.
/// </summary>
public sealed record LobbyLeftEventArgs(ZenkLobby? LobbyLeft);

public sealed record ReceivedInviteEventArgs(ZenkLobbyInvite LobbyInvite);

public sealed record LobbyNameChangedEventArgs(string Name);

public sealed record LobbyJoinableChangedEventArgs(bool Joinable);

public sealed record LobbyTypeChangedEventArgs(ZenkLobby.LobbyType LobbyType);

public sealed record LobbyOwnerChangedEventArgs(ZenkFriend? Owner);

public sealed record LobbyMaxMembersChangedEventArgs(int MaxMembers);

public sealed record LobbyMaxSpectatorsChangedEventArgs(int MaxSpectators);

/// <param name="LobbyData">Only the changed values. An empty text means that the key was removed.</param>
public sealed record LobbyDataChangedEventArgs(IReadOnlyDictionary<string, string> LobbyData);

public sealed record LobbyGameServerChangedEventArgs(ZenkGameServer? GameServer);

public sealed record LobbyPhotonGameChangedEventArgs(ZenkPhotonGame? PhotonGame);

public sealed record LobbyChatMessageEventArgs(ZenkLobbyMessage LobbyMessage);

/*
 * Applies the backend's party events to the service's state and tells the client's listeners. A
 * handler usually converts the message, changes CurrentLobby or the invitation lists under the
 * service's lock, and raises the matching event. Enter holds the same lock, so an event that
 * arrives during joining waits until the new party is set. Handlers that use CurrentLobby throw
 * OutOfLobbyException if there is no party, and their own event is then not raised. Incoming
 * invitations and chat messages need no party.
 */
using Korvanth.Base;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Mappers;
using Korvanth.Zenk.Lobby.Events;
using Korvanth.Zenk.Matchmaking.Mappers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;
using PlayerTypes = Korvanth.Zenk.Common.EnumMapper<Korvanth.Zenk.Protobuf.LobbyPlayerType, Korvanth.Zenk.Lobby.LobbyPlayerType>;

namespace Korvanth.Zenk.Lobby;

public sealed partial class ZenkLobbyService
{
    /// <summary>Updates the party after the backend's events, and raises the service's own events.</summary>
    private sealed class MatchmakingEventListener(ZenkLobbyService service) : IMatchmakingRemoteEventListener
    {
        /// <summary>
        /// The argument is evaluated first, so LetIn has changed the party and released the lock
        /// before listeners run.
        /// </summary>
        public void OnNewPlayerJoinedLobby(PlayerFriend newPlayer) =>
            service.NewPlayerJoinedEvent.Invoke(new NewPlayerJoinedEventArgs(LetIn(newPlayer, LobbyPlayerType.Member)));

        public void OnNewSpectatorJoinedLobby(PlayerFriend newSpectator) =>
            service.NewSpectatorJoinedEvent.Invoke(new NewSpectatorJoinedEventArgs(LetIn(newSpectator, LobbyPlayerType.Spectator)));

        public void OnLobbyPlayerTypeChanged(string playerId, Protobuf.LobbyPlayerType playerType)
        {
            var type = PlayerTypes.ToOriginal(playerType);
            lock (service._lock)
            {
                var lobby = service.CurrentLobby;
                // An unknown player changes nothing here, but the event below is still raised with
                // the id and the role.
                if (lobby.GetLobbyAny(playerId) is { } player)
                    ChangeType(lobby, player, type);
            }
            service.LobbyPlayerTypeChangedEvent.Invoke(new LobbyPlayerTypeChangedEventArgs(playerId, type));
        }

        public void OnNewPlayerInvitedToLobby(string inviteSenderId, PlayerFriend newPlayer)
        {
            var (sender, invited) = Invite(inviteSenderId, newPlayer, LobbyPlayerType.Member);
            service.NewPlayerInvitedEvent.Invoke(new NewPlayerInvitedEventArgs(sender, invited));
        }

        public void OnNewSpectatorInvitedToLobby(string inviteSenderId, PlayerFriend newSpectator)
        {
            var (sender, invited) = Invite(inviteSenderId, newSpectator, LobbyPlayerType.Spectator);
            service.NewSpectatorInvitedEvent.Invoke(new NewSpectatorInvitedEventArgs(sender, invited));
        }

        /// <summary>
        /// The role comes from which of the two events arrived; the PlayerType in the message is
        /// not read.
        /// </summary>
        public void OnReceivedInviteToLobbyEvent(OnReceivedInviteToLobbyEvent e) => Receive(e.Invite, LobbyPlayerType.Member);

        public void OnReceivedSpectatorInviteToLobbyEvent(OnReceivedSpectatorInviteToLobbyEvent e) =>
            Receive(e.Invite, LobbyPlayerType.Spectator);

        // Older versions of the two events above without enough data. The backend sends both.

        public void OnReceivedInviteToLobby(PlayerFriend inviteSender, string lobbyId) { }

        public void OnReceivedSpectatorInviteToLobby(PlayerFriend inviteSender, string lobbyId) { }

        public void OnPlayerLeftLobby(string leftPlayerId)
        {
            ZenkFriend? player;
            lock (service._lock)
            {
                // Looked up before the removal, because afterwards the event would get only null.
                // If the player is in neither list, the result is null and nothing is removed.
                player = service.CurrentLobby.GetLobbyAny(leftPlayerId);
                service.CurrentLobby.RemoveLobbyAny(player);
                if (IsLocal(leftPlayerId))
                    service._currentLobby = null;
            }
            service.PlayerLeftEvent.Invoke(new PlayerLeftEventArgs(player));
        }

        public void OnPlayerKickedFromLobby(string kickInitiatorId, string kickedPlayerId)
        {
            ZenkFriend? initiator,
                kicked;
            lock (service._lock)
            {
                // Both players are looked up before the removal, so that the event can still name
                // the kicked one. Either can be null.
                var lobby = service.CurrentLobby;
                (initiator, kicked) = (lobby.GetLobbyAny(kickInitiatorId), lobby.GetLobbyAny(kickedPlayerId));
                lobby.RemoveLobbyAny(kicked);
                // The local player was kicked: the party is dropped, and with it the invitations
                // sent from it. Listeners of PlayerKickedEvent already find both gone.
                if (IsLocal(kickedPlayerId))
                {
                    service._currentLobby = null;
                    service.LobbyInvitesOutcoming = [];
                }
            }
            service.PlayerKickedEvent.Invoke(new PlayerKickedEventArgs(initiator, kicked));
        }

        public void OnRefuseInviteToLobby(string inviteSenderId, string invitedPlayerId)
        {
            ZenkFriend? sender,
                refused;
            lock (service._lock)
            {
                // The sender is in the party, but the refusing player has only an invitation and
                // is therefore searched among the open ones.
                var lobby = service.CurrentLobby;
                (sender, refused) = (lobby.GetLobbyAny(inviteSenderId), lobby.GetLobbyAnyInvite(invitedPlayerId));
                lobby.RemoveLobbyAnyInvite(refused);
                // Matched by id and not by the player found above, so the outgoing list is cleaned
                // even if the party did not list the invitation.
                service.LobbyInvitesOutcoming = service.LobbyInvitesOutcoming.FindAll(invite => invite.Friend.Id != invitedPlayerId);
            }
            service.OutcomingInvitesChangedEvent.Invoke();
            service.PlayerRefusedEvent.Invoke(new PlayerRefusedEventArgs(sender, refused));
        }

        public void OnRevokeInviteToLobby(string inviteSenderId, string invitedPlayerId)
        {
            lock (service._lock)
            {
                // Two cases share this event. If the local player was the invited one, an incoming
                // invitation was withdrawn, and the method must return before it reads
                // CurrentLobby, which throws without a party.
                if (IsLocal(invitedPlayerId))
                {
                    // Friend is the sender of an incoming invitation. The event names no lobby, so
                    // the match is on the sender.
                    service.LobbyInvitesIncoming = service.LobbyInvitesIncoming.FindAll(invite => invite.Friend.Id != inviteSenderId);
                    service.IncomingInvitesChangedEvent.Invoke();
                    return;
                }
                var lobby = service.CurrentLobby;
                var revoked = lobby.GetLobbyAnyInvite(invitedPlayerId);
                lobby.RemoveLobbyAnyInvite(revoked);
                service.PlayerRevokedEvent.Invoke(new PlayerRevokedEventArgs(lobby.GetLobbyAny(inviteSenderId), revoked));
            }
        }

        public void OnLobbyOwnerChanged(string lobbyOwnerId)
        {
            // The setter throws if the new owner is not among the members; the old owner then
            // stays and no event is raised.
            Change(lobby => lobby.LobbyOwnerId = lobbyOwnerId);
            // Reads the field instead of CurrentLobby, because the lock is free again and the
            // party may be gone. The event then carries null as owner.
            service.LobbyOwnerChangedEvent.Invoke(new LobbyOwnerChangedEventArgs(service._currentLobby?.GetLobbyAny(lobbyOwnerId)));
        }

        public void OnLobbyNameChanged(string name)
        {
            Change(lobby => lobby.Name = name);
            service.LobbyNameChangedEvent.Invoke(new LobbyNameChangedEventArgs(name));
        }

        public void OnLobbyTypeChanged(LobbyType lobbyType)
        {
            var type = EnumMapper<LobbyType, ZenkLobby.LobbyType>.ToOriginal(lobbyType);
            Change(lobby => lobby.Type = type);
            service.LobbyTypeChangedEvent.Invoke(new LobbyTypeChangedEventArgs(type));
        }

        public void OnLobbyMaxMembersChanged(byte maxMembers)
        {
            Change(lobby => lobby.MaxMembers = maxMembers);
            service.LobbyMaxMembersChangedEvent.Invoke(new LobbyMaxMembersChangedEventArgs(maxMembers));
        }

        public void OnLobbyMaxSpectatorsChanged(byte maxSpectators)
        {
            Change(lobby => lobby.MaxSpectators = maxSpectators);
            service.LobbyMaxSpectatorsChangedEvent.Invoke(new LobbyMaxSpectatorsChangedEventArgs(maxSpectators));
        }

        public void OnLobbyJoinableChanged(bool joinable)
        {
            Change(lobby => lobby.Joinable = joinable);
            service.LobbyJoinableChangedEvent.Invoke(new LobbyJoinableChangedEventArgs(joinable));
        }

        public void OnLobbyDataChanged(Dictionary data)
        {
            var changes = new Dictionary<string, string>(data.Content);
            Change(lobby => lobby.Data = Merge(lobby.Data, changes));
            service.LobbyDataChangedEvent.Invoke(new LobbyDataChangedEventArgs(changes));
        }

        public void OnLobbyGameServerChanged(GameServer gameServer)
        {
            var server = GameServerMapper.Instance.ToOriginal(gameServer);
            Change(lobby => lobby.GameServer = server);
            service.LobbyGameServerChangedEvent.Invoke(new LobbyGameServerChangedEventArgs(server));
        }

        public void OnLobbyPhotonGameChanged(PhotonGame? photonGame)
        {
            var game = PhotonGameMapper.Instance.ToOriginal(photonGame);
            Change(lobby => lobby.PhotonGame = game);
            service.LobbyPhotonGameChangedEvent.Invoke(new LobbyPhotonGameChangedEventArgs(game));
        }

        /// <summary>
        /// Chat is not stored in the party, so no lock is taken. The event brings no time, so the
        /// date is when the message was handled here.
        /// </summary>
        public void OnLobbyChatMessage(string playerId, string message) =>
            service.LobbyChatMessageEvent.Invoke(
                new LobbyChatMessageEventArgs(new ZenkLobbyMessage(playerId, message, ZenkPlayerApi.GetTimeInMilliseconds()))
            );

        /// <summary>
        /// False while no local player is known, because an id does not equal null.
        /// </summary>
        private static bool IsLocal(string playerId) => playerId == ZenkPlayerService.Instance?.Player?.Id;

        private ZenkFriend LetIn(PlayerFriend message, LobbyPlayerType type)
        {
            var player = FriendMapper.Instance.ToOriginal(message);
            lock (service._lock)
            {
                DropOutcomingInvite(player);
                var lobby = service.CurrentLobby;
                if (type == LobbyPlayerType.Member)
                {
                    // Added before the invitation is removed, so at no moment is the player
                    // missing from both lists for a screen that reads without the lock.
                    lobby.AddLobbyMember(player);
                    lobby.RemoveLobbyMemberInvite(player);
                }
                else
                {
                    lobby.AddLobbySpectator(player);
                    lobby.RemoveLobbySpectatorInvite(player);
                }
            }
            return player;
        }

        /// <summary>A later invitation replaces an earlier one.</summary>
        private (ZenkFriend Sender, ZenkFriend Invited) Invite(string senderId, PlayerFriend message, LobbyPlayerType type)
        {
            var invited = FriendMapper.Instance.ToOriginal(message);
            lock (service._lock)
            {
                var lobby = service.CurrentLobby;
                // Throws if the sender is not a member, before any list has changed.
                var sender = lobby.GetLobbyMember(senderId);
                KeepOutcomingInvite(lobby, sender, invited, type);
                if (type == LobbyPlayerType.Member)
                {
                    // The other role's invitation is removed, so the player does not stay invited
                    // as both. Invited as spectator and then as member, only the member invitation
                    // remains.
                    lobby.RemoveLobbySpectatorInvite(invited);
                    lobby.AddLobbyMemberInvite(invited);
                }
                else
                {
                    lobby.RemoveLobbyMemberInvite(invited);
                    lobby.AddLobbySpectatorInvite(invited);
                }
                return (sender, invited);
            }
        }

        /// <summary>
        /// Called under the lock. The player enters the new list before leaving the old one, so at
        /// no moment are they in neither. Any matches no branch and leaves the party unchanged.
        /// </summary>
        private static void ChangeType(ZenkLobby lobby, ZenkFriend player, LobbyPlayerType type)
        {
            if (type == LobbyPlayerType.Spectator)
            {
                lobby.AddLobbySpectator(player);
                lobby.RemoveLobbyMember(player);
            }
            else if (type == LobbyPlayerType.Member)
            {
                lobby.AddLobbyMember(player);
                lobby.RemoveLobbySpectator(player);
            }
        }

        /// <summary>
        /// Data {a: 1, b: 2} with changes {b: empty, c: 3} gives {a: 1, c: 3}. The result is a new
        /// dictionary, so a reader of the old one is not disturbed. Removing an absent key does
        /// nothing.
        /// </summary>
        private static Dictionary<string, string> Merge(IReadOnlyDictionary<string, string> data, Dictionary<string, string> changes)
        {
            var merged = new Dictionary<string, string>(data);
            foreach (var (key, value) in changes)
                if (value.Length > 0)
                    merged[key] = value;
                else
                    merged.Remove(key);
            return merged;
        }

        /// <summary>
        /// Runs one change under the lock. Callers raise their event after it returns, so those
        /// listeners do not run with the lock held.
        /// </summary>
        private void Change(Action<ZenkLobby> change)
        {
            lock (service._lock)
                change(service.CurrentLobby);
        }

        /// <summary>Removes the invitation of a player who has joined.</summary>
        private void DropOutcomingInvite(ZenkFriend player)
        {
            var others = service.LobbyInvitesOutcoming.FindAll(invite => invite.Friend.Id != player.Id);
            // The same count means that the local player had not invited this one, so there is no
            // change to report.
            if (others.Count == service.LobbyInvitesOutcoming.Count)
                return;
            service.LobbyInvitesOutcoming = others;
            service.OutcomingInvitesChangedEvent.Invoke();
        }

        private void KeepOutcomingInvite(ZenkLobby lobby, ZenkFriend sender, ZenkFriend invited, LobbyPlayerType type)
        {
            // Invitations from others are kept only in the party's own lists. A repeated
            // invitation with the same role keeps its first timestamp and raises no event.
            if (!sender.IsLocal() || service.LobbyInvitesOutcoming.Exists(i => i.Friend.Id == invited.Id && i.PlayerType == type))
                return;
            var now = AppScope.Current.Clock.GetUtcNow().ToUnixTimeMilliseconds();
            // An entry for the other role is replaced: a player invited as member and then as
            // spectator has one entry, the spectator one, at the end of the list.
            service.LobbyInvitesOutcoming =
            [
                .. service.LobbyInvitesOutcoming.Where(invite => invite.Friend.Id != invited.Id),
                new ZenkLobbyInvite(lobby.Id, lobby.Name, invited, type, now),
            ];
            service.OutcomingInvitesChangedEvent.Invoke();
        }

        private void Receive(LobbyInvite message, LobbyPlayerType type)
        {
            var sender = FriendMapper.Instance.ToOriginal(message.InviteSender);
            var received = new ZenkLobbyInvite(message.LobbyId, message.LobbyName, sender, type, message.Date);
            // A later invitation to the same lobby replaces the earlier one, even from another
            // sender or for another role, and moves to the end.
            lock (service._lock)
                service.LobbyInvitesIncoming =
                [
                    .. service.LobbyInvitesIncoming.Where(invite => invite.LobbyId != received.LobbyId),
                    received,
                ];
            service.IncomingInvitesChangedEvent.Invoke();
            service.ReceivedInviteEvent.Invoke(new ReceivedInviteEventArgs(received));
        }
    }
}

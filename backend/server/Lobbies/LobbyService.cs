/*
 * Keeps the parties in memory and passes each change on to the players in them. Two maps hold the
 * state: one finds a party by its id, the other finds the party of a player. Creating and joining
 * both go through Leave and then Enter, so a player is in one party at most, and the last one to
 * leave ends it. Requests start from Mine or Owned where the caller must be in a party or own it,
 * check their arguments, change the Lobby and send an event through Tell. Invitations are stored
 * in the party and can outweigh its type and an earlier kick.
 */
namespace Korvanth.Zenk.Server.Lobbies;

/// <summary>
/// Parties. All members including the caller learn of changes only by events, so an event is sent even if nothing has changed.
/// </summary>
internal sealed class LobbyService(Backend backend) : Service(backend), IMatchmakingRemoteService
{
    /// <summary>
    /// Counted in characters of the string, not in bytes.
    /// </summary>
    private const int LongestValue = 8 * 1024;
    private const int LongestRoomName = 256;
    /// <summary>
    /// This and the limit for spectators must stay within a byte, because the events about new
    /// sizes cast to it.
    /// </summary>
    private const int MostMembers = 10;
    private const int MostSpectators = 5;
    private static readonly TimeSpan _timeToNextRoom = TimeSpan.FromSeconds(10);
    /// <summary>
    /// Data about the whole party, which its owner alone may set.
    /// </summary>
    private static readonly string[] _ownersKeys = [LobbyKeys.Options, LobbyKeys.SearchingRegion];
    /// <summary>
    /// Beginnings of keys. The full key ends with the id of a player, who is the only one allowed
    /// to write it.
    /// </summary>
    private static readonly string[] _membersKeys =
    [
        LobbyKeys.BadgeId,
        LobbyKeys.Mmr,
        LobbyKeys.IsRankedBanned,
        LobbyKeys.RankedAvailability,
    ];

    /// <summary>
    /// By the id of the party.
    /// </summary>
    private readonly Dictionary<string, Lobby> _lobbies = [];
    /// <summary>
    /// By the id of the player, for members and spectators alike. It must change together with the
    /// lists in Lobby: a player who is in one but not in the other could neither leave nor be
    /// found.
    /// </summary>
    private readonly Dictionary<string, Lobby> _players = [];

    public Protobuf.Lobby CreateLobby(string name, LobbyType lobbyType, int maxMembers, int maxSpectators, CancellationToken ct)
    {
        if (name is not (LobbyKeys.FriendLobby or LobbyKeys.ClanLobby))
            throw Refused.OutOfRange;
        if (name == LobbyKeys.ClanLobby)
            Backend.Clans.Require(ClanMemberRolePermission.CreateClanBattle);
        if (maxMembers is < 1 or > MostMembers || maxSpectators is < 0 or > MostSpectators)
            throw Refused.WrongLobbySize;
        RequireKnown(lobbyType);

        // Comes after the checks, so a refused request leaves the caller in the old party.
        Leave(Me);
        var lobby = new Lobby(Guid.NewGuid().ToString("N"), name, lobbyType, maxMembers, maxSpectators) { Owner = Me };
        _lobbies.Add(lobby.Id, lobby);
        Enter(lobby, lobby.Members);
        return Describe(lobby);
    }

    public Protobuf.Lobby JoinLobby(string lobbyId, LobbyPlayerType playerType, CancellationToken ct)
    {
        RequireKnown(playerType);
        var lobby = _lobbies.GetValueOrDefault(lobbyId) ?? throw Refused.UnknownLobby;
        // Joining again changes nothing, sends no event and ignores the requested place.
        // ChangeLobbyPlayerType is the way to move.
        if (lobby.Holds(Me))
            return Describe(lobby);
        if (Backend.Friends.Get(lobby.Owner, Me) == RelationshipStatus.Blocked)
            throw Refused.Blocked;
        if (!MayJoin(lobby))
            throw Refused.LobbyIsClosed;
        // Must be settled before HasPlace, which counts everything except Member as a spectator
        // and would look at the wrong limit.
        if (playerType == LobbyPlayerType.Any)
            playerType = ChooseType(lobby);
        if (!lobby.HasPlace(playerType))
            throw Refused.LobbyIsFull;

        // The last refusal is above, so nobody loses the old party for a failed attempt. Without
        // this call, Enter would overwrite the entry in _players while the old party still lists
        // the player.
        Leave(Me);
        // The invitations are used up by joining, from whichever sender. The copy is needed
        // because the loop removes from the list.
        foreach (var invitation in lobby.Invitations.Where(invitation => invitation.Invited == Me).ToArray())
        {
            lobby.Invitations.Remove(invitation);
            Backend.PopupPace.Forget(PairOf(invitation.Sender, Me));
        }
        Enter(lobby, playerType == LobbyPlayerType.Member ? lobby.Members : lobby.Spectators);
        // The caller gets the party as the return value instead. The player is described anew for
        // each receiver, since See depends on who looks.
        foreach (var other in lobby.Everybody.Where(id => id != Me))
            if (playerType == LobbyPlayerType.Member)
                To<IMatchmakingRemoteEventListener>(other).OnNewPlayerJoinedLobby(See(other, Me));
            else
                To<IMatchmakingRemoteEventListener>(other).OnNewSpectatorJoinedLobby(See(other, Me));
        return Describe(lobby);
    }

    /// <summary>The place that the player was invited to, otherwise any free one.</summary>
    private LobbyPlayerType ChooseType(Lobby lobby)
    {
        // New invitations are added at the end, so the last one is the latest. An invited
        // spectator becomes one even if a member's place is free, and gets a member's place only
        // if the spectators are full. If both are full, the result is Spectator and JoinLobby
        // refuses it.
        var invitation = lobby.Invitations.LastOrDefault(invitation => invitation.Invited == Me);
        if (invitation != null && lobby.HasPlace(invitation.Type))
            return invitation.Type;
        return lobby.HasPlace(LobbyPlayerType.Member) ? LobbyPlayerType.Member : LobbyPlayerType.Spectator;
    }

    public void LeaveLobby(CancellationToken ct) => Leave(Me);

    public void InvitePlayerToLobby(string invitedPlayerId, LobbyPlayerType playerType, CancellationToken ct)
    {
        // An invitation has to name a definite place, so Any is refused here although JoinLobby
        // accepts it.
        if (playerType is not (LobbyPlayerType.Member or LobbyPlayerType.Spectator))
            throw Refused.OutOfRange;
        var lobby = Mine;
        if (!lobby.Members.Contains(Me))
            throw Refused.NotLobbyMember;
        if (Backend.Friends.IsBlocked(Me, invitedPlayerId))
            throw Refused.Blocked;
        if (lobby.Holds(invitedPlayerId))
            return;
        See(Me, invitedPlayerId); // fails for an unknown player, before anything has changed

        var invitation = new Invitation(Me, invitedPlayerId, playerType, Now);
        // There is at most one invitation for each pair of sender and invited player, because an
        // earlier one is replaced below.
        var open = lobby.Invitations.FindIndex(earlier => earlier.Sender == Me && earlier.Invited == invitedPlayerId);
        var isNews = Backend.PopupPace.TryCount(PairOf(Me, invitedPlayerId));
        // Within the pace limit, everything goes through. Beyond it, repeating an open invitation
        // for the same place is accepted quietly, while a first invitation or one for another
        // place is refused, since the invited player would never hear of it.
        if (!isNews && (open < 0 || lobby.Invitations[open].Type != playerType))
            throw Refused.TooManyMessages;
        if (isNews)
            Backend.Friends.CountStranger(invitedPlayerId);
        // Adding it again at the end, with a new date, makes it the latest for ChooseType and
        // GetInvitesToLobby.
        if (open >= 0)
            lobby.Invitations.RemoveAt(open);
        lobby.Invitations.Add(invitation);
        // A mere repetition renews the stored invitation without another popup.
        if (!isNews)
            return;
        var asSpectator = playerType == LobbyPlayerType.Spectator;
        foreach (var member in lobby.Everybody)
            if (asSpectator)
                To<IMatchmakingRemoteEventListener>(member).OnNewSpectatorInvitedToLobby(Me, See(member, invitedPlayerId));
            else
                To<IMatchmakingRemoteEventListener>(member).OnNewPlayerInvitedToLobby(Me, See(member, invitedPlayerId));

        // Here the invited player is the viewer and the caller is the one described, the reverse
        // of the events above.
        var letter = Describe(lobby, invitation, See(invitedPlayerId, Me));
        if (asSpectator)
            To<IMatchmakingRemoteEventListener>(invitedPlayerId)
                .OnReceivedSpectatorInviteToLobbyEvent(new OnReceivedSpectatorInviteToLobbyEvent { Invite = letter });
        else
            To<IMatchmakingRemoteEventListener>(invitedPlayerId)
                .OnReceivedInviteToLobbyEvent(new OnReceivedInviteToLobbyEvent { Invite = letter });
    }

    public void RevokePlayerInvitationToLobby(string revokedPlayerId, CancellationToken ct)
    {
        var lobby = Mine;
        // Senders take back their own invitations, the owner those of everybody. With invitations
        // from two senders, a plain member revokes one and the owner both. The array is needed
        // because Revoke changes the list.
        var revoked = lobby
            .Invitations.Where(letter => letter.Invited == revokedPlayerId && (letter.Sender == Me || lobby.Owner == Me))
            .ToArray();
        // Tells an invitation that belongs to somebody else from one that doesn't exist.
        if (revoked.Length == 0)
            throw lobby.Invitations.Exists(letter => letter.Invited == revokedPlayerId) ? Refused.NotTheInviter : Refused.UnknownRequest;
        foreach (var invitation in revoked)
            Revoke(lobby, invitation);
    }

    public void RefuseInvitationToLobby(string lobbyId, CancellationToken ct)
    {
        // The party may have ended in the meantime, which is no error for somebody who refuses
        // anyway.
        if (!_lobbies.TryGetValue(lobbyId, out var lobby))
            return;
        foreach (var invitation in lobby.Invitations.Where(letter => letter.Invited == Me).ToArray())
        {
            lobby.Invitations.Remove(invitation);
            Backend.PopupPace.Forget(PairOf(invitation.Sender, Me));
            Tell(lobby).OnRefuseInviteToLobby(invitation.Sender, Me);
        }
    }

    /// <summary>
    /// One entry for each party, even if several of its members have invited the caller, with the
    /// newest first.
    /// </summary>
    public LobbyInvite[] GetInvitesToLobby(CancellationToken ct) =>
        [
            .. from lobby in _lobbies.Values
            let latest = lobby.Invitations.LastOrDefault(invitation => invitation.Invited == Me)
            where latest != null
            orderby latest.Date descending
            select Describe(lobby, latest, See(Me, latest.Sender)),
        ];

    public void KickPlayerFromLobby(string kickedPlayerId, CancellationToken ct)
    {
        var lobby = Owned;
        if (kickedPlayerId == Me)
            throw Refused.OutOfRange;
        if (!lobby.Holds(kickedPlayerId))
            throw Refused.NotLobbyMember;
        // Sent before the removal, because Tell reaches those who are still in the party and the
        // kicked player must learn of it too. Leave isn't used, as it would report an ordinary
        // departure.
        Tell(lobby).OnPlayerKickedFromLobby(Me, kickedPlayerId);
        lobby.Remove(kickedPlayerId);
        lobby.Kicked.Add(kickedPlayerId);
        _players.Remove(kickedPlayerId);
        Backend.Players.TellStatus(kickedPlayerId);
    }

    public void SetLobbyOwner(string playerId, CancellationToken ct)
    {
        var lobby = Owned;
        // Spectators can't own a party, which keeps the owner among the members.
        if (!lobby.Members.Contains(playerId))
            throw Refused.NotLobbyMember;
        lobby.Owner = playerId;
        Tell(lobby).OnLobbyOwnerChanged(playerId);
    }

    public void SetLobbyType(LobbyType lobbyType, CancellationToken ct)
    {
        var lobby = Owned;
        RequireKnown(lobbyType);
        lobby.Type = lobbyType;
        Tell(lobby).OnLobbyTypeChanged(lobbyType);
    }

    public void SetLobbyMaxMembers(int maxMembers, CancellationToken ct)
    {
        var lobby = Owned;
        // The limit can't fall below the present number: with 4 members, 3 is refused and 4 is
        // accepted.
        if (maxMembers is < 1 or > MostMembers || maxMembers < lobby.Members.Count)
            throw Refused.WrongLobbySize;
        lobby.MaxMembers = maxMembers;
        Tell(lobby).OnLobbyMaxMembersChanged((byte)maxMembers);
    }

    public void SetLobbyMaxSpectators(int maxSpectators, CancellationToken ct)
    {
        var lobby = Owned;
        if (maxSpectators is < 0 or > MostSpectators || maxSpectators < lobby.Spectators.Count)
            throw Refused.WrongLobbySize;
        lobby.MaxSpectators = maxSpectators;
        Tell(lobby).OnLobbyMaxSpectatorsChanged((byte)maxSpectators);
    }

    public void SetLobbyJoinable(bool joinable, CancellationToken ct) => SetJoinable(Owned, joinable);

    public void ChangeLobbyPlayerType(string playerId, LobbyPlayerType playerType, CancellationToken ct)
    {
        RequireKnown(playerType);
        var lobby = Mine;
        // Players may move themselves, and the owner may move anybody.
        if (playerId != Me && lobby.Owner != Me)
            throw Refused.NotLobbyOwner;
        if (!lobby.Holds(playerId))
            throw Refused.NotLobbyMember;
        // The owner has to remain a member, and in a public party nobody changes places.
        if (
            playerType == LobbyPlayerType.Any
            || lobby.Type == LobbyType.Public
            || playerId == lobby.Owner && playerType != LobbyPlayerType.Member
        )
            throw Refused.WrongLobbySize;
        var places = playerType == LobbyPlayerType.Member ? lobby.Members : lobby.Spectators;
        // A player who already has this kind of place stays where he is in the list, and just the
        // event is sent.
        if (!places.Contains(playerId))
        {
            if (!lobby.HasPlace(playerType))
                throw Refused.LobbyIsFull;
            // Removes the player from both lists first, so that nobody is in two. The player goes
            // to the end of the new list, which matters when FindOwner picks the first.
            lobby.Remove(playerId);
            places.Add(playerId);
        }
        Tell(lobby).OnLobbyPlayerTypeChanged(playerId, playerType);
    }

    public void SetLobbyData(Dictionary data, CancellationToken ct)
    {
        var lobby = Mine;
        // Checks all entries before the second loop stores any, so a refused request changes
        // nothing. For a player with the id 42, the key must be an entry of _membersKeys followed
        // by 42, or one of the owner's keys if he owns the party.
        foreach (var (key, value) in data.Content)
        {
            if (_ownersKeys.Contains(key) && lobby.Owner != Me)
                throw Refused.NotLobbyOwner;
            if (!_ownersKeys.Contains(key) && !_membersKeys.Any(own => key == own + Me) || value.Length > LongestValue)
                throw Refused.OutOfRange;
        }
        // An empty value deletes its key.
        foreach (var (key, value) in data.Content)
            if (value.Length == 0)
                lobby.Data.Remove(key);
            else
                lobby.Data[key] = value;
        // Carries the entries of this request, not the whole data of the party. Empty values are
        // included, so that receivers can delete them too.
        Tell(lobby).OnLobbyDataChanged(data);
    }

    public void SendLobbyChatMsg(string message, CancellationToken ct)
    {
        var lobby = Mine;
        var text = TextRules.Clean(message, TextLimits.ChatLine);
        Backend.ChatPace.Count(Me);
        Tell(lobby).OnLobbyChatMessage(Me, text);
    }

    /// <summary>All members join the room when they receive this event.</summary>
    public void SetLobbyPhotonGame(PhotonGame? photonGame, CancellationToken ct)
    {
        var lobby = Owned;
        // Compares the longest of the three texts with the limit. Null is allowed and clears the
        // room.
        if (
            photonGame != null
            && Math.Max(photonGame.Region.Length, Math.Max(photonGame.RoomId.Length, photonGame.AppVersion.Length)) > LongestRoomName
        )
            throw Refused.OutOfRange;
        lobby.Room = photonGame;
        Tell(lobby).OnLobbyPhotonGameChanged(photonGame);
        // Passes on the members without the spectators.
        if (photonGame != null)
            Backend.People.Follow(lobby.Members, photonGame.RoomId);
    }

    /// <summary>
    /// Evaluated lazily over the live collections, so callers that change invitations while they go
    /// through it need a copy.
    /// </summary>
    public IEnumerable<(Lobby Lobby, Invitation Invitation)> Invitations =>
        _lobbies.Values.SelectMany(lobby => lobby.Invitations.Select(invitation => (lobby, invitation)));

    public Lobby? Find(string playerId) => _players.GetValueOrDefault(playerId);

    /// <summary>Also called for lost connections. Does nothing if the player has no party.</summary>
    public void Leave(string playerId)
    {
        // Taking the entry out first makes a second call for the same player harmless, for example
        // when a connection is lost after LeaveLobby.
        if (!_players.Remove(playerId, out var lobby))
            return;
        lobby.Remove(playerId);
        if (lobby.Members.Count + lobby.Spectators.Count == 0)
            End(lobby);
        else
        {
            // The player is already out of the lists here, so the event goes to those who remain
            // and FindOwner can't choose the one who left.
            Tell(lobby).OnPlayerLeftLobby(playerId);
            if (lobby.Owner == playerId)
                FindOwner(lobby);
        }
        Backend.Players.TellStatus(playerId);
    }

    /// <summary>
    /// A party is closed while it searches and plays. After a casual match nobody opens it again, so it opens when its owner has left the
    /// room for good. If the owner searches again meanwhile, it stays closed.
    /// </summary>
    public void OnRoomChanged(string playerId, PhotonGame? room)
    {
        // Goes on only if the player has left a room and owns a party that is closed.
        if (room != null || Find(playerId) is not { IsJoinable: false } lobby || lobby.Owner != playerId)
            return;
        // SetJoinable raises this number whenever an open party closes. If it is 3 now and the
        // owner opens and closes the party during the wait, it is 4 and the callback does nothing.
        var search = lobby.Searches;
        Backend.After(
            _timeToNextRoom,
            () =>
            {
                // Everything is checked again, because during the wait the owner may have left,
                // passed the party on, opened it or entered another room.
                if (
                    Find(playerId) == lobby
                    && lobby.Owner == playerId
                    && !lobby.IsJoinable
                    && lobby.Searches == search
                    && Backend.Presence.GetRoom(playerId) == null
                )
                    SetJoinable(lobby, true);
            }
        );
    }

    /// <summary>
    /// The direction counts: an invitation from A to B has another key than one from B to A.
    /// TryCount and Forget must both use this method to meet the same entry.
    /// </summary>
    private static string PairOf(string sender, string invited) => $"lobby {sender} {invited}";

    private Lobby Mine => Find(Me) ?? throw Refused.NotInLobby;
    /// <summary>
    /// The pattern always matches and just names the party, so that it is looked up once. Without a
    /// party, Mine throws before ownership is compared.
    /// </summary>
    private Lobby Owned => Mine is var lobby && lobby.Owner == Me ? lobby : throw Refused.NotLobbyOwner;

    private bool MayJoin(Lobby lobby)
    {
        // These two rules hold even for invited players: a closed party takes nobody, and a clan's
        // party takes only players of its owner's clan.
        if (!lobby.IsJoinable || lobby.Name == LobbyKeys.ClanLobby && Backend.Clans.GetClanId(Me) != Backend.Clans.GetClanId(lobby.Owner))
            return false;
        // An invitation outweighs both the type of the party and an earlier kick.
        if (lobby.Invitations.Any(invitation => invitation.Invited == Me))
            return true;
        // Without an invitation, a public party takes anybody who wasn't kicked, and one for
        // friends takes a friend of anyone inside, not just of the owner. Other types need an
        // invitation.
        return !lobby.Kicked.Contains(Me)
            && (
                lobby.Type == LobbyType.Public
                || lobby.Type == LobbyType.FriendsOnly && lobby.Everybody.Any(other => Backend.Friends.AreFriends(Me, other))
            );
    }

    /// <summary>
    /// Expects that the caller has left any other party, and that places is one of the two lists of
    /// this one.
    /// </summary>
    private void Enter(Lobby lobby, List<string> places)
    {
        places.Add(Me);
        // Coming back with an invitation ends the effect of the kick, so the next return doesn't
        // need one.
        lobby.Kicked.Remove(Me);
        _players[Me] = lobby;
        Backend.Players.TellStatus(Me);
    }

    /// <summary>
    /// Needs at least one remaining player, which Leave ensures by ending empty parties instead.
    /// </summary>
    private void FindOwner(Lobby lobby)
    {
        // If only spectators remain, the first becomes a member, because the owner must be one.
        // There is room, as MaxMembers is at least 1.
        if (lobby.Members.Count == 0)
        {
            var next = lobby.Spectators[0];
            lobby.Remove(next);
            lobby.Members.Add(next);
            Tell(lobby).OnLobbyPlayerTypeChanged(next, LobbyPlayerType.Member);
        }
        // The first in the list is the one who has been a member the longest.
        lobby.Owner = lobby.Members[0];
        Tell(lobby).OnLobbyOwnerChanged(lobby.Owner);
    }

    private void End(Lobby lobby)
    {
        _lobbies.Remove(lobby.Id);
        // Nobody is left inside, so Revoke reaches just the invited players, whose invitations
        // would otherwise lead nowhere. The copy is needed because Revoke removes from the list.
        foreach (var invitation in lobby.Invitations.ToArray())
            Revoke(lobby, invitation);
    }

    private void Revoke(Lobby lobby, Invitation invitation)
    {
        lobby.Invitations.Remove(invitation);
        To<IMatchmakingRemoteEventListener>(lobby.Everybody.Append(invitation.Invited))
            .OnRevokeInviteToLobby(invitation.Sender, invitation.Invited);
    }

    private void SetJoinable(Lobby lobby, bool joinable)
    {
        // Must look at the old value before it is replaced. Closing a closed party again doesn't
        // count as a new search.
        if (lobby.IsJoinable && !joinable)
            lobby.Searches++;
        lobby.IsJoinable = joinable;
        Tell(lobby).OnLobbyJoinableChanged(joinable);
    }

    private IMatchmakingRemoteEventListener Tell(Lobby lobby) => To<IMatchmakingRemoteEventListener>(lobby.Everybody);

    private PlayerFriend See(string viewer, string playerId) => Backend.Friends.See(viewer, playerId);

    private Protobuf.Lobby Describe(Lobby lobby)
    {
        // Looks up everybody at once, as the caller sees them. The lists below index this map by
        // id, so it needs an entry for each player and invited player. ToDictionary fails on a
        // repeated id, so it relies on GetAsSeenBy returning nobody twice, even if two members
        // invited the same player.
        var everybody = Backend
            .Players.GetAsSeenBy(Me, lobby.Everybody.Concat(lobby.Invitations.Select(invitation => invitation.Invited)))
            .ToDictionary(friend => friend.Player.Id);
        // The comparison reads from left to right: whether the type is Spectator must equal
        // asSpectator. Distinct is needed because several senders may have invited the same
        // player.
        IEnumerable<PlayerFriend> Invited(bool asSpectator) =>
            lobby
                .Invitations.Where(invitation => invitation.Type == LobbyPlayerType.Spectator == asSpectator)
                .Select(invitation => invitation.Invited)
                .Distinct()
                .Select(id => everybody[id]);
        return new Protobuf.Lobby
        {
            Id = lobby.Id,
            OwnerPlayerId = lobby.Owner,
            Name = lobby.Name,
            LobbyType = lobby.Type,
            Joinable = lobby.IsJoinable,
            MaxMembers = lobby.MaxMembers,
            MaxSpectators = lobby.MaxSpectators,
            PhotonGame = lobby.Room,
            Data = { lobby.Data },
            Members = { lobby.Members.Select(id => everybody[id]) },
            Spectators = { lobby.Spectators.Select(id => everybody[id]) },
            Invites = { Invited(asSpectator: false) },
            SpectatorInvites = { Invited(asSpectator: true) },
        };
    }

    /// <summary>
    /// The sender is passed in ready-made, because the viewer differs: the caller when listing
    /// invitations, the invited player when one is sent.
    /// </summary>
    private static LobbyInvite Describe(Lobby lobby, Invitation invitation, PlayerFriend sender) =>
        new()
        {
            LobbyId = lobby.Id,
            LobbyName = lobby.Name,
            InviteSender = sender,
            Date = invitation.Date,
            PlayerType = invitation.Type,
        };
}

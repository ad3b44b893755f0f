/*
 * Keeps the client's copy of one party: settings, shared data, members, spectators and open
 * invitations. LobbyMapper creates it from a backend message, and the listener in ZenkLobbyService
 * changes it under the service's lock as events arrive. Players are compared by Id only; additions
 * go through With and removals through Without. The limits and Joinable are only stored here, so
 * adding a player does not check them.
 */
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Matchmaking;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Lobby;

/// <summary>The role of a player in a party.</summary>
public enum LobbyPlayerType
{
    /// <summary>
    /// JoinLobby passes it if the caller names no role. As a changed role it moves nobody, see
    /// ChangeType.
    /// </summary>
    Any = 0,
    Member = 1,
    Spectator = 2,
}

/// <summary>
/// A party of players who search and play together. Its lists are replaced and never changed, so that other code can continue to read the
/// old ones.
/// </summary>
public sealed class ZenkLobby
{
    public enum LobbyType
    {
        Private = 0,
        FriendsOnly = 1,
        Public = 2,
        Invisible = 3,
    }

    public string Id { get; set; }

    /// <summary>One of the members.</summary>
    public ZenkFriend LobbyOwner { get; set; } = null!;
    public string Name { get; set; }
    public LobbyType Type { get; set; }

    /// <summary>Nobody can join while the party is searching or playing.</summary>
    public bool Joinable { get; set; }
    public int MaxMembers { get; set; }
    public int MaxSpectators { get; set; }

    /// <summary>Shared data of the members. The game defines the keys.</summary>
    public IReadOnlyDictionary<string, string> Data { get; set; }
    public ZenkFriend[] LobbyMembers { get; set; }
    public ZenkFriend[] LobbySpectators { get; set; }
    public ZenkFriend[] LobbyMemberInvites { get; set; }
    public ZenkFriend[] LobbySpectatorInvites { get; set; }
    public ZenkGameServer? GameServer { get; set; }

    /// <summary>The room that the whole party joins.</summary>
    public ZenkPhotonGame? PhotonGame { get; set; }

    /// <summary>
    /// Copies the four player lists into arrays of its own, but keeps the given data dictionary
    /// itself, so the caller must not change that later.
    /// </summary>
    public ZenkLobby(
        string id,
        string lobbyOwnerId,
        string name,
        LobbyType type,
        bool joinable,
        int maxMembers,
        int maxSpectators,
        IReadOnlyDictionary<string, string> data,
        List<ZenkFriend> lobbyMembers,
        List<ZenkFriend> lobbySpectators,
        List<ZenkFriend> lobbyMemberInvites,
        List<ZenkFriend> lobbySpectatorInvites,
        ZenkGameServer? gameServer,
        ZenkPhotonGame? photonGame
    )
    {
        ArgumentNullException.ThrowIfNull(data);
        ArgumentNullException.ThrowIfNull(lobbyMembers);
        ArgumentNullException.ThrowIfNull(lobbySpectators);
        ArgumentNullException.ThrowIfNull(lobbyMemberInvites);
        ArgumentNullException.ThrowIfNull(lobbySpectatorInvites);
        (Id, Name, Type, Joinable, MaxMembers, MaxSpectators, Data) = (id, name, type, joinable, maxMembers, maxSpectators, data);
        // Must be set before LobbyOwnerId below, whose setter searches this array.
        LobbyMembers = [.. lobbyMembers];
        LobbySpectators = [.. lobbySpectators];
        LobbyMemberInvites = [.. lobbyMemberInvites];
        LobbySpectatorInvites = [.. lobbySpectatorInvites];
        // Makes LobbyOwner the same object as the entry in LobbyMembers, so a changed Relationship
        // shows in both. Throws if the owner is not in the list.
        LobbyOwnerId = lobbyOwnerId;
        (GameServer, PhotonGame) = (gameServer, photonGame);
    }

    /// <summary>Throws an exception if the player is not a member.</summary>
    public string LobbyOwnerId
    {
        get => LobbyOwner.Id;
        set => LobbyOwner = GetLobbyMember(value);
    }

    /// <summary>
    /// Works with another object of the same player too, because only the Id is passed on.
    /// </summary>
    public bool IsLobbyMember(ZenkFriend friend) => IsLobbyMember(friend.Id);

    public bool IsLobbyMember(string memberId) => Has(LobbyMembers, memberId);

    public bool IsLobbySpectator(ZenkFriend friend) => IsLobbySpectator(friend.Id);

    public bool IsLobbySpectator(string spectatorId) => Has(LobbySpectators, spectatorId);

    public bool IsMemberInvited(ZenkFriend friend) => IsMemberInvited(friend.Id);

    public bool IsMemberInvited(string id) => Has(LobbyMemberInvites, id);

    public bool IsSpectatorInvited(ZenkFriend friend) => IsSpectatorInvited(friend.Id);

    public bool IsSpectatorInvited(string id) => Has(LobbySpectatorInvites, id);

    /// <summary>
    /// Throws InvalidOperationException if nobody matches; GetLobbyAny returns null instead.
    /// </summary>
    public ZenkFriend GetLobbyMember(string id) => LobbyMembers.First(member => member.Id == id);

    public ZenkFriend GetLobbySpectator(string id) => LobbySpectators.First(spectator => spectator.Id == id);

    /// <summary>
    /// Members are searched first, so a player who is briefly in both lists during a role change is
    /// taken from the members.
    /// </summary>
    public ZenkFriend? GetLobbyAny(string id) => Find(LobbyMembers, id) ?? Find(LobbySpectators, id);

    public ZenkFriend? GetLobbyAnyInvite(string id) => Find(LobbyMemberInvites, id) ?? Find(LobbySpectatorInvites, id);

    public void AddLobbyMember(ZenkFriend member) => LobbyMembers = With(LobbyMembers, member);

    public void AddLobbySpectator(ZenkFriend spectator) => LobbySpectators = With(LobbySpectators, spectator);

    public void AddLobbyMemberInvite(ZenkFriend member) => LobbyMemberInvites = With(LobbyMemberInvites, member);

    public void AddLobbySpectatorInvite(ZenkFriend member) => LobbySpectatorInvites = With(LobbySpectatorInvites, member);

    // All of these methods do nothing if the player does not exist.

    public void RemoveLobbyMember(ZenkFriend? member) => LobbyMembers = Without(LobbyMembers, member);

    public void RemoveLobbySpectator(ZenkFriend? spectator) => LobbySpectators = Without(LobbySpectators, spectator);

    public void RemoveLobbyMemberInvite(ZenkFriend? member) => LobbyMemberInvites = Without(LobbyMemberInvites, member);

    public void RemoveLobbySpectatorInvite(ZenkFriend? member) => LobbySpectatorInvites = Without(LobbySpectatorInvites, member);

    /// <summary>
    /// The caller need not know the role: the list without the player stays as it is. LobbyOwner is
    /// not touched and keeps pointing to a removed owner until LobbyOwnerId is set again.
    /// </summary>
    public void RemoveLobbyAny(ZenkFriend? member)
    {
        RemoveLobbyMember(member);
        RemoveLobbySpectator(member);
    }

    public void RemoveLobbyAnyInvite(ZenkFriend? member)
    {
        RemoveLobbyMemberInvite(member);
        RemoveLobbySpectatorInvite(member);
    }

    private static ZenkFriend? Find(ZenkFriend[] players, string id) => Array.Find(players, player => player.Id == id);

    private static bool Has(ZenkFriend[] players, string id) => Find(players, id) != null;

    /// <summary>
    /// With [A, B], adding C gives a new array [A, B, C]. Adding another object with the Id of B
    /// returns the same array, and the old B stays with its values.
    /// </summary>
    private static ZenkFriend[] With(ZenkFriend[] players, ZenkFriend player) => Has(players, player.Id) ? players : [.. players, player];

    /// <summary>
    /// With [A, B, C], removing B gives a new array [A, C]. For null or an unknown Id the same
    /// array is returned, so callers may pass on the result of a failed lookup.
    /// </summary>
    private static ZenkFriend[] Without(ZenkFriend[] players, ZenkFriend? player) =>
        player != null && Has(players, player.Id) ? Array.FindAll(players, other => other.Id != player.Id) : players;
}

/*
 * Turns the backend's party and invitation messages into ZenkLobby and ZenkLobbyInvite. Nested
 * values go through the mappers for players, game servers, rooms and enums, and the mappers for
 * messages are used through their shared Instance.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends.Mappers;
using Korvanth.Zenk.Matchmaking.Mappers;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Lobby.Mappers;

public sealed class LobbyMapper : MessageMapper<Protobuf.Lobby, ZenkLobby>
{
    public static readonly LobbyMapper Instance = new();

    /// <summary>
    /// The owner must be among proto.Members, because the ZenkLobby constructor looks the id up
    /// there and throws if it is missing. Data is copied, so the party does not share the message's
    /// map.
    /// </summary>
    public override ZenkLobby ToOriginal(Protobuf.Lobby proto) =>
        new(
            proto.Id,
            proto.OwnerPlayerId,
            proto.Name,
            EnumMapper<LobbyType, ZenkLobby.LobbyType>.ToOriginal(proto.LobbyType),
            proto.Joinable,
            proto.MaxMembers,
            proto.MaxSpectators,
            new Dictionary<string, string>(proto.Data),
            FriendMapper.Instance.ToOriginalList(proto.Members),
            FriendMapper.Instance.ToOriginalList(proto.Spectators),
            FriendMapper.Instance.ToOriginalList(proto.Invites),
            FriendMapper.Instance.ToOriginalList(proto.SpectatorInvites),
            GameServerMapper.Instance.ToOriginal(proto.GameServer),
            PhotonGameMapper.Instance.ToOriginal(proto.PhotonGame)
        );
}

public sealed class LobbyInviteMapper : MessageMapper<LobbyInvite, ZenkLobbyInvite>
{
    public static readonly LobbyInviteMapper Instance = new();

    /// <summary>
    /// The sender becomes Friend, which is how OnRevokeInviteToLobby finds an incoming invitation
    /// again.
    /// </summary>
    public override ZenkLobbyInvite ToOriginal(LobbyInvite proto) =>
        new(
            proto.LobbyId,
            proto.LobbyName,
            FriendMapper.Instance.ToOriginal(proto.InviteSender),
            EnumMapper<Protobuf.LobbyPlayerType, LobbyPlayerType>.ToOriginal(proto.PlayerType),
            proto.Date
        );
}

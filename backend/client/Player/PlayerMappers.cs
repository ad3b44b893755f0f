/*
 * Converts protobuf messages about players into the objects that the game works with. PlayerMapper
 * fills a player and passes the status on to PlayerStatusMapper, which calls PlayInGameMapper,
 * which in turn calls PhotonGameMapper; the attributes go to PlayerAttributesMapper. The mappers
 * declare no state besides their shared Instance. An absent part either leaves the target as it
 * was or becomes null, depending on the mapper.
 */
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Player.Mappers;

public sealed class PlayerMapper : MessageMapper<Protobuf.Player, ZenkPlayer>
{
    public static readonly PlayerMapper Instance = new();

    public override ZenkPlayer ToOriginal(Protobuf.Player proto) => ToOriginal(proto, new ZenkPlayer());

    /// <summary>
    /// The class matters beyond the type: ZenkPlayer.Equals(object) compares the runtime types, so
    /// a local player and a plain player with the same id are not equal there.
    /// </summary>
    public ZenkLocalPlayer ToLocalOriginal(Protobuf.Player proto) => ToOriginal(proto, new ZenkLocalPlayer());

    /// <summary>Fills an object of any player class.</summary>
    public T ToOriginal<T>(Protobuf.Player proto, T zenkPlayer)
        where T : ZenkPlayer
    {
        ArgumentNullException.ThrowIfNull(proto);
        ArgumentNullException.ThrowIfNull(zenkPlayer);
        zenkPlayer.Id = proto.Id;
        zenkPlayer.Uid = proto.Uid;
        zenkPlayer.Name = proto.Name;
        // The message has only the id of the avatar, so no image bytes are passed. For the
        // signed-in player, ZenkPlayerService.Load asks for the image afterwards.
        zenkPlayer.Avatar = ZenkAvatar.Create(proto.AvatarId, null);
        zenkPlayer.TimeInGame = proto.TimeInGame;
        zenkPlayer.RegistrationDate = proto.RegistrationDate;
        zenkPlayer.TesterRole = proto.TesterRole;
        // Without a status in the message, the object keeps the one it has. A new player then has
        // null, which ZenkPlayer.OnlineStatus reports as offline.
        if (proto.PlayerStatus != null)
            zenkPlayer.PlayerStatus = PlayerStatusMapper.Instance.ToOriginal(proto.PlayerStatus);
        if (proto.Attributes != null)
            zenkPlayer.SetAttributes(PlayerAttributesMapper.Instance.ToOriginalMap(proto.Attributes.Map));
        return zenkPlayer;
    }
}

public sealed class PlayerStatusMapper : MessageMapper<Protobuf.PlayerStatus, PlayerStatus>
{
    public static readonly PlayerStatusMapper Instance = new();

    public override PlayerStatus ToOriginal(Protobuf.PlayerStatus proto)
    {
        ArgumentNullException.ThrowIfNull(proto);
        return new PlayerStatus
        {
            PlayInGame = PlayInGameMapper.Instance.ToOriginal(proto.PlayInGame),
            OnlineStatus = EnumMapper<Protobuf.OnlineStatus, OnlineStatus>.ToOriginal(proto.OnlineStatus),
        };
    }
}

public sealed class PlayInGameMapper : MessageMapper<Protobuf.PlayInGame?, PlayInGame?>
{
    public static readonly PlayInGameMapper Instance = new();

    /// <summary>
    /// Null is a normal input here and means that the player is in no party or match, so
    /// PlayerStatusMapper can pass the field on unchecked.
    /// </summary>
    public override PlayInGame? ToOriginal(Protobuf.PlayInGame? proto) =>
        proto == null
            ? null
            : new PlayInGame(
                proto.GameCode,
                proto.GameVersion,
                proto.LobbyId,
                proto.LobbyName,
                PhotonGameMapper.Instance.ToOriginal(proto.PhotonGame)
            );
}

public sealed class PhotonGameMapper : MessageMapper<PhotonGame?, ZenkPhotonGame?>
{
    public static readonly PhotonGameMapper Instance = new();

    /// <summary>
    /// Copies the properties into a new dictionary, so later changes to it don't reach the message.
    /// </summary>
    public override ZenkPhotonGame? ToOriginal(PhotonGame? proto) =>
        proto == null
            ? null
            : new ZenkPhotonGame(proto.Region, proto.RoomId, proto.AppVersion) { CustomProperties = new(proto.CustomProperties) };

    /// <summary>Does not send the properties of the room.</summary>
    public override PhotonGame? ToProto(ZenkPhotonGame? original) =>
        original == null
            ? null
            : new PhotonGame
            {
                Region = original.Region,
                RoomId = original.RoomId,
                AppVersion = original.AppVersion,
            };
}

public sealed class PlayerAttributesMapper : MessageMapper<IEnumerable<KeyValuePair<string, Protobuf.Attribute>>, PlayerAttributes>
{
    public static readonly PlayerAttributesMapper Instance = new();

    /// <summary>
    /// Stricter than ToOriginalMap, which it calls: null throws here instead of giving an empty
    /// table.
    /// </summary>
    public override PlayerAttributes ToOriginal(IEnumerable<KeyValuePair<string, Protobuf.Attribute>> proto)
    {
        ArgumentNullException.ThrowIfNull(proto);
        return ToOriginalMap(proto);
    }

    /// <summary>Returns an empty table for null.</summary>
    public PlayerAttributes ToOriginalMap(IEnumerable<KeyValuePair<string, Protobuf.Attribute>>? protoMap)
    {
        var attributes = new PlayerAttributes();
        // Assigning through the indexer lets the last value win if a key comes twice, where adding
        // would throw.
        foreach (var (key, value) in protoMap ?? [])
            attributes[key] = UnlessEmpty(value);
        return attributes;
    }

    /// <summary>
    /// A type outside these four throws, and since nothing here catches it, the conversion of the
    /// whole player fails with it.
    /// </summary>
    public Attribute ToOriginal(Protobuf.Attribute proto) =>
        proto.Type switch
        {
            PropertyType.Int => new Attribute(proto.Int),
            PropertyType.Float => new Attribute(proto.Float),
            PropertyType.String => new Attribute(proto.String),
            PropertyType.Boolean => new Attribute(proto.Boolean),
            _ => throw new ArgumentOutOfRangeException(nameof(proto), proto.Type, "An attribute can't be of this type"),
        };

    /// <summary>
    /// Keeps the key in the table with a null value, so that a set of changes can still tell which
    /// key to remove. Only "" becomes null: the number 0 and false have no StringValue and remain
    /// attributes.
    /// </summary>
    private Attribute? UnlessEmpty(Protobuf.Attribute proto) =>
        ToOriginal(proto) is var attribute && attribute.IsEmpty() ? null : attribute;
}

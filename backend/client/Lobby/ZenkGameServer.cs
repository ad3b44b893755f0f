/*
 * Holds the address of a party's game server and maps it from the backend's message.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Matchmaking
{
    public sealed class ZenkGameServer(string id, string ip, int port)
    {
        public string Id { get; set; } = id;
        public string IP { get; set; } = ip;
        public int Port { get; set; } = port;
    }
}

namespace Korvanth.Zenk.Matchmaking.Mappers
{
    public sealed class GameServerMapper : MessageMapper<GameServer?, ZenkGameServer?>
    {
        public static readonly GameServerMapper Instance = new();

        /// <summary>
        /// Null passes through, so a party without a server gets a null GameServer instead of an
        /// exception.
        /// </summary>
        public override ZenkGameServer? ToOriginal(GameServer? proto) =>
            proto == null ? null : new ZenkGameServer(proto.Id, proto.Ip, proto.Port);
    }
}

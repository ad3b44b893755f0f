/*
 * Declares one call that fetches several pictures by their ids in a single request.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Pictures of players and clans.</summary>
[RpcService("AvatarRemoteService")]
public interface IAvatarRemoteService
{
    [Rpc("getAvatars")]
    AvatarBinary[] GetAvatars(string[] avatarIds, CancellationToken ct);
}

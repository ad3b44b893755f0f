using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The list of seasons.</summary>
[RpcService("GameSeasonRemoteService")]
public interface IGameSeasonRemoteService
{
    // Not used by this client. The backend refuses these calls as unknown.

    [Rpc("getGameSeasons")]
    GetGameSeasonsResponse GetGameSeasons(CancellationToken ct) => throw new NotImplementedException();
}

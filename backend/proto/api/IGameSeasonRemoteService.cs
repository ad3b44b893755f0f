using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The list of seasons.</summary>
[RpcService("GameSeasonRemoteService")]
public interface IGameSeasonRemoteService
{
    // Calls that no client of ours makes; the backend answers that it does not know them.

    [Rpc("getGameSeasons")]
    GetGameSeasonsResponse GetGameSeasons(CancellationToken ct) => throw new NotImplementedException();
}

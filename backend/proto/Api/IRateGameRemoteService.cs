using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Whether the player should be asked to rate the game, and their answer.</summary>
[RpcService("RateGameRemoteService")]
public interface IRateGameRemoteService
{
    [Rpc("getLastRateGame")]
    GetLastRateGameResponse GetLastRateGame(GetLastRateGameRequest request, CancellationToken ct);

    [Rpc("rateGame")]
    RateGameResponse RateGame(RateGameRequest request, CancellationToken ct);

    [Rpc("askLater")]
    AskLaterResponse AskLater(AskLaterRequest request, CancellationToken ct);

    [Rpc("dontAskLater")]
    DontAskLaterResponse DontAskLater(DontAskLaterRequest request, CancellationToken ct);
}

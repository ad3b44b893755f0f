using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Special offers that are open to the player.</summary>
[RpcService("OffersRemoteService")]
public interface ISpecialOffersRemoteService
{
    [Rpc("getSpecialOffers")]
    GetSpecialOffersResponse GetSpecialOffers(GetSpecialOffersRequest request, CancellationToken ct);
}

/*
 * Offers a single call, under the wire name OffersRemoteService, which lacks the Special of the
 * interface name.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>The player's special offers.</summary>
[RpcService("OffersRemoteService")]
public interface ISpecialOffersRemoteService
{
    [Rpc("getSpecialOffers")]
    GetSpecialOffersResponse GetSpecialOffers(GetSpecialOffersRequest request, CancellationToken ct);
}

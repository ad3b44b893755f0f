/*
 * Declares one event that delivers offer wall rewards, which consist of currencies only, without
 * items.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Rewards of an offer wall.</summary>
[EventListener("OfferWallRemoteEventListener")]
public interface IOfferWallRemoteEventListener
{
    [Event("onOfferWallRewarded")]
    void OnOfferWallRewarded(CurrencyAmount[] rewardedCurrencies);
}

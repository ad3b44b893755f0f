/*
 * Declares two events that deliver what a watched video earned.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Api;

/// <summary>Rewards for watched videos.</summary>
[EventListener("AdsRemoteEventListener")]
public interface IAdsRemoteEventListener
{
    [Event("onAdReward")]
    void OnAdReward(CurrencyAmount[] rewardCurrencies, PlayerInventoryItem[] rewardItems);

    /// <summary>
    /// Adds exchange arrays to the reward. Items precede currencies in that pair, the reverse of
    /// the first pair.
    /// </summary>
    [Event("onAdRewarded")]
    void OnAdRewarded(
        CurrencyAmount[] rewardedCurrencies,
        PlayerInventoryItem[] rewardedItems,
        PlayerInventoryItem[] exchangeItems,
        CurrencyAmount[] exchangeCurrencies
    );
}

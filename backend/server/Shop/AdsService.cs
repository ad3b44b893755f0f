/*
 * Pays coins for a watched video and limits them with a sliding window: a row in ad_reward for
 * each reward, counted before the next one is given.
 */
using Korvanth.Zenk.Server.Inventory;
using Korvanth.Zenk.Server.Players;

namespace Korvanth.Zenk.Server.Shop;

/// <summary>Rewards for watched videos. The backend counts them, because the player could change the client's own count.</summary>
internal sealed class AdsService(Backend backend) : Service(backend), IAdsRemoteService
{
    private static readonly Bundle _reward = new(Coins: 50);

    public void GiveAdReward(string conditions, CancellationToken ct)
    {
        if (conditions != RecipeCodes.AdPrize)
            throw Refused.UnknownAdReward;
        // AdInterval is in seconds and time in milliseconds, hence the factor. Expired rows must
        // go first, because the count below has no time condition.
        Db.Execute($"DELETE FROM ad_reward WHERE player = {Me} AND time <= {Now - SettingsService.AdInterval * 1000L}");
        if (Db.Long($"SELECT COUNT(*) FROM ad_reward WHERE player = {Me}") >= SettingsService.AdsPerInterval)
            throw Refused.TooSoon;
        Db.Execute($"INSERT INTO ad_reward VALUES ({Me}, {Now})");
        var items = Backend.Belongings.Give(Me, _reward);
        To<IAdsRemoteEventListener>(Me).OnAdRewarded([.. _reward.Money], [.. items], [], []);
    }
}

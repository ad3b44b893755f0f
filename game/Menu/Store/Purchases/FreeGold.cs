using Korvanth.RpcSupport;
using Korvanth.Vashmere.Items;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>Tells when the player can take the packs of free gold. The backend counts, and refuses what is too early.</summary>
internal static class FreeGold
{
    private const long MillisecondsPerDay = 24 * 3600 * 1000;

    /// <summary>0 if there is no free gold on this server.</summary>
    public static int PerDay => GetSetting(SettingKeys.GoldPerDay);

    /// <summary>0 if the player can have the product now.</summary>
    public static long GetWaitMilliseconds(string productId)
    {
        var gold = StoreProductIds.GetGold(productId);
        if (gold == 0)
            return 0;
        if (PerDay == 0)
            return long.MaxValue;
        var days = (GetSetting(SettingKeys.GoldTaken) + gold + PerDay - 1) / PerDay;
        var start = ZenkPlayerService.Instance!.Player!.RegistrationDate;
        return Math.Max(0, start + (days - 1) * MillisecondsPerDay - TimeUtils.GetUnixTimeMilliseconds());
    }

    /// <summary>Reads what the backend has counted. Call it after a purchase.</summary>
    public static async Task Update()
    {
        try
        {
            await ZenkApi.Async(ZenkSettingsService.Instance!.Load);
        }
        catch (ConnectionFailedException)
        {
            // The next connection reads it, too.
        }
    }

    private static int GetSetting(string key) => ZenkSettingsService.Instance?.GetIntSetting(key, 0) ?? 0;
}

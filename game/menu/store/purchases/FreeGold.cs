using Korvanth.Zenk.Player;
using Korvanth.Zenk.Settings;
using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>
/// Tells when the player can take the next packs of free gold. The amount grows every day. The backend counts, too, and refuses what is too
/// early.
/// </summary>
internal sealed class FreeGold
{
    private const string TakenKey = "gold.taken";
    private const long MillisecondsPerDay = 24 * 3600 * 1000;

    private static readonly IReadOnlyDictionary<string, int> _packs = new Dictionary<string, int>
    {
        ["gold_pack_100"] = 100,
        ["gold_pack_500"] = 500,
        ["gold_pack_1000"] = 1000,
        ["gold_pack_3000"] = 3000,
    };

    private readonly CloudKeyValueStorage _storage = new();

    /// <summary>0 if the backend sets no limit.</summary>
    private static int PerDay => ZenkSettingsService.Instance?.GetIntSetting("gold_per_day", 0) ?? 0;

    /// <summary>0 if the player can have the product now.</summary>
    public long GetWaitMilliseconds(string productId)
    {
        var perDay = PerDay;
        if (perDay == 0 || !_packs.TryGetValue(productId, out var gold))
            return 0;
        var days = (_storage.Load(TakenKey, 0) + gold + perDay - 1) / perDay;
        var start = ZenkPlayerService.Instance!.Player!.RegistrationDate;
        return Math.Max(0, start + (days - 1) * MillisecondsPerDay - TimeUtils.GetUnixTimeMilliseconds());
    }

    public void Count(string productId)
    {
        if (PerDay > 0 && _packs.TryGetValue(productId, out var gold))
            CoroutineRunner.Instance.StartRoutine(_storage.Save(TakenKey, _storage.Load(TakenKey, 0) + gold));
    }
}

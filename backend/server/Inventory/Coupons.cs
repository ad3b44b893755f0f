/*
 * Looks up a code, checks its limits, records the use and returns the reward, which the caller has
 * to hand out.
 */
namespace Korvanth.Zenk.Server.Inventory;

/// <summary>Promo codes.</summary>
internal sealed class Coupons(Backend backend) : Service(backend)
{
    private static readonly Dictionary<string, Coupon> _coupons = new(StringComparer.OrdinalIgnoreCase)
    {
        ["WELCOME"] = new(new Bundle(500, 0, 401), int.MaxValue),
        ["GOLD50"] = new(new Bundle(Gold: 50), 100),
        ["EXPIRED"] = new(new Bundle(Gold: 50), 0),
    };

    public Bundle Use(string code)
    {
        // Uses are stored under this spelling, so "welcome" and "WELCOME" count together.
        var name = code.Trim().ToUpperInvariant();
        var coupon = _coupons.GetValueOrDefault(name);
        if (coupon == null || Db.Long($"SELECT COUNT(*) FROM coupon_use WHERE coupon = {name}") >= coupon.Uses)
            throw Refused.UnknownCoupon;
        if (!Backend.TryCountAddress(Backend.GiftPace, name))
            throw Refused.CouponIsUsed;
        // No row is inserted if this player has already used the coupon.
        if (Db.Execute($"INSERT OR IGNORE INTO coupon_use VALUES ({name}, {Me})") == 0)
            throw Refused.CouponIsUsed;
        return coupon.Reward;
    }

    private sealed record Coupon(Bundle Reward, int Uses);
}

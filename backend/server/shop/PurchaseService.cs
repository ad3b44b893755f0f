using System.Text.Json;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Server.Events;
using Korvanth.Zenk.Server.Inventory;

namespace Korvanth.Zenk.Server.Shop;

/// <summary>
/// Purchases in the game's own store, which are free. So that gold has a value, each player only gets some of it every day. The receipt
/// must come from the player's own account. A repeated receipt returns nothing, because clients repeat the call after an error.
/// </summary>
internal sealed class PurchaseService(Backend backend) : Service(backend), IInAppPurchaseRemoteService
{
    private static readonly Dictionary<string, Bundle> _products = new()
    {
        ["gold_pack_100"] = new(Gold: 100),
        ["gold_pack_500"] = new(Gold: 500),
        ["gold_pack_1000"] = new(Gold: 1000),
        ["gold_pack_3000"] = new(Gold: 3000),
        ["medal_assistance_bronze"] = new(Items: 100),
        ["medal_assistance_silver"] = new(Items: 101),
        ["medal_assistance_gold"] = new(Items: 102),
        ["medal_assistance_platinum"] = new(Items: 103),
        ["medal_assistance_brilliant"] = new(Items: 104),
        ["competitive_pack_bronze"] = new(0, 0, 115, 301),
        ["competitive_pack_silver"] = new(0, 0, 116, 302),
        ["competitive_pack_gold"] = new(0, 0, 117, 303),
        ["competitive_pack_platinum"] = new(0, 0, 118, 304),
        ["competitive_pack_brilliant"] = new(0, 0, 119, 305),
        ["4_year_gold_pass"] = new(Items: BattlePass.GoldItem),
        [OffersService.Product] = OffersService.Reward,
    };

    private static readonly Dictionary<string, int> _levels = new()
    {
        ["4_year_get_1_lvl"] = 1,
        ["4_year_get_5_lvl"] = 5,
        ["4_year_get_10_lvl"] = 10,
        ["4_year_get_20_lvl"] = 20,
    };

    public ExchangeResult ConfirmGooglePurchase(string json, string signature, CancellationToken ct)
    {
        var key = Db.First($"SELECT public_key FROM player WHERE id = {Me}", row => row.Bytes(0))!;
        if (!AccountProof.IsSigned(json, signature, key))
            throw Refused.WrongProof;
        var receipt = Read(json);
        if (receipt.playerId != Me || string.IsNullOrEmpty(receipt.purchaseToken))
            throw Refused.WrongProof;
        if (Db.Any($"SELECT 1 FROM receipt WHERE token = {receipt.purchaseToken}"))
            return new ExchangeResult();
        if (GetGold(receipt.productId) is > 0 and var gold)
        {
            if (gold > GetFreeGold() || !Backend.TryCountAddress(Backend.GiftPace, "gold"))
                throw Refused.TooSoon;
        }
        else if (!Backend.SellsPacks || receipt.productId == OffersService.Product && !Backend.Offers.IsOpen(Me))
            throw Refused.NotOffered;

        // The purchase must count for the current season, even if the player has signed in during the last one.
        Backend.GameEvents.Begin(Me);
        Db.Execute($"INSERT INTO receipt VALUES ({receipt.purchaseToken}, {Me}, {receipt.productId}, {Now})");
        if (_levels.TryGetValue(receipt.productId, out var levels))
        {
            Backend.Pass.BuyLevels(Me, levels);
            return new ExchangeResult();
        }
        var bundle = _products.GetValueOrDefault(receipt.productId) ?? throw Refused.OutOfRange;
        var result = new ExchangeResult { Currencies = { bundle.Money }, InventoryItems = { Backend.Belongings.Give(Me, bundle) } };
        if (bundle.Items.Contains(BattlePass.GoldItem))
            Backend.Pass.AdvanceAndTell(Me);
        return result;
    }

    private static int GetGold(string product) => product.StartsWith("gold_pack_") ? _products.GetValueOrDefault(product)?.Gold ?? 0 : 0;

    /// <summary>Returns how much free gold the player can take now.</summary>
    private long GetFreeGold()
    {
        const long day = 24 * 3600 * 1000;
        var days = 1 + (Now - Db.Long($"SELECT registered FROM player WHERE id = {Me}")) / day;
        return days * Backend.GoldPerDay - GetTakenGold();
    }

    /// <summary>Returns how much free gold the player has taken so far.</summary>
    public long GetTakenGold() => Db.All($"SELECT product FROM receipt WHERE player = {Me}", row => row.Text(0)).Sum(GetGold);

    private static Receipt Read(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<Receipt>(json) ?? throw Refused.WrongArguments;
        }
        catch (JsonException)
        {
            throw Refused.WrongArguments;
        }
    }

    // The names of the receipt's fields.
    private sealed record Receipt(string productId, string purchaseToken, long purchaseTime, string playerId);
}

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
        [ProductIds.GoldPack100] = new(Gold: 100),
        [ProductIds.GoldPack500] = new(Gold: 500),
        [ProductIds.GoldPack1000] = new(Gold: 1000),
        [ProductIds.GoldPack3000] = new(Gold: 3000),
        [ProductIds.BronzeAssistance] = new(Items: 100),
        [ProductIds.SilverAssistance] = new(Items: 101),
        [ProductIds.GoldAssistance] = new(Items: 102),
        [ProductIds.PlatinumAssistance] = new(Items: 103),
        [ProductIds.BrilliantAssistance] = new(Items: 104),
        [ProductIds.BronzeCompetitive] = new(0, 0, 115, 301),
        [ProductIds.SilverCompetitive] = new(0, 0, 116, 302),
        [ProductIds.GoldCompetitive] = new(0, 0, 117, 303),
        [ProductIds.PlatinumCompetitive] = new(0, 0, 118, 304),
        [ProductIds.BrilliantCompetitive] = new(0, 0, 119, 305),
        [ProductIds.GoldPass] = new(Items: BattlePass.GoldItem),
        [OffersService.Product] = OffersService.Reward,
    };

    private static readonly Dictionary<string, int> _levels = new()
    {
        [ProductIds.OneLevel] = 1,
        [ProductIds.FiveLevels] = 5,
        [ProductIds.TenLevels] = 10,
        [ProductIds.TwentyLevels] = 20,
    };

    // Accounts cost nothing, save gold for months, and can pass it on. So the free gold of an address goes to few of them.
    private readonly Pace _addresses = new(backend.World, 10, TimeSpan.FromDays(30));
    private readonly Pace _receivers = new(backend.World, 1, TimeSpan.FromDays(30));

    public ExchangeResult ConfirmGooglePurchase(string json, string signature, CancellationToken ct)
    {
        var key = Db.First($"SELECT public_key FROM player WHERE id = {Me}", row => row.Bytes(0))!;
        if (!AccountProof.IsSigned(json, signature, key))
            throw Refused.WrongProof;
        var receipt = Read(json);
        if (receipt.PlayerId != Me || string.IsNullOrEmpty(receipt.Token))
            throw Refused.WrongProof;
        if (Db.Any($"SELECT 1 FROM receipt WHERE token = {receipt.Token}"))
            return new ExchangeResult();
        if (GetGold(receipt.ProductId) is > 0 and var gold)
        {
            if (gold > GetFreeGold() || !MayTakeGold())
                throw Refused.TooSoon;
        }
        else if (!Backend.SellsPacks || receipt.ProductId == OffersService.Product && !Backend.Offers.IsOpen(Me))
            throw Refused.NotOffered;

        // The purchase must count for the current season, even if the player has signed in during the last one.
        Backend.GameEvents.Begin(Me);
        Db.Execute($"INSERT INTO receipt VALUES ({receipt.Token}, {Me}, {receipt.ProductId}, {Now})");
        if (_levels.TryGetValue(receipt.ProductId, out var levels))
        {
            Backend.Pass.BuyLevels(Me, levels);
            return new ExchangeResult();
        }
        var bundle = _products.GetValueOrDefault(receipt.ProductId) ?? throw Refused.OutOfRange;
        var result = new ExchangeResult { Currencies = { bundle.Money }, InventoryItems = { Backend.Belongings.Give(Me, bundle) } };
        if (bundle.Items.Contains(BattlePass.GoldItem))
            Backend.Pass.AdvanceAndTell(Me);
        return result;
    }

    private bool MayTakeGold() => _receivers.IsReached(Me) || Backend.TryCountAddress(_addresses, "gold") && _receivers.TryCount(Me);

    private static int GetGold(string product) => ProductIds.GoldPacks.Contains(product) ? _products[product].Gold : 0;

    /// <summary>Returns how much free gold the player can take now.</summary>
    private long GetFreeGold()
    {
        const long day = 24 * 3600 * 1000;
        var days = 1 + (Now - Db.Long($"SELECT registered FROM player WHERE id = {Me}")) / day;
        return days * Backend.GoldPerDay - GetTakenGold();
    }

    /// <summary>Returns how much free gold the player has taken so far.</summary>
    public long GetTakenGold() => Db.All($"SELECT product FROM receipt WHERE player = {Me}", row => row.Text(0)).Sum(GetGold);

    private static PurchaseReceipt Read(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<PurchaseReceipt>(json) ?? throw Refused.WrongArguments;
        }
        catch (JsonException)
        {
            throw Refused.WrongArguments;
        }
    }
}

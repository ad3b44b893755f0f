using System.Text.Json;
using Korvanth.Zenk.Accounts;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>A purchase with its signed receipt, which the backend checks.</summary>
/// <param name="Json">The receipt.</param>
internal sealed record StorePurchase(string ProductId, string Json, string Signature);

/// <summary>
/// The store of the desktop version, where everything is free. It signs receipts with the player's key, and keeps each receipt until the
/// backend has delivered the purchase.
/// </summary>
internal sealed class HomeStore
{
    /// <summary>The price of every product.</summary>
    public const decimal Price = 0;

    /// <summary>The international code for "no currency".</summary>
    public const string Currency = "XXX";

    private const string OpenPurchases = "store.open";

    private readonly List<StorePurchase> _open = Read();

    /// <summary>The player's purchases that were not delivered yet.</summary>
    public StorePurchase[] Open => [.. _open.Where(purchase => purchase.Json.Contains(Player.Id))];

    private static ZenkPlayer Player => ZenkPlayerService.Instance!.Player!;

    public StorePurchase Buy(string productId)
    {
        var receipt = JsonSerializer.Serialize(
            new PurchaseReceipt(productId, Guid.NewGuid().ToString("N"), TimeUtils.GetUnixTimeMilliseconds(), Player.Id)
        );
        using var key = AccountKey.Load(AccountFile.Path);
        var purchase = new StorePurchase(productId, receipt, key.Sign(receipt));
        _open.Add(purchase);
        Save();
        return purchase;
    }

    public void Complete(StorePurchase purchase)
    {
        _open.Remove(purchase);
        Save();
    }

    private static List<StorePurchase> Read() =>
        LocalStore.GetText(OpenPurchases) is { Length: > 0 } text ? JsonSerializer.Deserialize<List<StorePurchase>>(text) ?? [] : [];

    private void Save()
    {
        LocalStore.SetText(OpenPurchases, JsonSerializer.Serialize(_open));
        LocalStore.Flush();
    }
}

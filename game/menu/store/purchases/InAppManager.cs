using Korvanth.RpcSupport;
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>
/// Buys in the device's store and hands the receipts to the backend, which gives the player what they bought. A purchase is complete only then:
/// one that was interrupted is handed in again at the next start.
/// </summary>
public sealed class InAppManager
{
    private const int RetryMilliseconds = 3000;

    private static readonly PerApp<InAppManager> _instance = new(() => new InAppManager());

    private readonly Dictionary<string, Action<PurchaseResult>> _callbacks = [];
    private HomeStore? _store;
    private bool _isConfirming;

    public static InAppManager Instance => _instance.Value;

    public bool IsInitialized => _store != null;

    /// <summary>After the player has signed in.</summary>
    public async void Initialize()
    {
        if (!Device.HasStore || IsInitialized)
            return;
        _store = new HomeStore();
        await TryAgain();
    }

    /// <summary>Says so when there is no store.</summary>
    public bool CheckAvailable()
    {
        if (!IsInitialized)
            Dialogs.Message(Texts.Get("Inventory/InAppNotAvailable"), Texts.Get("Inventory/InAppCantConnectStore"));
        return IsInitialized;
    }

    /// <summary>All that the store sells.</summary>
    public StoreProduct[] GetProducts() =>
        [.. StoreProductIds.All.Select(id => new StoreProduct(id, HasReceipt: _store!.Open.Any(purchase => purchase.ProductId == id)))];

    public string GetLocalizedPrice(string productId) => Texts.Get("Store/Free");

    /// <param name="callback">called once; a later purchase of the same product takes its place</param>
    public void Purchase(string productId, Action<PurchaseResult> callback)
    {
        _callbacks[productId] = callback;
        try
        {
            Confirm(_store!.Buy(productId));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException)
        {
            EngineLog.Exception(failure, nameof(InAppManager));
            Tell(productId, new(false, PurchaseFailureReason.PurchasingUnavailable, Internal: true, ""));
        }
    }

    /// <summary>Hands in again what the player has paid for and not received.</summary>
    public async void RestoreTransactions(Action<RestoreResult> callback) => callback(await TryAgain());

    private async Task<RestoreResult> TryAgain()
    {
        try
        {
            foreach (var purchase in _store!.Open)
                if (!await ConfirmPurchase(purchase))
                    return new(false);
            return new(true);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, nameof(InAppManager));
            return new(false, failure);
        }
    }

    private async void Confirm(StorePurchase purchase)
    {
        try
        {
            await ConfirmPurchase(purchase);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, nameof(InAppManager));
        }
    }

    /// <returns>False while another one is being confirmed: this one waits for the next try.</returns>
    private async Task<bool> ConfirmPurchase(StorePurchase purchase)
    {
        var id = purchase.ProductId;
        if (_isConfirming)
        {
            Tell(id, new(false, PurchaseFailureReason.Unknown, Message: "Confirmation already in progress"));
            return false;
        }
        _isConfirming = true;
        try
        {
            await HandIn(purchase);
            await ConsumeSurplus(id);
            AnalyticsManager.InAppSuccess(id);
            _store!.Complete(purchase);
        }
        catch (Exception failure)
        {
            Tell(id, new(false, PurchaseFailureReason.Unknown, Message: RpcErrorText.GetMessage(failure)));
            throw;
        }
        finally
        {
            _isConfirming = false;
        }
        Tell(id, new(true));
        return true;
    }

    /// <summary>As long as the backend cannot be reached, there is nothing but to wait.</summary>
    private static async Task HandIn(StorePurchase purchase)
    {
        while (true)
            try
            {
                await ZenkInventoryService.Instance!.ProcessInAppPurchase(purchase.ProductId, purchase.Json, purchase.Signature);
                return;
            }
            catch (Exception failure) when (failure is ConnectionFailedException or UnauthorizedException)
            {
                await Task.Delay(TimeSpan.FromMilliseconds(RetryMilliseconds), App.Current.Clock);
            }
    }

    private static Task ConsumeSurplus(string productId) =>
        StoreProductIds.IsMedalProduct(productId) ? KeepBest(100, 104)
        : StoreProductIds.IsCompetitiveProduct(productId) ? KeepBest(115, 119)
        : StoreProductIds.IsFourYearProduct(productId) ? KeepBest(140, 145)
        : Task.CompletedTask;

    /// <summary>Of medals that come in grades, the player keeps the highest.</summary>
    private static async Task KeepBest(int firstId, int lastId)
    {
        var service = ZenkInventoryService.Instance!;
        var medals = service.GetInventoryItems().Where(item => item.DefinitionId >= firstId && item.DefinitionId <= lastId);
        foreach (var medal in medals.OrderByDescending(item => item.DefinitionId).Skip(1).ToArray())
            await service.ConsumeInventoryItems(medal.Id, 1);
    }

    private void Tell(string productId, PurchaseResult result)
    {
        if (_callbacks.Remove(productId, out var callback))
            callback(result);
    }
}

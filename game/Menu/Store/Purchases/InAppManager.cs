using Korvanth.RpcSupport;
using Korvanth.Vashmere.Analytics;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Api.Exceptions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>
/// Buys products in the store and sends the receipts to the backend, which delivers them. If a purchase is interrupted before the delivery,
/// its receipt is sent again at the next start.
/// </summary>
public sealed class InAppManager
{
    private const int RetryMilliseconds = 3000;

    private static readonly Log _log = Log.GetLogger(nameof(InAppManager));
    private static readonly PerApp<InAppManager> _instance = new(() => new InAppManager());

    private readonly Dictionary<string, Action<PurchaseResult>> _callbacks = [];
    private HomeStore? _store;
    private bool _isConfirming;

    public static InAppManager Instance => _instance.Value;

    public bool IsInitialized => _store != null;

    /// <summary>Connects to the store. The player has to be signed in.</summary>
    public async void Initialize()
    {
        if (!Device.HasStore || IsInitialized)
            return;
        _store = new HomeStore();
        await ConfirmOpenPurchases();
    }

    /// <summary>Returns whether there is a store, and tells the player if there is none.</summary>
    public bool CheckAvailable()
    {
        if (!IsInitialized)
            Dialogs.Message(Texts.Get("Inventory/InAppNotAvailable"), Texts.Get("Inventory/InAppCantConnectStore"));
        return IsInitialized;
    }

    /// <summary>Returns all products of the store.</summary>
    public StoreProduct[] GetProducts() =>
        [.. StoreProductIds.All.Select(id => new StoreProduct(id, HasReceipt: _store!.Open.Any(purchase => purchase.ProductId == id)))];

    /// <summary>The price, or the time until the player can have the product.</summary>
    public string GetLocalizedPrice(string productId) =>
        FreeGold.GetWaitMilliseconds(productId) is > 0 and < long.MaxValue and var wait
            ? TimeUtils.FormatDuration(wait)
            : Texts.Get("Store/Free");

    public bool CanPurchase(string productId) => FreeGold.GetWaitMilliseconds(productId) == 0;

    /// <param name="callback">Runs once when the purchase ends. A later purchase of the same product replaces it.</param>
    public void Purchase(string productId, Action<PurchaseResult> callback)
    {
        _callbacks[productId] = callback;
        try
        {
            Confirm(_store!.Buy(productId));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ArgumentException)
        {
            _log.Error(failure);
            Finish(productId, new(false, PurchaseFailureReason.PurchasingUnavailable, Internal: true, ""));
        }
    }

    /// <summary>Sends the receipts of all undelivered purchases again.</summary>
    public async void RestoreTransactions(Action<RestoreResult> callback) => callback(await ConfirmOpenPurchases());

    private async Task<RestoreResult> ConfirmOpenPurchases()
    {
        var result = new RestoreResult(true);
        foreach (var purchase in _store!.Open)
            try
            {
                if (!await ConfirmPurchase(purchase))
                    return new(false);
            }
            catch (Exception failure)
            {
                // The others may still be delivered.
                _log.Error(failure);
                result = new(false, failure);
            }
        return result;
    }

    private async void Confirm(StorePurchase purchase)
    {
        try
        {
            await ConfirmPurchase(purchase);
        }
        catch (Exception failure)
        {
            _log.Error(failure);
        }
    }

    /// <returns>False if another purchase is being confirmed. This one is then confirmed at the next attempt.</returns>
    private async Task<bool> ConfirmPurchase(StorePurchase purchase)
    {
        var id = purchase.ProductId;
        if (_isConfirming)
        {
            Finish(id, new(false, PurchaseFailureReason.Unknown, Message: "Confirmation already in progress"));
            return false;
        }
        _isConfirming = true;
        try
        {
            await SendReceipt(purchase);
            if (StoreProductIds.GetGold(id) > 0)
                await FreeGold.Update();
            await ConsumeSurplus(id);
            AnalyticsManager.InAppSuccess(id, StoreProductIds.GetProductCategory(id), HomeStore.Price, HomeStore.Currency);
            _store!.Complete(purchase);
        }
        catch (Exception failure)
        {
            // The backend does not offer the product any more, so it would refuse the receipt at every start.
            if (failure is OperationRestrictedRpcException)
                _store!.Complete(purchase);
            Finish(id, new(false, PurchaseFailureReason.Unknown, Message: RpcErrorText.GetMessage(failure)));
            throw;
        }
        finally
        {
            _isConfirming = false;
        }
        Finish(id, new(true));
        return true;
    }

    /// <summary>Sends a receipt to the backend. Tries again as long as there is no connection.</summary>
    private static async Task SendReceipt(StorePurchase purchase)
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

    /// <summary>Removes all medals in this range except the best one.</summary>
    private static async Task KeepBest(int firstId, int lastId)
    {
        var service = ZenkInventoryService.Instance!;
        var medals = service.GetInventoryItems().Where(item => item.DefinitionId >= firstId && item.DefinitionId <= lastId);
        foreach (var medal in medals.OrderByDescending(item => item.DefinitionId).Skip(1).ToArray())
            await service.ConsumeInventoryItems(medal.Id, 1);
    }

    private void Finish(string productId, PurchaseResult result)
    {
        if (_callbacks.Remove(productId, out var callback))
            callback(result);
    }
}

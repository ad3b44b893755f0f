/*
 * Keeps a local copy of the player's items, currencies and definitions, and runs the remote
 * operations that change them. Load fetches the definitions before the inventory, because items
 * are converted with them. Operations such as purchases and recipes call the backend first and
 * then queue the outcome in an InventoryOps, whose Apply passes the batch to ApplyOperations,
 * which changes the tables under one lock. Flags go the other way: they change locally first and
 * are restored after an error. Rewards for videos arrive through the nested listener and end in
 * the same kind of batch.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory.Events;
using Korvanth.Zenk.Inventory.Exceptions;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Inventory.Ops;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Stats;

namespace Korvanth.Zenk.Inventory;

/// <summary>
/// The player's items, all item definitions, and all operations on them. After a call the local inventory is updated by a batch of changes
/// instead of being loaded again.
/// </summary>
public sealed partial class ZenkInventoryService : ZenkService<ZenkInventoryService>
{
    /// <summary>The player has received the reward for a watched video.</summary>
    public readonly ZenkEvent<AdRewardedEventArgs> AdRewardedEvent = new();
    /// <summary>
    /// ApplyOperations posts this at most once for a batch. Loading the inventory and changing
    /// flags or properties do not post it.
    /// </summary>
    public readonly ZenkEvent<InventoryItemsUpdatedEventArgs> InventoryItemsUpdatedEvent = new();
    public readonly ZenkEvent<CurrenciesUpdatedEventArgs> CurrenciesUpdatedEvent = new();

    /// <summary>A purchase in the store is complete, and the player has received the items.</summary>
    public readonly ZenkEvent<InAppProcessedEventArgs> InAppProcessedEvent = new();

    private readonly InventoryRemoteService _inventoryRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly InAppPurchaseRemoteService _inAppPurchaseRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly AdsRemoteService _adsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly AdsRemoteEventListener _remoteEventListener;

    // Set when the definitions are loaded, or when loading them has failed.
    private readonly ManualResetEventSlim _definitionsLoaded = new();

    // Guards the tables below. While it is held, only events may be posted.
    private readonly Lock _lock = new();
    /// <summary>
    /// InventoryItemMapper holds the same instance and does not take the lock, so a load replaces
    /// the dictionary as a whole instead of editing it.
    /// </summary>
    private Dictionary<int, ZenkInventoryItemDefinition> _inventoryDefinitions = [];
    /// <summary>
    /// Keyed by the item's Id. The getters hand out these objects themselves, so a later change of
    /// quantity or flags is visible to whoever holds one.
    /// </summary>
    private Dictionary<int, ZenkInventoryItem> _inventoryItems = [];
    private ZenkCurrencyAmounts _currencies = [];
    private Dictionary<int, ZenkInventoryItemPropertyDefinitions> _itemPropertyDefinitions = [];

    /// <summary>
    /// A field initializer cannot use "this", so the listener is created here.
    /// </summary>
    public ZenkInventoryService() => _remoteEventListener = new AdsRemoteEventListener(this);

    /// <summary>
    /// The order matters: definitions, then items, then property rules. An exception in one step
    /// skips the later ones and reaches the caller.
    /// </summary>
    public override void Load()
    {
        try
        {
            LoadDefinitions();
        }
        finally
        {
            // Without the finally, a failed request would leave the callers of WaitForDefinitions
            // blocked. They continue even if there are no definitions.
            _definitionsLoaded.Set();
        }
        // Needs the definitions, because an item without one is left out of the inventory.
        LoadInventory();
        // The remote call is made before the lock is taken, so readers are not held up by the
        // network. ToDictionary throws if two entries have the same item definition.
        var rules = _inventoryRemoteService
            .GetInventoryItemPropertyDefinitions(default)
            .ToDictionary(rule => rule.ItemDefinitionId, ToOriginal);
        lock (_lock)
            _itemPropertyDefinitions = rules;
    }

    /// <summary>
    /// Clears just the property rules. Items stay, so the next LoadInventory can take over their
    /// unsent changes, and until the next Load SetProperty finds no rules.
    /// </summary>
    public override void Unload()
    {
        lock (_lock)
            _itemPropertyDefinitions = [];
    }

    protected override object[] Listeners => [_remoteEventListener];

    /// <summary>Blocks until the item definitions are loaded for the first time. For services that convert items while they load.</summary>
    internal void WaitForDefinitions() => _definitionsLoaded.Wait();

    /// <summary>
    /// The array is a copy and can be enumerated without the lock, but its elements are the live
    /// items.
    /// </summary>
    public ZenkInventoryItem[] GetInventoryItems()
    {
        lock (_lock)
            return [.. _inventoryItems.Values];
    }

    public ZenkInventoryItem GetInventoryItem(int id)
    {
        lock (_lock)
            return _inventoryItems.GetValueOrDefault(id) ?? throw new ZenkInventoryException($"InventoryItem with id {id} not found");
    }

    public bool IsInventoryItemExists(int id)
    {
        lock (_lock)
            return _inventoryItems.ContainsKey(id);
    }

    /// <summary>
    /// A currency with a stored amount of 0 returns 0. One that has no entry throws.
    /// </summary>
    public float GetCurrencyAmount(int id)
    {
        lock (_lock)
            return _currencies.TryGetValue(id, out var amount)
                ? amount
                : throw new ZenkInventoryException($"Currency with id {id} not found");
    }

    public ZenkInventoryItemDefinition GetInventoryItemDefinition(int id)
    {
        lock (_lock)
            return _inventoryDefinitions.GetValueOrDefault(id) ?? throw new ZenkInventoryException($"Definition with id {id} not found");
    }

    public List<ZenkInventoryItemDefinition> GetInventoryItemDefinitions()
    {
        lock (_lock)
            return [.. _inventoryDefinitions.Values];
    }

    public InventoryOps CreateInventoryOps() => new(this);

    /// <summary>
    /// Runs the operations in the order of the list, under one lock, so that other threads using
    /// the lock see the state before or after the whole batch. The list is not cleared here;
    /// InventoryOps.Apply does that afterwards.
    /// </summary>
    public void ApplyOperations(List<Operation> operations)
    {
        lock (_lock)
        {
            // Collected over the whole batch: three currency changes lead to one event.
            var (currenciesChanged, itemsChanged) = (false, false);
            foreach (var operation in operations)
                switch (operation)
                {
                    case CurrencyAmountOperation o:
                        _currencies.AddAmount(o.CurrencyId, o.Amount);
                        currenciesChanged = true;
                        break;
                    case InventoryItemAddOperation o:
                        // Add throws if the id is already present, so a replacement needs its
                        // remove operation earlier in the list.
                        _inventoryItems.Add(o.Item.Id, o.Item);
                        itemsChanged = true;
                        break;
                    case InventoryItemRemoveOperation o:
                        // Removing an id that is not present does nothing, but still counts as a
                        // change.
                        _inventoryItems.Remove(o.InventoryItemId);
                        itemsChanged = true;
                        break;
                    case InventoryItemConsumeOperation o:
                        // The operator |= evaluates its right side even if the flag is already
                        // true. With || the item would not be consumed after an earlier item
                        // change.
                        itemsChanged |= Consume(o);
                        break;
                }
            // Events follow the loop, so they are posted when the tables already hold the result
            // of the complete batch.
            if (currenciesChanged)
                CurrenciesUpdatedEvent.Invoke(new CurrenciesUpdatedEventArgs());
            if (itemsChanged)
                InventoryItemsUpdatedEvent.Invoke(new InventoryItemsUpdatedEventArgs());
        }
    }

    /// <summary>Returns another player's items of these definitions.</summary>
    public Task<ZenkInventoryItem[]> GetFriendInventoryItemsByIdAsync(string playerId, int[] itemDefinitions) =>
        ZenkApi.Async(() => GetFriendInventoryItemsById(playerId, itemDefinitions));

    /// <summary>
    /// Blocks during the remote call. The items are just returned and do not enter the local
    /// tables, which hold the player's own items.
    /// </summary>
    public ZenkInventoryItem[] GetFriendInventoryItemsById(string playerId, int[] itemDefinitions) =>
        InventoryItemMapper.Instance.ToOriginalArray(_inventoryRemoteService.GetPlayerInventory(playerId, itemDefinitions, default));

    public Task<ZenkInventoryItem> ConsumeInventoryItems(int inventoryItemId, int quantity) =>
        ZenkApi.Async(() =>
        {
            // An exception from the backend ends the method here, before anything has changed
            // locally.
            var left = InventoryItemMapper.Instance.ToOriginal(
                _inventoryRemoteService.ConsumeInventoryItem(inventoryItemId, quantity, default)
            );
            var ops = CreateInventoryOps();
            // The local item is replaced by the returned one instead of being reduced. If 2 of 5
            // are consumed and an item with quantity 3 comes back, that item takes the old place;
            // with quantity 0 the item is just removed.
            ops.RemoveItem(inventoryItemId);
            if (left.Quantity != 0)
                ops.AddItem(left);
            ops.Apply();
            return left;
        });

    /// <param name="toManyItems">Creates single items instead of a stack.</param>
    public Task<ZenkInventoryItem[]> BuyInventoryItems(int definitionId, int quantity, int currencyId, bool toManyItems) =>
        ZenkApi.Async(() =>
        {
            // Without a known price nothing is bought, because it could not be subtracted afterwards.
            if (!GetInventoryItemDefinition(definitionId).BuyPrice.TryGetValue(currencyId, out var price))
                throw new ZenkInventoryException($"Definition with id {definitionId} has no price in currency {currencyId}");
            var bought = InventoryItemMapper.Instance.ToOriginalArray(
                _inventoryRemoteService.BuyInventoryItem(definitionId, quantity, currencyId, toManyItems, default)
            );
            var ops = CreateInventoryOps();
            // The price is for one item and comes from the local definition: a price of 2.5 and a
            // quantity of 4 subtract 10.
            ops.RemoveCurrency(currencyId, price * quantity);
            foreach (var item in bought)
                ops.AddItem(item);
            ops.Apply();
            return bought;
        });

    /// <summary>Exchanges currencies and items by a recipe.</summary>
    public Task<ZenkInventoryResult> ExecuteRecipe(string recipeCode, ZenkCurrencyAmounts currencies, int[] inventoryItemIds) =>
        ZenkApi.Async(() =>
        {
            // Converted before the call, while the same table is used again below to subtract what
            // was paid.
            var paid = CurrencyAmountsMapper.Instance.ToProto(currencies);
            var result = ExchangeResultMapper.Instance.ToOriginal(
                _inventoryRemoteService.ExecuteRecipe(recipeCode, paid, inventoryItemIds, default)
            );
            var ops = CreateInventoryOps();
            // Payment and reward go into the same batch. Paying 100 and receiving 30 of one
            // currency queues -100 and +30, which lowers the amount by 70 with one event.
            foreach (var (id, amount) in currencies)
                ops.RemoveCurrency(id, amount);
            // Items that were put in are removed before the results are added, so a result may
            // have the same id as an input.
            foreach (var id in inventoryItemIds)
                ops.RemoveItem(id);
            ops.Add(result.Currencies.Amounts, result.InventoryItems);
            ops.Apply();
            // Statistics are not part of the batch. They are raised one by one after the inventory
            // is up to date.
            foreach (var stat in result.Stats ?? [])
                AddToStats(stat);
            return result;
        });

    /// <summary>Sends the receipt of a purchase. Sending it again has no effect, so it can be repeated.</summary>
    public Task<ZenkInventoryResult> ProcessInAppPurchase(string productId, string receipt, string signature) =>
        ZenkApi.Async(() =>
        {
            // Just the receipt and the signature are sent. The product id is used for the event
            // alone.
            var result = ExchangeResultMapper.Instance.ToOriginal(
                _inAppPurchaseRemoteService.ConfirmGooglePurchase(receipt, signature, default)
            );
            var ops = CreateInventoryOps();
            ops.Add(result.Currencies.Amounts, result.InventoryItems);
            ops.Apply();
            // Posted after Apply, so the items are already in the inventory. It is also posted
            // when the result is empty, in which case Apply posts no event.
            InAppProcessedEvent.Invoke(new InAppProcessedEventArgs(productId));
            return result;
        });

    public Task ActivateCoupon(string couponId) =>
        ZenkApi.Async(() =>
        {
            var given = _inventoryRemoteService.ActivateCoupon(new ActivateCouponRequest { CouponId = couponId }, default);
            // What the coupon gives is added locally in one batch, after the backend has accepted
            // it. If the call throws, the inventory is unchanged.
            var ops = CreateInventoryOps();
            ops.Add(
                CurrencyAmountMapper.Instance.ToOriginalArray(given.Currencies),
                InventoryItemMapper.Instance.ToOriginalArray(given.InventoryItems)
            );
            ops.Apply();
        });

    /// <summary>Attaches an item to another one, for example a charm to a gun. The attached item is used up.</summary>
    public Task MountInventoryItemAsync(int consumedItemId, int modifiedItemId, string modificationName) =>
        ZenkApi.Async(() => MountInventoryItem(consumedItemId, modifiedItemId, modificationName));

    /// <summary>
    /// Blocks during the remote call; MountInventoryItemAsync wraps this method.
    /// </summary>
    public void MountInventoryItem(int consumedItemId, int modifiedItemId, string modificationName)
    {
        var request = new MountInventoryItemRequest
        {
            ConsumedItemId = consumedItemId,
            ModifiedItemId = modifiedItemId,
            ModificationName = modificationName,
        };
        var response = _inventoryRemoteService.MountInventoryItem(request, default);
        var ops = CreateInventoryOps();
        ops.RemoveItem(consumedItemId);
        // The modified item is exchanged for the version in the response. It must be removed
        // first, because adding an id that is still present throws.
        ops.RemoveItem(modifiedItemId);
        ops.AddItem(InventoryItemMapper.Instance.ToOriginal(response.ModifiedItem));
        // The response may also contain an item that was taken off. It goes back into the
        // inventory as an item of its own.
        if (response.UnmountedItem != null)
            ops.AddItem(InventoryItemMapper.Instance.ToOriginal(response.UnmountedItem));
        ops.Apply();
    }

    public Task UnmountInventoryItemAsync(int modifiedItemId, string modificationName) =>
        ZenkApi.Async(() => UnmountInventoryItem(modifiedItemId, modificationName));

    public void UnmountInventoryItem(int modifiedItemId, string modificationName)
    {
        var request = new UnmountInventoryItemRequest { ModifiedItemId = modifiedItemId, ModificationName = modificationName };
        var response = _inventoryRemoteService.UnmountInventoryItem(request, default);
        // Unlike mounting, this does not read the modified item from the response. The local
        // object is edited: the property named after the modification is removed from it.
        var modified = GetInventoryItem(modifiedItemId);
        modified.ItemProperties.Properties.TryRemove(modificationName, out _);
        var ops = CreateInventoryOps();
        // The same object is taken out and put back. The table ends up with the same item, and the
        // batch counts as an item change, so the event is posted.
        ops.RemoveItem(modifiedItemId);
        ops.AddItem(modified);
        if (response.UnmountedItem != null)
            ops.AddItem(InventoryItemMapper.Instance.ToOriginal(response.UnmountedItem));
        ops.Apply();
    }

    public Task SetInventoryItemFlags(int itemId, int flag) => SetInventoryItemsFlags(new Dictionary<int, int> { [itemId] = flag });

    /// <summary>The new flags take effect at once. After an error the old ones are restored, unless there are newer ones.</summary>
    public Task SetInventoryItemsFlags(IReadOnlyDictionary<int, int> itemFlags) =>
        ZenkApi.Async(() =>
        {
            var message = new ItemFlags();
            // Remembers the replaced flags of each item for the case that the call fails.
            var before = new Dictionary<int, int>();
            lock (_lock)
                foreach (var (id, flags) in itemFlags)
                {
                    message.Flags.Add(id, flags);
                    before[id] = _inventoryItems[id].Flags;
                    _inventoryItems[id].Flags = flags;
                }
            try
            {
                // The lock is free during the call, so flags can change again or the items can be
                // loaded anew before an error is handled.
                _inventoryRemoteService.SetInventoryItemFlags(message, default);
            }
            catch
            {
                // Restores just the flags that still have the value set above. If 1 was changed to
                // 2 and the item still has 2, it returns to 1; if it has 3 by now, 3 stays. Items
                // are looked up again, because the table may have been replaced.
                lock (_lock)
                    foreach (var (id, flags) in before)
                        if (_inventoryItems.TryGetValue(id, out var item) && item.Flags == itemFlags[id])
                            item.Flags = flags;
                throw;
            }
        });

    /// <summary>Requests the reward for a watched video. It arrives as an event.</summary>
    public Task GiveAdReward(string conditions) => ZenkApi.Async(() => _adsRemoteService.GiveAdReward(conditions, default));

    /// <summary>
    /// Fetches and converts outside the lock, then swaps in the finished dictionary. Duplicate
    /// definition ids make ToDictionary throw, and the previous definitions remain.
    /// </summary>
    private void LoadDefinitions()
    {
        var definitions = InventoryItemDefinitionMapper
            .Instance.ToOriginalList(_inventoryRemoteService.GetInventoryItemDefinitions(default))
            .ToDictionary(definition => definition.Id);
        lock (_lock)
            _inventoryDefinitions = definitions;
        // The mapper must have the definitions before LoadInventory converts items and before
        // waiting services are released.
        InventoryItemMapper.Instance.Definitions = definitions;
    }

    /// <summary>
    /// Builds new tables from the backend's inventory and swaps both in at once. Items without a
    /// known definition are logged and left out, so looking them up later throws.
    /// </summary>
    private void LoadInventory()
    {
        var inventory = _inventoryRemoteService.GetPlayerInventory(default);
        var items = new Dictionary<int, ZenkInventoryItem>();
        foreach (var item in InventoryItemMapper.Instance.ToOriginalList(inventory.InventoryItems))
            if (item.Definition != null)
                items.Add(item.Id, item);
            else
                Logger.Error($"Definition with ID {item.DefinitionId} not found");
        var currencies = CurrencyAmountsMapper.Instance.ToOriginal(inventory.Currencies);

        // Taking over unsent changes and swapping the tables share one lock, so SetProperty cannot
        // record a change on an old item in between. Changes of items that no longer exist are
        // dropped.
        lock (_lock)
        {
            // Keeps unsent changes of the last connection.
            foreach (var old in _inventoryItems.Values)
                if (!old.ItemProperties.ChangedProperties.IsEmpty && items.TryGetValue(old.Id, out var item))
                    item.ItemProperties.ChangedProperties = old.ItemProperties.ChangedProperties;
            (_inventoryItems, _currencies) = (items, currencies);
        }
    }

    /// <summary>
    /// The inner dictionary is keyed by property name, which is how SetProperty looks up a rule.
    /// </summary>
    private static ZenkInventoryItemPropertyDefinitions ToOriginal(InventoryItemPropertyDefinitions proto) =>
        new()
        {
            DefinitionId = proto.ItemDefinitionId,
            Definitions = proto.Definitions.ToDictionary(
                rule => rule.Key,
                rule => ItemPropertyDefinitionMapper.Instance.ToOriginal(rule.Value)
            ),
        };

    /// <summary>
    /// Called by ApplyOperations, which holds the lock. Returns false if the item is not present,
    /// so that this alone causes no event.
    /// </summary>
    private bool Consume(InventoryItemConsumeOperation operation)
    {
        if (!_inventoryItems.TryGetValue(operation.InventoryItemId, out var item))
            return false;
        item.Quantity -= operation.Quantity;
        // A stack of 3 that loses 1 stays with 2. A stack of 1 that loses 1 or more is removed, so
        // no item is left with 0 or less by consuming.
        if (item.Quantity < 1)
            _inventoryItems.Remove(item.Id);
        return true;
    }

    /// <summary>
    /// The result holds an increase while the setters store a total, so the current value is read
    /// first: 10 and an increase of 5 are stored as 15. A null entry matches none of the patterns
    /// and is skipped.
    /// </summary>
    private static void AddToStats(ZenkStatAmount? stat)
    {
        var stats = ZenkPlayerStatsService.Instance!;
        if (stat is { IsInt: true })
            stats.SetIntStat(stat.StatId, stats.GetIntStat(stat.StatId) + stat.IntValue);
        else if (stat is { IsFloat: true })
            stats.SetFloatStat(stat.StatId, stats.GetFloatStat(stat.StatId) + stat.FloatValue);
        else if (stat is { IsLong: true })
            stats.SetLongState(stat.StatId, stats.GetLongState(stat.StatId) + stat.LongValue);
    }

    private sealed class AdsRemoteEventListener(ZenkInventoryService service) : IAdsRemoteEventListener
    {
        /// <summary>
        /// A reward without an exchange takes the same path, with empty arrays for the exchanged
        /// part.
        /// </summary>
        public void OnAdReward(CurrencyAmount[] rewardCurrencies, PlayerInventoryItem[] rewardItems) =>
            OnAdRewarded(rewardCurrencies, rewardItems, [], []);

        public void OnAdRewarded(
            CurrencyAmount[] rewardedCurrencies,
            PlayerInventoryItem[] rewardedItems,
            PlayerInventoryItem[] exchangeItems,
            CurrencyAmount[] exchangeCurrencies
        )
        {
            var items = InventoryItemMapper.Instance.ToOriginalList(rewardedItems);
            var exchanged = InventoryItemMapper.Instance.ToOriginalList(exchangeItems);
            var ops = service.CreateInventoryOps();
            // Rewarded and exchanged items are both added to the inventory. They are kept in
            // separate lists just for the event.
            items.ForEach(ops.AddItem);
            exchanged.ForEach(ops.AddItem);
            var currencies = Add(ops, rewardedCurrencies);
            var exchangedCurrencies = Add(ops, exchangeCurrencies);
            // Must come before the event, so that its listeners find the reward in the inventory.
            ops.Apply();
            service.AdRewardedEvent.Invoke(new AdRewardedEventArgs(currencies, items, exchanged, exchangedCurrencies));
        }

        /// <summary>
        /// Queues each amount for the inventory and sums it by currency for the event. Two entries
        /// of 5 and 3 in one currency become two operations, but one amount of 8 in the table.
        /// </summary>
        private static ZenkCurrencyAmounts Add(InventoryOps ops, CurrencyAmount[] amounts)
        {
            var table = new ZenkCurrencyAmounts();
            foreach (var amount in amounts)
            {
                ops.AddCurrency(amount.CurrencyId, amount.Value);
                table.AddAmount(amount.CurrencyId, amount.Value);
            }
            return table;
        }
    }
}

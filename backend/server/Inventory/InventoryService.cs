/*
 * Answers a player's requests to list, buy, use up and decorate items. Methods that change an item
 * follow one path: fetch it from Backend.Belongings for the caller, check the request against
 * Backend.Catalogue, change the object and hand it to Save. Requests that break a rule end in a
 * Refused exception, thrown before the change it guards. Charms, stickers and the kill counter
 * share the Properties map of an item, so the methods that write there check the property name
 * first.
 */
using Korvanth.Zenk.Server.Market;
using Korvanth.Zenk.Server.Players;

namespace Korvanth.Zenk.Server.Inventory;

/// <summary>
/// The caller's inventory. Clients remove a whole stack when a recipe uses one item of it, so items are given one by one. Only bought
/// stacks remain.
/// </summary>
internal sealed class InventoryService(Backend backend) : Service(backend), IInventoryRemoteService
{
    /// <summary>
    /// Also limits how many separate items one purchase can create when toManyItems is set.
    /// </summary>
    private const int MostAtOnce = 100;
    private const int KnownFlags = ItemKeys.Equipped | ItemKeys.Seen | ItemKeys.EquippedByCt | ItemKeys.EquippedByTr;

    public InventoryItemDefinition[] GetInventoryItemDefinitions(CancellationToken ct) => Backend.Catalogue.Messages;

    public InventoryItemPropertyDefinitions[] GetInventoryItemPropertyDefinitions(CancellationToken ct) =>
        Backend.Catalogue.PropertyMessages;

    public PlayerInventory GetPlayerInventory(CancellationToken ct)
    {
        Backend.Readers.HasRead(Me, Readers.Part.Inventory);
        return new() { Currencies = { Backend.Belongings.GetMoney(Me) }, InventoryItems = { Backend.Belongings.GetItems(Me) } };
    }

    public PlayerInventoryItem[] GetPlayerInventory(string playerId, int[] itemDefinitionIds, CancellationToken ct)
    {
        PageStart(0, itemDefinitionIds.Length);
        return [.. Backend.Belongings.GetItems(playerId, itemDefinitionIds)];
    }

    /// <summary>
    /// Payment comes before the items, so an exception from Pay leaves the player without them.
    /// </summary>
    public PlayerInventoryItem[] BuyInventoryItem(int inventoryItemId, int quantity, int currencyId, bool toManyItems, CancellationToken ct)
    {
        var definition = Backend.Catalogue.Get(inventoryItemId);
        if (quantity is < 1 or > MostAtOnce)
            throw Refused.OutOfRange;
        // An unknown currency and an item without a price in that currency both end as 0 and are
        // refused below, so nothing is given away free.
        var price = currencyId switch
        {
            CurrencyIds.Coins => definition.Coins,
            CurrencyIds.Gold => definition.Gold,
            _ => 0,
        };
        if (price == 0)
            throw Refused.NoPrice;

        // The cast comes before the multiplication, because int could overflow: 100 items at
        // 30,000,000 make 3,000,000,000, above the int limit of 2,147,483,647.
        Backend.Belongings.Pay(Me, currencyId, (long)price * quantity);
        // For a quantity of 3, toManyItems makes three calls that give one item each, otherwise
        // one call gives a quantity of 3.
        return toManyItems
            ? [.. Enumerable.Range(0, quantity).Select(_ => Backend.Belongings.Give(Me, definition.Id))]
            : [Backend.Belongings.Give(Me, definition.Id, quantity)];
    }

    public PlayerInventoryItem ConsumeInventoryItem(int inventoryItemId, int quantity, CancellationToken ct)
    {
        var item = Backend.Belongings.Get(Me, inventoryItemId);
        // Using up the whole stack is allowed, so Save may receive an item with a quantity of 0.
        if (quantity < 1 || quantity > item.Quantity)
            throw Refused.OutOfRange;
        item.Quantity -= quantity;
        Backend.Belongings.Save(Me, item);
        return item;
    }

    public ExchangeResult ExecuteRecipe(string recipeCode, CurrencyAmount[] currencies, int[] inventoryItemIds, CancellationToken ct) =>
        Backend.Recipes.Execute(recipeCode, currencies, inventoryItemIds);

    public MountInventoryItemResponse MountInventoryItem(MountInventoryItemRequest request, CancellationToken ct)
    {
        var skin = Backend.Belongings.Get(Me, request.ModifiedItemId);
        var part = Backend.Belongings.Get(Me, request.ConsumedItemId);
        // A charm place takes a charm and a sticker place takes a sticker. Any other name gives
        // false, which keeps clients from overwriting other properties.
        var fits = request.ModificationName switch
        {
            ItemKeys.Charm => Backend.Catalogue.Get(part.ItemDefinitionId).Kind == InventoryKind.Charm,
            var name => ItemKeys.IsSticker(name) && Backend.Catalogue.Get(part.ItemDefinitionId).Kind == InventoryKind.Sticker,
        };
        if (!fits || !Backend.Catalogue.Get(skin.ItemDefinitionId).IsGunSkin)
            throw Refused.OutOfRange;

        // TakeOff must run before the new part is written under the same name, otherwise it would
        // remove the new one. The answer refers to the same skin object, so it also shows the
        // property set below.
        var answer = new MountInventoryItemResponse { ModifiedItem = skin, UnmountedItem = TakeOff(skin, request.ModificationName) };
        part.Quantity--;
        Backend.Belongings.Save(Me, part);
        // Stores the definition of the part and not the id of its stack, because TakeOff later
        // gives a new item from this definition.
        skin.Properties[request.ModificationName] = new InventoryItemProperty { Type = PropertyType.Int, IntValue = part.ItemDefinitionId };
        Backend.Belongings.Save(Me, skin);
        return answer;
    }

    public UnmountInventoryItemResponse UnmountInventoryItem(UnmountInventoryItemRequest request, CancellationToken ct)
    {
        var skin = Backend.Belongings.Get(Me, request.ModifiedItemId);
        // The name is checked as well as the presence of the property. Otherwise a client could
        // name the kill counter, which lies in the same map, and have it removed.
        if (
            request.ModificationName != ItemKeys.Charm && !ItemKeys.IsSticker(request.ModificationName)
            || !skin.Properties.ContainsKey(request.ModificationName)
        )
            throw Refused.NothingMounted;
        var answer = new UnmountInventoryItemResponse { UnmountedItem = TakeOff(skin, request.ModificationName) };
        Backend.Belongings.Save(Me, skin);
        return answer;
    }

    /// <summary>Skips the empty entries that the client sends for unchanged items.</summary>
    public void SetInventoryItemsProperties(InventoryItemProperties[] args, CancellationToken ct)
    {
        var changes = Array.FindAll(args, change => change.Properties.Count > 0);
        // Each item once. A call could otherwise store the same one for seconds, and all players would wait.
        if (changes.DistinctBy(change => change.Id).Count() < changes.Length)
            throw Refused.OutOfRange;
        // The number of kills that the time played since the last accepted call allows, rounded
        // down. All items of this call share it.
        var possible = (int)Backend.PlayedTime.GetSince(Me, PlayedTime.UncountedKills) / PlayedTime.SecondsPerKill;
        foreach (var change in changes)
        {
            var item = Backend.Belongings.Get(Me, change.Id);
            foreach (var (name, value) in change.Properties)
            {
                // Clients may only change the kill counter of a weapon.
                if (
                    name != ItemKeys.StatTrackValue
                    || !Backend.Catalogue.Get(item.ItemDefinitionId).IsStatTrack
                    || value.Type != PropertyType.Int
                )
                    throw Refused.OutOfRange;
                var before = item.Properties.TryGetValue(name, out var old) ? old.IntValue : 0;
                // The counter can't fall, and rises at most by what is left. With 5 possible, a
                // change from 10 to 12 leaves 3, and a second weapon at 7 that asks for 20 gets
                // 10.
                var after = Math.Clamp(value.IntValue, before, before + possible);
                possible -= after - before;
                item.Properties[name] = new InventoryItemProperty { Type = PropertyType.Int, IntValue = after };
            }
            Backend.Belongings.Save(Me, item);
        }
        // Starts the time anew, so that the same playing time can't pay for kills twice. Unused
        // kills are lost with it. A call with nothing but empty entries leaves the time running.
        if (changes.Length > 0)
            Backend.PlayedTime.BeginAgain(Me, PlayedTime.UncountedKills);
    }

    public void SetInventoryItemFlags(ItemFlags itemFlags, CancellationToken ct)
    {
        // Unknown bits are dropped without an error. An id that isn't among the caller's items
        // changes no row and is refused.
        foreach (var (id, flags) in itemFlags.Flags)
            if (Db.Execute($"UPDATE item SET flags = {flags & KnownFlags} WHERE player = {Me} AND id = {id}") == 0)
                throw Refused.UnknownItem;
    }

    public ActivateCouponResponse ActivateCoupon(ActivateCouponRequest request, CancellationToken ct)
    {
        var reward = Backend.Coupons.Use(request.CouponId);
        return new ActivateCouponResponse { Currencies = { reward.Money }, InventoryItems = { Backend.Belongings.Give(Me, reward) } };
    }

    // A charm is returned, a sticker is destroyed.
    private PlayerInventoryItem? TakeOff(PlayerInventoryItem skin, string place)
    {
        // Remove comes first in the condition, so the property is gone even where null is
        // returned, as for a sticker. The caller has to save the skin afterwards.
        if (!skin.Properties.Remove(place, out var mounted) || place != ItemKeys.Charm || mounted.IntValue == 0)
            return null;
        return Backend.Belongings.Give(Me, mounted.IntValue);
    }
}

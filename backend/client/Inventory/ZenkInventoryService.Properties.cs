/*
 * Changes item properties in two steps. SetProperty checks a value against the definition of the
 * property and records it in ChangedProperties, and UpdateChangedProperties later collects the
 * recorded values and sends them in one call. The lock is held while changes are recorded,
 * collected or put back, but not during the remote call, so new changes can arrive meanwhile. Load
 * must have filled the property definitions before SetProperty is called.
 */
using Korvanth.Zenk.Inventory.Exceptions;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Inventory;

// Properties of items that the client can change, such as kill counters. They are changed locally first and sent together.
public sealed partial class ZenkInventoryService
{
    public void SetInventoryItemProperty(int itemId, string propertyName, int value) =>
        SetProperty(itemId, propertyName, new ZenkInventoryItemProperty(value));

    /// <summary>Changes an item locally. <see cref="UpdateChangedProperties"/> sends the change.</summary>
    public void SetProperty(int itemId, string propertyName, ZenkInventoryItemProperty value)
    {
        lock (_lock)
        {
            if (!_inventoryItems.TryGetValue(itemId, out var item))
                throw new ZenkInventoryException($"Item with id {itemId} not found!");
            // The indexer throws KeyNotFoundException if there is no entry for the item's
            // definition, while an unknown property name leads to a ZenkInventoryException.
            if (!_itemPropertyDefinitions[item.DefinitionId].Definitions.TryGetValue(propertyName, out var rule))
                throw new ZenkInventoryException($"Property definition with name {propertyName} not found!");
            if (rule.SetByType != ZenkItemPropertySetByType.Client)
                throw new ZenkInventoryException($"Property with name {propertyName} can't be applied to item {itemId} by Client!");
            // Nothing is converted: an int value for a Float property is refused.
            if (!IsOfType(value, rule.Type))
                throw new ZenkInventoryException($"Property with name {propertyName} has incorrent type!");
            // Replaces an earlier unsent value: after 5 and then 6, just 6 is sent.
            item.ItemProperties.ChangedProperties[propertyName] = value;
        }
    }

    /// <summary>Sends all changed properties. After an error they remain unsent.</summary>
    public Task UpdateChangedProperties() =>
        ZenkApi.Async(() =>
        {
            var sent = new List<(int ItemId, string Name, ZenkInventoryItemProperty Value)>();
            // The changes are taken out before the call, so a value set while it runs is recorded
            // anew and waits for the next call.
            var messages = TakeChanges(sent);
            try
            {
                _inventoryRemoteService.SetInventoryItemsProperties(messages, default);
            }
            catch
            {
                PutBack(sent);
                throw;
            }
        });

    private static bool IsOfType(ZenkInventoryItemProperty value, ZenkItemPropertyDefinitionType type) =>
        type switch
        {
            ZenkItemPropertyDefinitionType.Integer => value.IsInt,
            ZenkItemPropertyDefinitionType.Float => value.IsFloat,
            ZenkItemPropertyDefinitionType.Boolean => value.IsBool,
            _ => value.IsString,
        };

    /// <summary>Creates one message for each changed item, and marks its changes as sent.</summary>
    private InventoryItemProperties[] TakeChanges(List<(int ItemId, string Name, ZenkInventoryItemProperty Value)> taken)
    {
        // The spread runs Take for all items before the lock is released. An item without changes
        // yields a message with just its id.
        lock (_lock)
            return [.. _inventoryItems.Values.Select(Take)];

        InventoryItemProperties Take(ZenkInventoryItem item)
        {
            var message = new InventoryItemProperties { Id = item.Id };
            foreach (var (name, value) in item.ItemProperties.ChangedProperties)
            {
                message.Properties.Add(name, ToProto(value));
                // Reads fall back to Properties once ChangedProperties is cleared, so the value
                // must be stored here to stay visible.
                item.ItemProperties.Properties[name] = value;
                taken.Add((item.Id, name, value));
            }
            item.ItemProperties.ChangedProperties.Clear();
            return message;
        }
    }

    /// <summary>The items may have been loaded again meanwhile. Newer values are kept.</summary>
    private void PutBack(List<(int ItemId, string Name, ZenkInventoryItemProperty Value)> sent)
    {
        // TryAdd keeps a newer value: if 5 was sent and 6 was set during the call, 6 remains.
        // Items that have left the inventory are skipped.
        lock (_lock)
            foreach (var (itemId, name, value) in sent)
                if (_inventoryItems.TryGetValue(itemId, out var item))
                    item.ItemProperties.ChangedProperties.TryAdd(name, value);
    }

    private static InventoryItemProperty ToProto(ZenkInventoryItemProperty value) =>
        value switch
        {
            { IsBool: true } => new InventoryItemProperty { Type = PropertyType.Boolean, BooleanValue = value.BoolValue },
            { IsInt: true } => new InventoryItemProperty { Type = PropertyType.Int, IntValue = value.IntValue },
            { IsFloat: true } => new InventoryItemProperty { Type = PropertyType.Float, FloatValue = value.FloatValue },
            _ => new InventoryItemProperty { Type = PropertyType.String, StringValue = value.StringValue },
        };
}

using System.Collections.Concurrent;

namespace Korvanth.Zenk.Inventory;

/// <summary>An item of the player.</summary>
public sealed class ZenkInventoryItem
{
    /// <summary>Unique for each player.</summary>
    public int Id { get; set; }

    /// <summary>Null if the item is unknown.</summary>
    public ZenkInventoryItemDefinition? Definition { get; set; }
    public int DefinitionId { get; set; }
    public int Quantity { get; set; }
    public int Flags { get; set; }
    public long Date { get; set; }
    public ZenkInventoryItemProperties ItemProperties { get; set; } = new(new());
}

/// <summary>A kind of item.</summary>
public sealed class ZenkInventoryItemDefinition
{
    public int Id { get; set; }
    public string DisplayName { get; set; } = "";

    /// <summary>The price of one item, by currency.</summary>
    public Dictionary<int, float> BuyPrice { get; set; } = [];
    public Dictionary<int, float> SellPrice { get; set; } = [];

    /// <summary>Additional data for screens, such as "value", "collection" and "season".</summary>
    public Dictionary<string, string> Properties { get; set; } = [];
    public bool CanBeTraded { get; set; }
}

/// <summary>A value of one of four types.</summary>
public sealed class ZenkInventoryItemProperty
{
    public int IntValue { get; }
    public float FloatValue { get; }
    public string? StringValue { get; }
    public bool BoolValue { get; }

    public bool IsInt { get; }
    public bool IsFloat { get; }
    public bool IsString { get; }
    public bool IsBool { get; }

    public ZenkInventoryItemProperty(int value) => (IntValue, IsInt) = (value, true);

    public ZenkInventoryItemProperty(float value) => (FloatValue, IsFloat) = (value, true);

    public ZenkInventoryItemProperty(string value) => (StringValue, IsString) = (value, true);

    public ZenkInventoryItemProperty(bool value) => (BoolValue, IsBool) = (value, true);
}

/// <summary>
/// The properties of a single item, such as its kill counter and its stickers. Local changes are visible at once, before the backend knows
/// them.
/// </summary>
public sealed class ZenkInventoryItemProperties(ConcurrentDictionary<string, ZenkInventoryItemProperty> properties)
{
    public ConcurrentDictionary<string, ZenkInventoryItemProperty> Properties { get; } = properties;

    /// <summary>Changes that were not sent yet.</summary>
    public ConcurrentDictionary<string, ZenkInventoryItemProperty> ChangedProperties { get; set; } = new();

    public int GetIntProperty(string key, int defaultValue) => Find(key, property => property.IsInt)?.IntValue ?? defaultValue;

    public bool GetBoolValue(string key, bool defaultValue) => Find(key, property => property.IsBool)?.BoolValue ?? defaultValue;

    private ZenkInventoryItemProperty? Find(string key, Predicate<ZenkInventoryItemProperty> isOfKind)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (ChangedProperties.TryGetValue(key, out var changed) && isOfKind(changed))
            return changed;
        return Properties.TryGetValue(key, out var confirmed) && isOfKind(confirmed) ? confirmed : null;
    }
}

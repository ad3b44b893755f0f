using System.Collections.Concurrent;

namespace Korvanth.Zenk.Inventory;

/// <summary>Something that the player owns.</summary>
public sealed class ZenkInventoryItem
{
    /// <summary>Unique among one player's items.</summary>
    public int Id { get; set; }

    /// <summary>Null if the catalogue does not know the item.</summary>
    public ZenkInventoryItemDefinition? Definition { get; set; }
    public int DefinitionId { get; set; }
    public int Quantity { get; set; }
    public int Flags { get; set; }
    public long Date { get; set; }
    public ZenkInventoryItemProperties ItemProperties { get; set; } = new(new());
}

/// <summary>One entry of the catalogue.</summary>
public sealed class ZenkInventoryItemDefinition
{
    public int Id { get; set; }
    public string DisplayName { get; set; } = "";

    /// <summary>What one piece costs, by currency.</summary>
    public Dictionary<int, float> BuyPrice { get; set; } = [];
    public Dictionary<int, float> SellPrice { get; set; } = [];

    /// <summary>What the screens know of it: "value", "collection", "season" and the like.</summary>
    public Dictionary<string, string> Properties { get; set; } = [];
    public bool CanBeTraded { get; set; }
}

/// <summary>A value of one of four kinds.</summary>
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

/// <summary>What is special about one item: its counter, its stickers. What the game has changed counts at once, before the backend knows it.</summary>
public sealed class ZenkInventoryItemProperties(ConcurrentDictionary<string, ZenkInventoryItemProperty> properties)
{
    public ConcurrentDictionary<string, ZenkInventoryItemProperty> Properties { get; } = properties;

    /// <summary>Not sent yet.</summary>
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

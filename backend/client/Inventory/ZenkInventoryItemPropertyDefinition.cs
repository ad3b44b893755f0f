namespace Korvanth.Zenk.Inventory;

public enum ZenkItemPropertyDefinitionType
{
    String = 0,
    Float = 1,
    Integer = 2,
    Boolean = 3,
}

/// <summary>Who may change a property.</summary>
public enum ZenkItemPropertySetByType
{
    GameServer = 0,
    OfficialGameServer = 1,
    Client = 2,
}

public sealed class ZenkInventoryItemPropertyDefinition
{
    public string Name { get; set; } = "";
    public ZenkItemPropertyDefinitionType Type { get; set; }

    /// <summary>The value is kept when the item changes its owner.</summary>
    public bool SaveInTrade { get; set; }
    public ZenkItemPropertySetByType SetByType { get; set; }
}

/// <summary>The possible properties of an item by name.</summary>
public sealed class ZenkInventoryItemPropertyDefinitions
{
    public int DefinitionId { get; set; }
    public Dictionary<string, ZenkInventoryItemPropertyDefinition> Definitions { get; set; } = [];
}

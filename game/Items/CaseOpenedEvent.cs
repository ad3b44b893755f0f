using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Items;

/// <summary>The player has opened a case.</summary>
public sealed class CaseOpenedEvent(ZenkInventoryItemDefinition definition) : BaseEvent
{
    /// <summary>The item that was in the case.</summary>
    public ZenkInventoryItemDefinition Definition { get; } = definition;
}

/// <summary>The player has opened a box.</summary>
public sealed class BoxOpenedEvent(ZenkInventoryItemDefinition definition) : BaseEvent
{
    /// <summary>The item that was in the box.</summary>
    public ZenkInventoryItemDefinition Definition { get; } = definition;
}

/*
 * Carries the reason for a grant and its inventory result to the event's subscribers; both are
 * fixed when it is constructed.
 */
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Core;

public enum ItemGrantReason
{
    None = 0,
    LevelUp = 1,
    DropInGame = 2,
    GoodGame = 3,
}

/// <summary>The player has received items.</summary>
public sealed class ItemsGrantedEvent(ItemGrantReason reason, ZenkInventoryResult result) : BaseEvent
{
    public ItemGrantReason Reason { get; } = reason;
    public ZenkInventoryResult Result { get; } = result;
}

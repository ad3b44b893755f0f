using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.Marketplace.Events;

// The player's own requests

public sealed record NewProcessingRequestEventArgs(ZenkMarketplaceProcessingRequest Request);

public sealed record PlayerRequestOpenedEventArgs(ZenkMarketplaceOpenRequest Request);

/// <param name="InventoryItem">The item that the player has received, or got back.</param>
public sealed record PlayerRequestClosedEventArgs(ZenkMarketplaceClosedRequest Request, ZenkInventoryItem? InventoryItem);

// Requests of all players, for the trades that a screen shows

public sealed record TradeRequestOpenedEventArgs(ZenkMarketplaceOpenRequest Request);

public sealed record TradeRequestClosedEventArgs(ZenkMarketplaceClosedRequest Request);

public sealed record TradeUpdatedEventArgs(ZenkMarketplaceTrade Trade);

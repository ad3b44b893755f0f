using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.Marketplace.Events;

// The player's own requests

public sealed record NewProcessingRequestEventArgs(ZenkMarketplaceProcessingRequest Request);

public sealed record PlayerRequestOpenedEventArgs(ZenkMarketplaceOpenRequest Request);

/// <param name="InventoryItem">What the player has got, or got back, by it.</param>
public sealed record PlayerRequestClosedEventArgs(ZenkMarketplaceClosedRequest Request, ZenkInventoryItem? InventoryItem);

// Anybody's, in the trades that a screen watches

public sealed record TradeRequestOpenedEventArgs(ZenkMarketplaceOpenRequest Request);

public sealed record TradeRequestClosedEventArgs(ZenkMarketplaceClosedRequest Request);

public sealed record TradeUpdatedEventArgs(ZenkMarketplaceTrade Trade);

using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Player;

namespace Korvanth.Zenk.Marketplace;

public enum ZenkMarketplaceRequestType
{
    None = 0,
    Sale = 1,
    Purchase = 2,
}

public enum ZenkMarketplaceClosingReason
{
    None = 0,
    SuccessTransaction = 1,
    NotEnoughFunds = 2,
    Cancelled = 3,
    SaleRequestNotFound = 4,
}

/// <summary>A player's request to sell an item, or to buy items of a kind.</summary>
public abstract class ZenkMarketplaceRequest
{
    public string RequestId { get; set; } = "";
    public int ItemDefinitionId { get; set; }
    public ZenkPlayer? Creator { get; set; }
    public ZenkMarketplaceRequestType Type { get; set; }
    public ZenkInventoryItemDefinition? Definition { get; set; }

    /// <summary>For each item.</summary>
    public float Price { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    public long CreateDate { get; set; }
    public int Quantity { get; set; }

    /// <summary>Only set for a purchase of one certain offer.</summary>
    public string? BySaleRequestId { get; set; }
    public ZenkInventoryItemProperties? ItemProperties { get; set; }

    public bool IsSaleRequest => Type == ZenkMarketplaceRequestType.Sale;
    public bool IsPurchaseRequest => Type == ZenkMarketplaceRequestType.Purchase;
}

/// <summary>On the market, waiting for a buyer or seller.</summary>
public sealed class ZenkMarketplaceOpenRequest : ZenkMarketplaceRequest;

/// <summary>The backend has not opened or cancelled the request yet.</summary>
public sealed class ZenkMarketplaceProcessingRequest : ZenkMarketplaceRequest
{
    public enum ProcessingState
    {
        Creating = 0,
        Cancelling = 1,
    }

    public ProcessingState State { get; set; }
}

/// <summary>
/// A completed request or part of a request. <see cref="ZenkMarketplaceRequest.RequestId"/> is the id of the whole request.
/// </summary>
public sealed class ZenkMarketplaceClosedRequest : ZenkMarketplaceRequest
{
    public string Id { get; set; } = "";
    public long CloseDate { get; set; }
    public ZenkMarketplaceClosingReason Reason { get; set; }
    public ZenkPlayer? Partner { get; set; }
    public string PartnerRequestId { get; set; } = "";
}

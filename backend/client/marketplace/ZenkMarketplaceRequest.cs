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

/// <summary>Somebody wants to sell an item, or to buy some of a kind.</summary>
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

    /// <summary>The one sale that a purchase is after, if it is after one.</summary>
    public string? BySaleRequestId { get; set; }
    public ZenkInventoryItemProperties? ItemProperties { get; set; }

    public bool IsSaleRequest => Type == ZenkMarketplaceRequestType.Sale;
    public bool IsPurchaseRequest => Type == ZenkMarketplaceRequestType.Purchase;
}

/// <summary>On the market, waiting for a partner.</summary>
public sealed class ZenkMarketplaceOpenRequest : ZenkMarketplaceRequest;

/// <summary>The backend has not yet said that it is open, or that it is cancelled.</summary>
public sealed class ZenkMarketplaceProcessingRequest : ZenkMarketplaceRequest
{
    public enum ProcessingState
    {
        Creating = 0,
        Cancelling = 1,
    }

    public ProcessingState State { get; set; }
}

/// <summary>A request that has ended, or the part of it that has. <see cref="ZenkMarketplaceRequest.RequestId"/> is that request's.</summary>
public sealed class ZenkMarketplaceClosedRequest : ZenkMarketplaceRequest
{
    public string Id { get; set; } = "";
    public long CloseDate { get; set; }
    public ZenkMarketplaceClosingReason Reason { get; set; }
    public ZenkPlayer? Partner { get; set; }
    public string PartnerRequestId { get; set; } = "";
}

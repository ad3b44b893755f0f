/*
 * Turns the marketplace messages of the backend into the client's own objects: requests in their
 * three stages, trades and settings. The request and trade mappers take the item definition from
 * the inventory service through Parts, so that service must exist and have its definitions before
 * they run. Enums are cast by number after a range check, and a number outside the range throws.
 * Only request types and closing reasons are also mapped back, for the filters of queries.
 */
using Google.Protobuf.Collections;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Player.Mappers;
using Korvanth.Zenk.Protobuf;
using ProcessingState = Korvanth.Zenk.Marketplace.ZenkMarketplaceProcessingRequest.ProcessingState;

namespace Korvanth.Zenk.Marketplace.Mappers;

public sealed class MarketplaceOpenRequestMapper : MessageMapper<OpenRequest, ZenkMarketplaceOpenRequest>
{
    public static readonly MarketplaceOpenRequestMapper Instance = new();

    /// <summary>
    /// BySaleRequestId is not filled here and stays null. Creator is null if the message has no
    /// player; for the player's own requests the service replaces it afterwards.
    /// </summary>
    public override ZenkMarketplaceOpenRequest ToOriginal(OpenRequest proto) =>
        new()
        {
            RequestId = proto.Id,
            ItemDefinitionId = proto.ItemDefinitionId,
            Definition = Parts.Definition(proto.ItemDefinitionId),
            Creator = Parts.Player(proto.Creator),
            CreateDate = proto.CreateDate,
            Type = MarketplaceRequestTypeMapper.ToOriginal(proto.Type),
            Price = proto.Price,
            Quantity = proto.Quantity,
            ItemProperties = Parts.Properties(proto.Properties),
        };
}

/// <summary>
/// Leaves Creator unset. ZenkMarketplaceService.PostLoad fills it in for the requests that Load has
/// mapped.
/// </summary>
public sealed class MarketplaceProcessingRequestMapper : MessageMapper<ProcessingRequest, ZenkMarketplaceProcessingRequest>
{
    public static readonly MarketplaceProcessingRequestMapper Instance = new();

    public override ZenkMarketplaceProcessingRequest ToOriginal(ProcessingRequest proto) =>
        new()
        {
            RequestId = proto.Id,
            ItemDefinitionId = proto.ItemDefinitionId,
            Definition = Parts.Definition(proto.ItemDefinitionId),
            CreateDate = proto.CreateDate,
            Type = MarketplaceRequestTypeMapper.ToOriginal(proto.Type),
            Price = proto.Price,
            State = ToOriginal(proto.State),
            Quantity = proto.Quantity,
            ItemProperties = Parts.Properties(proto.Properties),
        };

    /// <summary>
    /// Here 0 is a valid value, Creating, unlike in the type and reason mappers. 1 gives
    /// Cancelling, and 2 throws.
    /// </summary>
    public static ProcessingState ToOriginal(Protobuf.ProcessingState processingState) =>
        (int)processingState is 0 or 1
            ? (ProcessingState)processingState
            : throw new ArgumentOutOfRangeException(nameof(processingState), processingState, null);
}

public sealed class MarketplaceClosedRequestMapper : MessageMapper<ClosedRequest, ZenkMarketplaceClosedRequest>
{
    public static readonly MarketplaceClosedRequestMapper Instance = new();

    /// <summary>
    /// Id names this one closing, while RequestId comes from OriginId and names the whole request.
    /// A request for 5 items that closes as 2 and then 3 gives two objects with different Ids and
    /// the same RequestId.
    /// </summary>
    public override ZenkMarketplaceClosedRequest ToOriginal(ClosedRequest proto) =>
        new()
        {
            Id = proto.Id,
            RequestId = proto.OriginId,
            ItemDefinitionId = proto.ItemDefinitionId,
            Definition = Parts.Definition(proto.ItemDefinitionId),
            CreateDate = proto.CreateDate,
            CloseDate = proto.CloseDate,
            Price = proto.Price,
            Creator = Parts.Player(proto.Creator),
            Partner = Parts.Player(proto.Partner),
            Type = MarketplaceRequestTypeMapper.ToOriginal(proto.Type),
            PartnerRequestId = proto.PartnerRequestId,
            Reason = MarketplaceClosingReasonMapper.ToOriginal(proto.Reason),
            Quantity = proto.Quantity,
            ItemProperties = Parts.Properties(proto.Properties),
        };
}

public sealed class MarketplaceTradeMapper : MessageMapper<Trade, ZenkMarketplaceTrade>
{
    public static readonly MarketplaceTradeMapper Instance = new();

    /// <summary>
    /// The id of a trade is the id of its item definition, so one number serves both the
    /// constructor and the lookup.
    /// </summary>
    public override ZenkMarketplaceTrade ToOriginal(Trade proto) =>
        new(proto.Id)
        {
            Definition = Parts.Definition(proto.Id),
            SalesCount = proto.SalesCount,
            PurchasesCount = proto.PurchasesCount,
            SalePrice = proto.SalesPrice,
            PurchasePrice = proto.PurchasesPrice,
        };
}

public sealed class MarketplaceSettingsMapper : MessageMapper<MarketplaceSettings, ZenkMarketplaceSettings>
{
    public static readonly MarketplaceSettingsMapper Instance = new();

    /// <summary>
    /// Needs no item definitions, so Load can map the settings before it waits for them.
    /// </summary>
    public override ZenkMarketplaceSettings ToOriginal(MarketplaceSettings proto) =>
        new()
        {
            Enabled = proto.Enabled,
            CurrencyId = proto.CurrencyId,
            CommissionPercent = proto.CommissionPercent,
            MinCommission = proto.MinCommission,
            BannedUntil = proto.BannedUntilDate,
        };
}

/// <summary>The numbers are the same on both sides. "None" is not a valid type.</summary>
public static class MarketplaceRequestTypeMapper
{
    /// <summary>
    /// 1 gives Sale and 2 gives Purchase. The check is needed because a C# enum cast accepts any
    /// number, so 0 or 3 would otherwise pass through as an invalid type.
    /// </summary>
    public static ZenkMarketplaceRequestType ToOriginal(MarketRequestType proto) =>
        (int)proto is 1 or 2 ? (ZenkMarketplaceRequestType)proto : throw new ArgumentOutOfRangeException(nameof(proto), proto, null);

    /// <summary>
    /// Throws for None, so callers that use None for "no filter" must leave the field unset instead
    /// of calling this.
    /// </summary>
    public static MarketRequestType ToProto(ZenkMarketplaceRequestType original) =>
        (int)original is 1 or 2 ? (MarketRequestType)original : throw new ArgumentOutOfRangeException(nameof(original), original, null);
}

/// <inheritdoc cref="MarketplaceRequestTypeMapper"/>
public static class MarketplaceClosingReasonMapper
{
    /// <summary>
    /// Accepts 1 to 4, from SuccessTransaction to SaleRequestNotFound; 0 and 5 throw.
    /// </summary>
    public static ZenkMarketplaceClosingReason ToOriginal(ClosingReason proto) =>
        (int)proto is >= 1 and <= 4
            ? (ZenkMarketplaceClosingReason)proto
            : throw new ArgumentOutOfRangeException(nameof(proto), proto, null);

    /// <summary>
    /// None throws here too, so the queries for closed requests skip the call when no reason is
    /// chosen.
    /// </summary>
    public static ClosingReason ToProto(ZenkMarketplaceClosingReason original) =>
        (int)original is >= 1 and <= 4 ? (ClosingReason)original : throw new ArgumentOutOfRangeException(nameof(original), original, null);
}

/// <summary>The fields that all kinds of requests have.</summary>
internal static class Parts
{
    /// <summary>
    /// Throws a NullReferenceException if the inventory service has not been created yet.
    /// </summary>
    public static ZenkInventoryItemDefinition Definition(int id) => ZenkInventoryService.Instance!.GetInventoryItemDefinition(id);

    /// <summary>
    /// A message field that is not set reads as null in protobuf, and it stays null here instead of
    /// reaching PlayerMapper.
    /// </summary>
    public static ZenkPlayer? Player(Protobuf.Player? player) => player == null ? null : PlayerMapper.Instance.ToOriginal(player);

    public static ZenkInventoryItemProperties Properties(MapField<string, InventoryItemProperty> properties) =>
        new(new(InventoryItemMapper.FillProperties(properties)));
}

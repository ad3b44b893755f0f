namespace Korvanth.Zenk.Server.Market;

internal enum RequestState
{
    Creating,
    Open,
    Cancelling,
}

/// <summary>An offer to sell one item, or an order for items of a kind.</summary>
/// <param name="Cents">The price of one item, in hundredths.</param>
/// <param name="Item">The item on sale. Empty for an order.</param>
/// <param name="SaleId">Only set if the purchase is for one certain offer.</param>
internal sealed record Request(
    string Id,
    string Player,
    MarketRequestType Type,
    int Definition,
    long Cents,
    long Created,
    int Quantity,
    PlayerInventoryItem Item,
    RequestState State,
    string SaleId
)
{
    public static readonly Fragment Columns = new(
        "r.id, r.player, r.type, r.definition, r.cents, r.created, r.quantity, r.item, r.state, r.sale"
    );

    public bool IsSale => Type == MarketRequestType.SaleRequest;

    public static Request Read(Row row) =>
        new(
            row.Text(0),
            row.Text(1),
            (MarketRequestType)row.Int(2),
            row.Int(3),
            row.Long(4),
            row.Long(5),
            row.Int(6),
            row.Message<PlayerInventoryItem>(7),
            (RequestState)row.Int(8),
            row.Text(9)
        );
}

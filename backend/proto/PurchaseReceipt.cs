using System.Text.Json.Serialization;

namespace Korvanth.Zenk.Api;

/// <summary>What a player signs to buy something.</summary>
/// <param name="Token">Unique, so that the purchase counts once.</param>
/// <param name="Time">In Unix milliseconds.</param>
public sealed record PurchaseReceipt(
    [property: JsonPropertyName("productId")] string ProductId,
    [property: JsonPropertyName("purchaseToken")] string Token,
    [property: JsonPropertyName("purchaseTime")] long Time,
    [property: JsonPropertyName("playerId")] string PlayerId
);

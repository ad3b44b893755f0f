/*
 * Converts the backend's answer to a rating, with null for whatever is missing. Empty texts become
 * null through OrNone, and a reward list is null both when there is no reward and when the list is
 * empty.
 */
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.RateGame.Mappers;

public sealed class RateGameResponseMapper : MessageMapper<RateGameResponse, ZenkRateGameResponse>
{
    public static readonly RateGameResponseMapper Instance = new();

    public override ZenkRateGameResponse ToOriginal(RateGameResponse proto) =>
        new()
        {
            Rate = proto.Rate,
            Message = proto.Message.OrNone(),
            InternalData = proto.InternalData.OrNone(),
            Context = proto.Context.OrNone(),
            Timestamp = proto.Timestamp,
            RewardCurrencies = proto.Reward is { Currencies.Count: > 0 } paid
                ? CurrencyAmountMapper.Instance.ToOriginalArray(paid.Currencies)
                : null,
            RewardInventoryItems = proto.Reward is { Items.Count: > 0 } given
                ? InventoryItemMapper.Instance.ToOriginalArray(given.Items)
                : null,
        };
}

internal static class RateGameTexts
{
    /// <summary>
    /// Protobuf texts are empty instead of null when unset. Only "" becomes null; a single space
    /// stays.
    /// </summary>
    public static string? OrNone(this string text) => text.Length > 0 ? text : null;
}

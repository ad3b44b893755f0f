/*
 * Converts the backend's messages about seasons, passes, challenges and progress into the client's
 * own classes. GameEventMapper hands its passes to GamePassMapper, and that one hands its levels
 * to GamePassLevelMapper, so a single call builds the whole season. Challenges and progress
 * responses are mapped by separate calls. Rewards go to the inventory mappers, so the items in a
 * progress response depend on the definitions held by InventoryItemMapper.
 */
using System.Globalization;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.GameEvents.Mappers;

public sealed class GameEventMapper : MessageMapper<CurrentGameEvent, ZenkGameEvent>
{
    public static readonly GameEventMapper Instance = new();

    public override ZenkGameEvent ToOriginal(CurrentGameEvent proto) =>
        new()
        {
            Id = proto.Id,
            Code = proto.Code,
            DateSince = proto.DateSince,
            DateUntil = proto.DateUntil,
            CurrentDay = proto.CurrentDay,
            DurationDays = proto.DurationDays,
            GamePasses = GamePassMapper.Instance.ToOriginalArray(proto.GamePasses),
            Points = proto.Points,
        };
}

public sealed class GamePassMapper : MessageMapper<GamePass, ZenkGamePass>
{
    public static readonly GamePassMapper Instance = new();

    /// <summary>
    /// The constructor indexes the levels by number, so two levels with the same number in one pass
    /// throw an ArgumentException.
    /// </summary>
    public override ZenkGamePass ToOriginal(GamePass proto) =>
        new(
            proto.Id,
            proto.Code,
            proto.KeyItemDefinitionId,
            GamePassLevelMapper.Instance.ToOriginalArray(proto.Levels),
            proto.CurrentLevel
        );
}

public sealed class GamePassLevelMapper : MessageMapper<GamePassLevel, ZenkGamePassLevel>
{
    public static readonly GamePassLevelMapper Instance = new();

    /// <summary>
    /// A level without a reward gets an empty one, never null, because the reward mapper accepts
    /// null.
    /// </summary>
    public override ZenkGamePassLevel ToOriginal(GamePassLevel proto) =>
        new()
        {
            Level = proto.Level,
            MinPoints = proto.MinPoints,
            Reward = ZenkRewardInfoMapper.Instance.ToOriginal(proto.Reward),
        };
}

public sealed class GameChallengeMapper : MessageMapper<CurrentChallenge, ZenkGameChallenge>
{
    public static readonly GameChallengeMapper Instance = new();

    /// <summary>
    /// Missing parts of the message stay null: without a title there is neither name nor
    /// description, and without a reward Reward is null, unlike that of a pass level.
    /// </summary>
    public override ZenkGameChallenge ToOriginal(CurrentChallenge proto) =>
        new()
        {
            Id = proto.GameEventChallengeId,
            Code = proto.Code,
            KeyItemDefinitionId = proto.KeyItemDefinitionId,
            Name = proto.LocalizedTitle?.Name,
            Description = proto.LocalizedTitle is { } title ? FormatTargetPoints(title.Description, proto.TargetPoints) : null,
            Action = proto.Action,
            DayRange = proto.DayRange is { } days ? new Common.DayRange(days.From, days.To) : null,
            Type = proto.Type,
            EventPoints = proto.EventPoints,
            TargetPoints = proto.TargetPoints,
            CurrentPoints = proto.CurrentPoints,
            Reward = proto.Reward is { } reward ? ZenkRewardInfoMapper.Instance.ToOriginal(reward) : null,
        };

    /// <summary>Replaces "{0}" in the text by the target. Texts with other placeholders remain unchanged.</summary>
    public static string FormatTargetPoints(string msg, int targetPoints)
    {
        try
        {
            // With a target of 5, "Win {0} games" becomes "Win 5 games". The invariant culture
            // gives the same digits and separators on each device, so "{0:N0}" turns 1000 into
            // "1,000".
            return string.Format(CultureInfo.InvariantCulture, msg, targetPoints);
        }
        catch (FormatException)
        {
            // Reached by a placeholder without an argument, such as "{1}", or by a single brace.
            // The raw text is shown rather than failing the whole challenge.
            return msg;
        }
    }
}

public sealed class ProgressChallengeResponseMapper : MessageMapper<ProgressChallengeResponse, ZenkProgressChallengeResponse>
{
    public static readonly ProgressChallengeResponseMapper Instance = new();

    public override ZenkProgressChallengeResponse ToOriginal(ProgressChallengeResponse proto)
    {
        // The levels are copied into a new dictionary, so the response doesn't share the message's
        // map.
        var response = new ZenkProgressChallengeResponse
        {
            Completed = proto.Completed,
            ChallengePoints = proto.ChallengePoints,
            EventPoints = proto.EventPoints,
            Levels = new(proto.EventGamePassLevels),
        };
        // Without a reward both arrays stay null, and SetGameChallengeProgress passes them on like
        // that.
        if (proto.ChallengeReward is { } ofChallenge)
        {
            response.ChallengeRewardCurrencies = CurrencyAmountMapper.Instance.ToOriginalArray(ofChallenge.Currencies);
            response.ChallengeRewardInventoryItems = InventoryItemMapper.Instance.ToOriginalArray(ofChallenge.Items);
        }
        // Checked on its own, since either reward can come without the other.
        if (proto.EventReward is { } ofEvent)
        {
            response.EventRewardCurrencies = CurrencyAmountMapper.Instance.ToOriginalArray(ofEvent.Currencies);
            response.EventRewardInventoryItems = InventoryItemMapper.Instance.ToOriginalArray(ofEvent.Items);
        }
        return response;
    }
}

/*
 * Remembers how the player last answered the request to rate the game, and sends new answers to
 * the backend. Load fetches the last answer, the contexts and the reward info; the last two change
 * only there. RateGame, AskLater and DontAskLater block during their request, then replace the
 * last answer with a new object built from the response. Their Async variants run the same methods
 * through ZenkApi.Async. If a request throws, the previous answer stays.
 */
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Inventory;
using Korvanth.Zenk.Inventory.Mappers;
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.RateGame.Mappers;

namespace Korvanth.Zenk.RateGame;

/// <summary>Whether the player has rated the game or wants to be asked later, and the reward.</summary>
public sealed class ZenkRateGameService : ZenkService<ZenkRateGameService>
{
    private readonly RateGameRemoteService _rateGameRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    /// <summary>
    /// Replaced as a whole and never changed in place, so a reader on another thread sees either
    /// the old answer or the new one, not a mixture.
    /// </summary>
    private volatile ZenkLastRateGame? _lastRateGame;
    private volatile ZenkRateContext[] _rateContexts = [];
    private volatile ZenkRewardInfo? _rewardInfo;

    /// <summary>
    /// Null gives false here and in the next two, so a player who has not answered counts as
    /// neither rated, nor later, nor never.
    /// </summary>
    public bool IsRated => _lastRateGame is { IsRated: true };
    public bool IsAskLater => _lastRateGame is { IsAskLater: true };
    public bool IsDontAskLater => _lastRateGame is { IsDontAskLater: true };

    public override void Load()
    {
        var last = _rateGameRemoteService.GetLastRateGame(new GetLastRateGameRequest(), default);
        // A timestamp of 0 or less means that there is no answer yet. The contexts and the reward
        // below are read in that case too.
        _lastRateGame =
            last.Timestamp <= 0
                ? null
                : new ZenkLastRateGame
                {
                    Rate = last.Rate,
                    Message = last.Message.OrNone(),
                    InternalData = last.InternalData.OrNone(),
                    Context = last.Context.OrNone(),
                    DontAskLater = last.DontAskLater,
                    TimestampAskLater = last.TimestampAskLater,
                    Timestamp = last.Timestamp,
                };
        _rateContexts = [.. last.RateContexts.Select(context => new ZenkRateContext(context.Id, context.Data))];
        _rewardInfo = last.Reward == null ? null : ZenkRewardInfoMapper.Instance.ToOriginal(last.Reward);
    }

    public ZenkLastRateGame? GetLastRateGame() => _lastRateGame;

    public ZenkRateContext[] GetRateContexts() => _rateContexts;

    public ZenkRewardInfo? GetReward() => _rewardInfo;

    public Task RateGameAsync(int rate, string? message, string? context, string? internalData) =>
        ZenkApi.Async(() => RateGame(rate, message, context, internalData));

    /// <summary>
    /// Needs the inventory service, because a reward is booked there at once without waiting for
    /// another load.
    /// </summary>
    public void RateGame(int rate, string? message, string? context, string? internalData)
    {
        // Protobuf's setters throw on null, so missing texts are sent as "". The mapper turns them
        // back into null in the response.
        var request = new RateGameRequest
        {
            Rate = rate,
            Message = message ?? "",
            Context = context ?? "",
            InternalData = internalData ?? "",
        };
        var response = RateGameResponseMapper.Instance.ToOriginal(_rateGameRemoteService.RateGame(request, default));
        // Takes the values of the response, not the arguments. The fields left out fall back to
        // false and 0, so a rating of 5 after an earlier "ask later" makes IsRated true and
        // IsAskLater false.
        _lastRateGame = new ZenkLastRateGame
        {
            Rate = response.Rate,
            Message = response.Message,
            InternalData = response.InternalData,
            Context = response.Context,
            Timestamp = response.Timestamp,
        };
        var ops = ZenkInventoryService.Instance!.CreateInventoryOps();
        // Both lists are null when the rating earns nothing.
        ops.Add(response.RewardCurrencies, response.RewardInventoryItems);
        ops.Apply();
    }

    /// <param name="date">When the player may be asked again.</param>
    public Task AskLaterAsync(long date, string? context, string? internalData) =>
        ZenkApi.Async(() => AskLater(date, context, internalData));

    public void AskLater(long date, string? context, string? internalData)
    {
        var request = new AskLaterRequest
        {
            TimestampAskLater = date,
            Context = context ?? "",
            InternalData = internalData ?? "",
        };
        var response = _rateGameRemoteService.AskLater(request, default);
        // Rate stays 0 and DontAskLater false, so only IsAskLater can be true afterwards, and only
        // if the returned time is above 0.
        _lastRateGame = new ZenkLastRateGame
        {
            TimestampAskLater = response.TimestampAskLater,
            InternalData = response.InternalData.OrNone(),
            Context = response.Context.OrNone(),
            Timestamp = response.Timestamp,
        };
    }

    public Task DontAskLaterAsync(string? context, string? internalData) => ZenkApi.Async(() => DontAskLater(context, internalData));

    public void DontAskLater(string? context, string? internalData)
    {
        var request = new DontAskLaterRequest { Context = context ?? "", InternalData = internalData ?? "" };
        var response = _rateGameRemoteService.DontAskLater(request, default);
        // The backend's flag decides, not the call itself: if it returns false, IsDontAskLater
        // stays false. Rate and TimestampAskLater are 0, which clears an earlier rating or delay
        // from this object.
        _lastRateGame = new ZenkLastRateGame
        {
            DontAskLater = response.DontAskLater,
            InternalData = response.InternalData.OrNone(),
            Context = response.Context.OrNone(),
            Timestamp = response.Timestamp,
        };
    }
}

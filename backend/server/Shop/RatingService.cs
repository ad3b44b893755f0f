/*
 * Keeps one answer for each player, which is a rating, a wish to be asked later or a refusal, and
 * pays coins for a rating once. The three answering methods build a record and pass it to Keep,
 * which stamps and stores it. The rewarded column is separate from the record, so it survives when
 * a later answer replaces the rating.
 */
using Korvanth.Zenk.Server.Inventory;

namespace Korvanth.Zenk.Server.Shop;

/// <summary>The player's rating of the game, or when they want to be asked again. A new answer replaces the old one.</summary>
internal sealed class RatingService(Backend backend) : Service(backend), IRateGameRemoteService
{
    private static readonly Bundle _reward = new(Coins: 200);

    private static readonly RateContext[] _contexts =
    [
        new() { Id = "win", Data = """{"Trigger":1,"Value":1,"MinPlayGamesForNew":20,"AskLaterInterval":259200000,"Probability":30}""" },
        new() { Id = "case", Data = """{"Trigger":4,"Value":5,"MinPlayGamesForNew":20,"AskLaterInterval":259200000,"Probability":30}""" },
    ];

    public GetLastRateGameResponse GetLastRateGame(GetLastRateGameRequest request, CancellationToken ct)
    {
        var record =
            Db.First($"SELECT record FROM rating WHERE player = {Me}", row => row.Message<GetLastRateGameResponse>(0))
            ?? new GetLastRateGameResponse();
        // Contexts and reward are added on reading and are not part of the stored answer, so a
        // change to them also reaches players with old records.
        record.RateContexts.Add(_contexts);
        record.Reward = _reward.Describe();
        return record;
    }

    public RateGameResponse RateGame(RateGameRequest request, CancellationToken ct)
    {
        if (request.Rate is < 1 or > 5)
            throw Refused.OutOfRange;
        // The column is checked and not the stored Rate, because AskLater or DontAskLater may have
        // replaced the record since.
        if (Db.Any($"SELECT 1 FROM rating WHERE player = {Me} AND rewarded = 1"))
            throw Refused.RatedAlready;
        var record = new GetLastRateGameResponse
        {
            Rate = request.Rate,
            Message = TextRules.Clean(request.Message, TextLimits.ChatLine, shortest: 0),
            Context = request.Context,
        };
        // This must come before the response is built: it sets the Timestamp read there, and marks
        // the reward as given before Give runs.
        Keep(record, isRated: true);
        return new RateGameResponse
        {
            Rate = record.Rate,
            Message = record.Message,
            Context = record.Context,
            Timestamp = record.Timestamp,
            Reward = new GivenReward { Currencies = { _reward.Money }, Items = { Backend.Belongings.Give(Me, _reward) } },
        };
    }

    public AskLaterResponse AskLater(AskLaterRequest request, CancellationToken ct)
    {
        var record = Keep(new GetLastRateGameResponse { TimestampAskLater = request.TimestampAskLater, Context = request.Context });
        return new AskLaterResponse
        {
            TimestampAskLater = record.TimestampAskLater,
            Context = record.Context,
            Timestamp = record.Timestamp,
        };
    }

    public DontAskLaterResponse DontAskLater(DontAskLaterRequest request, CancellationToken ct)
    {
        var record = Keep(new GetLastRateGameResponse { DontAskLater = true, Context = request.Context });
        return new DontAskLaterResponse
        {
            DontAskLater = true,
            Context = record.Context,
            Timestamp = record.Timestamp,
        };
    }

    private GetLastRateGameResponse Keep(GetLastRateGameResponse record, bool isRated = false)
    {
        record.Timestamp = Now;
        // MAX keeps the mark once it is set: after a rating, AskLater passes false, and MAX(1, 0)
        // stays 1. Timestamp is set first so that the stored record contains it.
        Db.Execute(
            $"""
            INSERT INTO rating VALUES ({Me}, {record}, {isRated})
            ON CONFLICT DO UPDATE SET record = {record}, rewarded = MAX(rewarded, {isRated})
            """
        );
        return record;
    }
}

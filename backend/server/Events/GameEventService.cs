namespace Korvanth.Zenk.Server.Events;

/// <summary>The seasons of the battle pass. Each lasts eight weeks, then the next one begins without any progress.</summary>
internal sealed class GameEventService(Backend backend) : Service(backend), IGameEventRemoteService
{
    private const string Code = "FourYears";

    /// <summary>The length of a season.</summary>
    public const int Days = 56;

    private const long Day = 24L * 60 * 60 * 1000;

    /// <summary>The id of the current season.</summary>
    public string Id => $"{Code}_{Run}";

    /// <summary>The day of the season, from 1.</summary>
    public int Today => (int)((Now - Start) / Day) + 1;

    public GetCurrentGameEventsResponse GetPlayerCurrentGameEvents(CancellationToken ct)
    {
        Welcome(Me);
        return new GetCurrentGameEventsResponse
        {
            GameEvents =
            {
                new CurrentGameEvent
                {
                    Id = Id,
                    Code = Code,
                    DateSince = Start,
                    DateUntil = Start + Days * Day,
                    DurationDays = Days,
                    CurrentDay = Today,
                    Points = Backend.Pass.GetPoints(Me),
                    GamePasses = { Backend.Pass.Describe(Me) },
                },
            },
        };
    }

    public GetCurrentChallengesResponse GetCurrentChallenges(GetCurrentChallengesRequest request, CancellationToken ct)
    {
        var challenges = request.GameEventId == Id ? Backend.Challenges.Get(Me, Today) : [];
        return new GetCurrentChallengesResponse
        {
            Challenges = { challenges.Where(challenge => request.Completed || !challenge.Completed) },
        };
    }

    public GetAllChallengesResponse GetAllChallenges(GetAllChallengesRequest request, CancellationToken ct) =>
        new()
        {
            Challenges =
            {
                request.GameEventId != Id ? []
                : IsTester ? Backend.Challenges.GetAll(Me, Days)
                : Backend.Challenges.Get(Me, Today),
            },
        };

    public ProgressChallengeResponse SetChallengeProgress(ProgressChallengeRequest request, CancellationToken ct)
    {
        Begin(Me);
        var challenge = Backend.Challenges.Progress(Me, request.GameEventChallengeId, request.Points, Today);
        var reward = challenge.Completed ? Backend.Pass.Advance(Me, challenge.EventPoints) : new GivenReward();
        return new ProgressChallengeResponse
        {
            Completed = challenge.Completed,
            ChallengePoints = challenge.CurrentPoints,
            ChallengeReward = new GivenReward(),
            EventPoints = Backend.Pass.GetPoints(Me),
            EventGamePassLevels = { Backend.Pass.GetLevels(Me) },
            EventReward = reward,
        };
    }

    public void SaveChallenge2(string code, string action, int targetPoints, CancellationToken ct)
    {
        if (!IsTester)
            throw Refused.NotAllowed;
        Backend.Challenges.Change(code, action, targetPoints);
    }

    /// <summary>Gives the player all outstanding rewards of the current season.</summary>
    public void Welcome(string player)
    {
        Begin(player);
        Backend.Pass.Advance(player);
    }

    /// <summary>Removes the pass of the last season. The player may have been playing when it ended.</summary>
    public void Begin(string player)
    {
        var gold = Db.First($"SELECT gold FROM event_progress WHERE player = {player} AND event = {Id}", row => (int?)row.Int(0));
        // If the computer's clock was wrong for a while, another season has removed this one's pass.
        if (gold > 0 && !Backend.Belongings.Has(player, BattlePass.GoldItem))
            Backend.Belongings.Give(player, BattlePass.GoldItem);
        if (gold != null)
            return;
        if (Db.Any($"SELECT 1 FROM event_progress WHERE player = {player}"))
            Db.Execute($"DELETE FROM item WHERE player = {player} AND definition = {BattlePass.GoldItem}");
        Db.Execute($"INSERT INTO event_progress VALUES ({player}, {Id}, 0, 0, 0)");
    }

    // Rounded down, because the clock can also be behind the first start.
    private long Run => (long)Math.Floor((double)(Now - Backend.FirstStart) / (Days * Day));
    private long Start => Backend.FirstStart + Run * Days * Day;

    private bool IsTester => Backend.Players.Get(Me).TesterRole.Length > 0;
}

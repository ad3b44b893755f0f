/*
 * Turns a player's points in the current event into levels and gives out the rewards of both
 * passes. The row in event_progress holds the points and, for each pass, the last level whose
 * rewards were given. Advance adds points, compares these marks with the reached level, moves them
 * and gives everything in between as one reward. Buying levels is only another way to add points,
 * so it takes the same path.
 */
using Korvanth.Zenk.Server.Inventory;
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Events;

/// <summary>
/// The levels of a season: forty, each with a reward for everybody and one for owners of the gold pass. Players who buy the gold pass later
/// get the rewards of their past levels.
/// </summary>
internal sealed class BattlePass(Backend backend) : Service(backend)
{
    public const string FreeId = "free";
    public const string GoldId = "gold";
    public const int GoldItem = 606;
    private const int PointsPerLevel = 500;

    private static readonly Level[] _levels =
    [
        .. Table
            .Read("pass")
            .Lines.Select(line => new Level(
                line.Int("level"),
                new Bundle(line.Int("coins"), 0, line.Ints("free")),
                new Bundle(0, 0, line.Ints("gold"))
            )),
    ];

    /// <summary>
    /// Gives 0 for a player without a row, which counts as level 1.
    /// </summary>
    public int GetPoints(string player) =>
        (int)Db.Long($"SELECT points FROM event_progress WHERE player = {player} AND event = {Backend.GameEvents.Id}");

    public GamePass[] Describe(string player) =>
        [
            Describe(FreeId, 0, GetLevel(GetPoints(player)), level => level.Free),
            Describe(GoldId, GoldItem, GetLevel(GetPoints(player)), level => level.Gold),
        ];

    public Dictionary<string, int> GetLevels(string player)
    {
        var level = GetLevel(GetPoints(player));
        return new Dictionary<string, int> { [FreeId] = level, [GoldId] = level };
    }

    /// <summary>Adds points and gives the rewards of all reached levels.</summary>
    public GivenReward Advance(string player, int points = 0)
    {
        var id = Backend.GameEvents.Id;
        Backend.GameEvents.Begin(player);
        Db.Execute($"UPDATE event_progress SET points = points + {points} WHERE player = {player} AND event = {id}");
        var (free, gold) = Db.First(
            $"SELECT free, gold FROM event_progress WHERE player = {player} AND event = {id}",
            row => (row.Int(0), row.Int(1))
        );
        // Read after the update, so the level includes the points just added.
        var level = GetLevel(GetPoints(player));
        var hasGold = Backend.Belongings.Has(player, GoldItem);
        // Without the gold pass, a gold mark that lags behind is no reason to go on. Once the
        // player owns the pass, even a call with 0 points gets past this check.
        if (free == level && (gold == level || !hasGold))
            return new GivenReward();

        // The mark is a level but also the index of the next one, as the array starts at 0. With
        // free = 2 and level = 4, this takes the third and fourth entries.
        var rewards = _levels[free..level].Select(step => step.Free);
        if (hasGold)
            rewards = rewards.Concat(_levels[gold..level].Select(step => step.Gold));
        // Without the pass the gold mark stays put, which keeps the missed gold rewards available
        // for later.
        Db.Execute($"UPDATE event_progress SET free = {level}, gold = {(hasGold ? level : gold)} WHERE player = {player} AND event = {id}");
        return Give(player, [.. rewards]);
    }

    /// <summary>The same, and notifies the player by an event.</summary>
    public void AdvanceAndTell(string player, int points = 0)
    {
        var reward = Advance(player, points);
        To<IGameEventRemoteEventListener>(player)
            .OnGamePassChanged(
                new OnGamePassChangedEvent
                {
                    EventId = Backend.GameEvents.Id,
                    Points = GetPoints(player),
                    Levels = { GetLevels(player) },
                    Reward = reward,
                }
            );
    }

    /// <summary>Raises the player's level to the first point of the new one.</summary>
    public void BuyLevels(string player, int count)
    {
        // Stops at the last level, however many are bought.
        var level = Math.Min(_levels.Length, GetLevel(GetPoints(player)) + count);
        // With 700 points (level 2) and a count of 2, level 4 starts at 1500, so 800 points are
        // added. Points beyond the start of the last level would make the difference negative,
        // hence the lower bound of 0.
        AdvanceAndTell(player, Math.Max(0, (level - 1) * PointsPerLevel - GetPoints(player)));
    }

    private GivenReward Give(string player, Bundle[] rewards)
    {
        var all = new Bundle(
            rewards.Sum(reward => reward.Coins),
            rewards.Sum(reward => reward.Gold),
            [.. rewards.SelectMany(reward => reward.Items)]
        );
        return new GivenReward { Currencies = { all.Money }, Items = { Backend.Belongings.Give(player, all) } };
    }

    /// <summary>
    /// Levels start at 1: 499 points are level 1 and 500 are level 2. Points can grow past the last
    /// level, but the level can't, which keeps the ranges in Advance inside the array.
    /// </summary>
    private static int GetLevel(int points) => Math.Min(_levels.Length, 1 + points / PointsPerLevel);

    private static GamePass Describe(string id, int key, int current, Func<Level, Bundle> reward) =>
        new()
        {
            Id = id,
            Code = id,
            KeyItemDefinitionId = key,
            CurrentLevel = current,
            Levels =
            {
                _levels.Select(level => new GamePassLevel
                {
                    Level = level.Number,
                    MinPoints = (level.Number - 1) * PointsPerLevel,
                    Reward = reward(level).Describe(),
                }),
            },
        };

    private sealed record Level(int Number, Bundle Free, Bundle Gold);
}

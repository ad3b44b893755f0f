using Korvanth.Zenk.Server.Inventory;
using Korvanth.Zenk.Server.Tables;

namespace Korvanth.Zenk.Server.Stats;

/// <summary>
/// The highest experience that a player can have. Clients count their experience themselves, so the backend limits it by reported matches.
/// </summary>
internal sealed class Experience(Backend backend) : Service(backend)
{
    private static readonly Table.Line _levels = Table.Read("levels").Lines[0];
    private static readonly int _highest = _levels.Int("highest");
    private static readonly int _first = _levels.Int("first");
    private static readonly int _more = _levels.Int("more");

    private readonly Pace _warnings = new(backend.World, 1, TimeSpan.FromMinutes(1));

    public void Allow(string player, int amount) => Db.Execute($"UPDATE player SET experience = experience + {amount} WHERE id = {player}");

    /// <summary>Adds experience at once. The client adds the same to its own statistics, which it may store much later or never.</summary>
    public void Add(string player, int amount)
    {
        var (level, xp) = Split(Total(Backend.Stats.Get(player, StatKeys.LevelId), Backend.Stats.Get(player, StatKeys.LevelXp)) + amount);
        Backend.Stats.Set(player, StatKeys.LevelId, level);
        Backend.Stats.Set(player, StatKeys.LevelXp, xp);
    }

    public bool IsAtTop(string player) => Backend.Stats.Get(player, StatKeys.LevelId) >= _highest;

    /// <summary>The player has exchanged all levels for a medal. What remains of earlier matches is lost, too.</summary>
    public void Reset(string player)
    {
        Backend.Stats.Set(player, StatKeys.LevelId, 0);
        Backend.Stats.Set(player, StatKeys.LevelXp, 0);
        Db.Execute($"UPDATE player SET experience = 0 WHERE id = {player}");
    }

    /// <summary>Reduces impossible values, and allows the reward for each new level. Only a medal takes levels away.</summary>
    public void Cut(string player, Dictionary<string, int> values)
    {
        if (!values.ContainsKey(StatKeys.LevelId) && !values.ContainsKey(StatKeys.LevelXp))
            return;
        var (oldLevel, oldXp) = (Backend.Stats.Get(player, StatKeys.LevelId), Backend.Stats.Get(player, StatKeys.LevelXp));
        var level = Math.Clamp(values.GetValueOrDefault(StatKeys.LevelId, oldLevel), 0, _highest);
        var xp = Math.Max(0, values.GetValueOrDefault(StatKeys.LevelXp, oldXp));
        var allowed = Db.Long($"SELECT experience FROM player WHERE id = {player}");
        var gained = Total(level, xp) - Total(oldLevel, oldXp);
        if (gained > allowed)
        {
            if (_warnings.TryCount(player))
                Backend.Log(LogLevel.Warning, $"Player {player} stored {gained} experience, but can have gained {allowed} only");
            (level, xp) = Split(Total(oldLevel, oldXp) + allowed);
        }
        if (level < oldLevel)
            (level, xp) = (oldLevel, oldXp);
        // After a medal, the player reaches the same levels once more.
        for (var reached = oldLevel + 1; reached <= level; reached++)
            Backend.Recipes.Allow(player, MatchRewards.Level, $"level {reached} {Now}");
        Db.Execute($"UPDATE player SET experience = {allowed - Math.Clamp(gained, 0, allowed)} WHERE id = {player}");
        values[StatKeys.LevelId] = level;
        values[StatKeys.LevelXp] = xp;
    }

    private static long Total(int level, int xp) => (long)level * _first + (long)level * (level - 1) / 2 * _more + xp;

    private static (int Level, int Xp) Split(long total)
    {
        var level = 0;
        while (level < _highest && total >= Total(level + 1, 0))
            level++;
        return (level, (int)Math.Min(int.MaxValue, total - Total(level, 0)));
    }
}

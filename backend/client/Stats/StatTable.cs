/*
 * Keeps a table of typed statistics and checks the type on each access. The getter and the setters
 * go through FindStat, which yields the stored object itself, so a setter changes the entry in
 * place. Update copies a single value into the existing entry with the same id, while Replace
 * swaps in a whole new table. No lock is taken here.
 */
using Korvanth.Zenk.Protobuf;
using Korvanth.Zenk.Stats.Exceptions;

namespace Korvanth.Zenk.Stats;

/// <summary>Statistics by their ids. Each type has its own table.</summary>
public abstract class StatTable<T>(Func<T, string> id)
    where T : IStatValue
{
    /// <summary>
    /// Volatile, as Replace publishes a new table that other threads may be reading at that moment.
    /// </summary>
    private volatile Dictionary<string, T> _stats = [];

    public int GetIntStat(string statId) => FindStat(statId, StatDefType.Int).IntValue;

    public void SetIntStatToCache(string statId, int value) => FindStat(statId, StatDefType.Int).IntValue = value;

    public void SetFloatStatToCache(string statId, float value) => FindStat(statId, StatDefType.Float).FloatValue = value;

    public void SetLongStatToCache(string statId, long value) => FindStat(statId, StatDefType.Long).LongValue = value;

    /// <summary>
    /// Throws for an unknown id and for a type outside kinds: asking for an Int entry as Float
    /// fails instead of converting it. With no kinds given, nothing matches.
    /// </summary>
    public T FindStat(string statId, params StatDefType[] kinds)
    {
        if (!_stats.TryGetValue(statId, out var stat))
            throw new ZenkStatsException($"Stat {statId} not found");
        return kinds.Contains(stat.Type) ? stat : throw new ZenkStatsException($"Stat {statId} is not {string.Join(",", kinds)}");
    }

    /// <summary>Updates an existing statistic.</summary>
    internal void Update(T stat)
    {
        switch (stat.Type)
        {
            case StatDefType.Int:
                SetIntStatToCache(id(stat), stat.IntValue);
                break;
            case StatDefType.Float:
                SetFloatStatToCache(id(stat), stat.FloatValue);
                break;
            case StatDefType.Long:
                SetLongStatToCache(id(stat), stat.LongValue);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(stat), stat.Type, "Such a statistic is never updated");
        }
    }

    protected void Replace(IEnumerable<T> stats)
    {
        // Filled before it is published, so readers see the old table or the full new one. If two
        // entries share an id, the last one wins.
        var table = new Dictionary<string, T>();
        foreach (var stat in stats)
            table[id(stat)] = stat;
        _stats = table;
    }
}

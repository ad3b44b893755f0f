/*
 * Holds a player's statistics by name and guards them with one lock. The public setters go through
 * Change, which writes the value and records it as unsent, while the ToCache setters pass no
 * record. To send changes, a caller takes them with GetChanges, transmits them and then hands the
 * same records to ResetChanges. SetStats replaces everything with freshly loaded values and puts
 * the unsent changes on top again.
 */
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Stats;

/// <summary>
/// Thrown for an unknown name or a type that does not fit, and by the service while no statistics
/// are loaded.
/// </summary>
public sealed class ZenkPlayerStatsException(string message) : ZenkException(message);

/// <summary>
/// The statistics of a player, each with a fixed type. For the local player it also stores unsent changes, which are kept when the
/// statistics are loaded again.
/// </summary>
public sealed class ZenkPlayerStats
{
    // Matches, worker threads and events use the object at the same time.
    private readonly Lock _lock = new();
    private readonly Dictionary<string, PlayerStat> _stats = [];
    /// <summary>
    /// One record per name with the newest value: setting a statistic to 3 and then to 5 leaves a
    /// single record with 5.
    /// </summary>
    private readonly Dictionary<string, StorePlayerStat> _changedStats = [];

    /// <summary>Empty for the local player.</summary>
    public string PlayerId { get; }

    public string SeasonId { get; private set; } = "";

    public ZenkPlayerStats(string playerId, Protobuf.Stats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        PlayerId = playerId;
        SetStats(stats);
    }

    /// <summary>
    /// For values that come with a separate season id. If a name occurs twice, the last entry wins.
    /// </summary>
    public ZenkPlayerStats(string playerId, IEnumerable<PlayerStat> stats, string seasonId)
    {
        PlayerId = playerId;
        SeasonId = seasonId;
        foreach (var stat in stats)
            _stats[stat.Name] = stat;
    }

    public int GetIntStat(string apiName) => Read(apiName, stat => stat.IntValue, StatDefType.Int);

    public long GetLongStat(string apiName) => Read(apiName, stat => stat.LongValue, StatDefType.Long);

    /// <summary>
    /// Avgrate statistics are read as floats too.
    /// </summary>
    public float GetFloatStat(string apiName) => Read(apiName, stat => stat.FloatValue, StatDefType.Float, StatDefType.Avgrate);

    /// <summary>
    /// Sets the absolute value, not a difference. The record is kept only if the name exists and
    /// has this type, as Change checks that first.
    /// </summary>
    public void SetIntStat(string apiName, int value) =>
        Change(apiName, StatDefType.Int, stat => stat.IntValue = value, new StorePlayerStat { Name = apiName, StoreInt = value });

    public void SetLongState(string apiName, long value) =>
        Change(apiName, StatDefType.Long, stat => stat.LongValue = value, new StorePlayerStat { Name = apiName, StoreLong = value });

    public void SetFloatStat(string apiName, float value) =>
        Change(apiName, StatDefType.Float, stat => stat.FloatValue = value, new StorePlayerStat { Name = apiName, StoreFloat = value });

    public void IncrementStat(string apiName)
    {
        // Held over both reading and writing, otherwise two threads could both read 4 and both
        // write 5. The inner calls take the lock again, which the same thread may do.
        lock (_lock)
            SetIntStat(apiName, GetIntStat(apiName) + 1);
    }

    // Stores a value of the backend without sending it back.

    public void SetIntStatToCache(string apiName, int value) => Change(apiName, StatDefType.Int, stat => stat.IntValue = value, null);

    public void SetLongStatToCache(string apiName, long value) => Change(apiName, StatDefType.Long, stat => stat.LongValue = value, null);

    public void SetFloatStatToCache(string apiName, float value) =>
        Change(apiName, StatDefType.Float, stat => stat.FloatValue = value, null);

    /// <summary>
    /// Returns the stored object, not a copy. Read and Change therefore hold the lock around this
    /// call and for as long as they use the result.
    /// </summary>
    public PlayerStat FindStat(string apiName, params StatDefType[] kinds)
    {
        lock (_lock)
        {
            if (!_stats.TryGetValue(apiName, out var stat))
                throw new ZenkPlayerStatsException($"Stat {apiName} not found");
            return kinds.Contains(stat.Type)
                ? stat
                : throw new ZenkPlayerStatsException($"Stat {apiName} is not {string.Join(",", kinds)}");
        }
    }

    /// <summary>Returns copies of all unsent changes.</summary>
    public StorePlayerStat[] GetChanges()
    {
        lock (_lock)
            return [.. _changedStats.Values.Select(change => change.Clone())];
    }

    public void ResetChanges()
    {
        lock (_lock)
            _changedStats.Clear();
    }

    /// <summary>Removes sent changes. Newer ones remain for the next time.</summary>
    public void ResetChanges(IEnumerable<StorePlayerStat> sent)
    {
        // Compares by value. If 5 was sent and 6 was set meanwhile, the record now holds 6,
        // differs from the sent one and stays. If the value is 5 again, the record goes, since the
        // backend already has it.
        lock (_lock)
            foreach (var change in sent)
                if (change.Equals(_changedStats.GetValueOrDefault(change.Name)))
                    _changedStats.Remove(change.Name);
    }

    public void SetStats(Protobuf.Stats stats)
    {
        ArgumentNullException.ThrowIfNull(stats);
        lock (_lock)
        {
            SeasonId = stats.SeasonId;
            // Statistics that are missing in the new data disappear.
            _stats.Clear();
            foreach (var stat in stats.Stat)
                _stats[stat.Name] = stat;
            // Unsent changes win over the loaded values, otherwise a reload would undo them
            // locally. A change whose statistic no longer exists is dropped. The loop runs over a
            // copy because it removes entries.
            foreach (var change in _changedStats.Values.ToList())
                if (_stats.TryGetValue(change.Name, out var stat))
                    Apply(change, stat);
                else
                    _changedStats.Remove(change.Name);
        }
    }

    /// <summary>
    /// A record carries its value in one of three fields, and the type of the statistic tells which
    /// one to read.
    /// </summary>
    private static void Apply(StorePlayerStat change, PlayerStat stat)
    {
        switch (stat.Type)
        {
            case StatDefType.Int:
                stat.IntValue = change.StoreInt;
                break;
            case StatDefType.Long:
                stat.LongValue = change.StoreLong;
                break;
            default:
                stat.FloatValue = change.StoreFloat;
                break;
        }
    }

    private T Read<T>(string apiName, Func<PlayerStat, T> value, params StatDefType[] kinds)
    {
        lock (_lock)
            return value(FindStat(apiName, kinds));
    }

    /// <summary>
    /// The lookup comes before the record is stored, so an unknown name or wrong type throws and
    /// leaves no unsent change behind. A null record changes the value only, and an older unsent
    /// change of that name remains.
    /// </summary>
    private void Change(string apiName, StatDefType kind, Action<PlayerStat> set, StorePlayerStat? record)
    {
        lock (_lock)
        {
            set(FindStat(apiName, kind));
            if (record != null)
                _changedStats[apiName] = record;
        }
    }
}

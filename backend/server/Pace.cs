namespace Korvanth.Zenk.Server;

/// <summary>Limits how often something can happen within a period, such as a player's chat messages.</summary>
internal sealed class Pace(WorldThread world, int times, TimeSpan span)
{
    private const int FewestToTidy = 1000;

    private readonly Dictionary<string, Queue<long>> _recent = [];
    private int _tidyAt = FewestToTidy;

    /// <summary>Throws an exception if the limit is exceeded.</summary>
    public void Count(string what)
    {
        if (!TryCount(what))
            throw Refused.TooManyMessages;
    }

    public bool TryCount(string what)
    {
        var now = world.Uptime;
        var moments = GetRecent(what, now);
        if (moments.Count >= times)
            return false;
        moments.Enqueue(now);
        return true;
    }

    /// <summary>Whether the next one would exceed the limit.</summary>
    public bool IsReached(string what) => GetRecent(what, world.Uptime).Count >= times;

    /// <summary>Counts in any case. Returns how long to wait to keep within the limit.</summary>
    public TimeSpan Delay(string what)
    {
        var now = world.Uptime;
        var moments = GetRecent(what, now);
        var at = moments.Count < times ? now : Math.Max(now, moments.Dequeue() + (long)span.TotalMilliseconds);
        moments.Enqueue(at);
        return TimeSpan.FromMilliseconds(at - now);
    }

    public void Forget(string what) => _recent.Remove(what);

    private Queue<long> GetRecent(string what, long now)
    {
        if (!_recent.TryGetValue(what, out var moments))
        {
            Tidy(now);
            _recent.Add(what, moments = new Queue<long>());
        }
        while (moments.TryPeek(out var oldest) && now - oldest >= span.TotalMilliseconds)
            moments.Dequeue();
        return moments;
    }

    private void Tidy(long now)
    {
        if (_recent.Count < _tidyAt)
            return;
        foreach (var (what, _) in _recent.Where(entry => entry.Value.All(moment => now - moment >= span.TotalMilliseconds)).ToArray())
            _recent.Remove(what);
        _tidyAt = Math.Max(FewestToTidy, 2 * _recent.Count);
    }
}

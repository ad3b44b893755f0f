namespace Korvanth.Zenk.Server.Matchmaking;

/// <summary>
/// Knows who has not accepted a found match, or has left it. All others then have to search again. The second time in ten minutes, the player
/// has to pause.
/// </summary>
internal sealed class Lapses
{
    // In milliseconds.
    private const long Memory = 10 * 60 * 1000;
    private const long Pause = 5 * 60 * 1000;

    private readonly Dictionary<string, (long At, long PauseEnd)> _last = [];

    public void Add(string playerId, long now)
    {
        foreach (var (known, lapse) in _last)
            if (now - lapse.At > Memory)
                _last.Remove(known);
        _last[playerId] = (now, _last.ContainsKey(playerId) ? now + Pause : 0);
    }

    /// <summary>Returns when the player may search again. 0 if they never had to pause.</summary>
    public long GetPauseEnd(string playerId) => _last.GetValueOrDefault(playerId).PauseEnd;
}

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Finds the shots of another player's gun that are due now. Snapshots are played several times and a little too early, so
/// the same shots arrive several times, mostly too early.
/// </summary>
public sealed class ShotReplay
{
    private const int Remembered = 10;

    private readonly List<SyncShotData> _received = [];
    private readonly List<SyncShotData> _due = [];
    private float _lastTime = -1;

    public void Clear()
    {
        _received.Clear();
        _lastTime = -1;
    }

    /// <param name="now">By the shooter's clock.</param>
    /// <returns>The due shots in order, each only once. The list is reused by the next call.</returns>
    public List<SyncShotData> Next(List<SyncShotData> shotEvents, float now)
    {
        if (shotEvents.Count > 0 && !_received.Contains(shotEvents[0]))
            _received.AddRange(shotEvents);
        if (_received.Count > Remembered)
            _received.RemoveRange(0, _received.Count - Remembered);

        _due.Clear();
        foreach (var happened in _received)
            if (happened.time > _lastTime && happened.time < now)
                _due.Add(happened);
        if (_due.Count > 0)
            _lastTime = _due[^1].time;
        return _due;
    }
}

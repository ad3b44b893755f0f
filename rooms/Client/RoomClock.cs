namespace Korvanth.Rooms.Client;

/// <summary>
/// The server's clock as this client sees it. The fastest answer of many requests is used, because it is the least delayed. The displayed
/// time follows smoothly and never runs backwards.
/// </summary>
internal sealed class RoomClock(TimeProvider clock)
{
    private const double LargestSmoothed = 0.1;

    /// <summary>In seconds. Smaller contradictions come from a busy server.</summary>
    private const double ShortestSleep = 1;

    private readonly (double RoundTrip, double Offset)[] _answers = new (double, double)[16];
    private int _count;
    private double _offset;
    private double _slew;

    private double _shown;
    private double _shownAt;

    /// <summary>Local seconds, only useful for differences.</summary>
    public double Local => (double)clock.GetTimestamp() / clock.TimestampFrequency;

    /// <summary>Seconds since the server started, at the last <see cref="Advance"/>.</summary>
    public double Server => _shown;

    /// <summary>Asks more often until the estimate is reliable.</summary>
    public double Interval => _count < 12 ? 0.1 : 1;

    public void Reset()
    {
        _count = 0;
        _offset = _slew = 0;
        _shown = _shownAt = 0;
    }

    public void Answer(double askedAt, double serverTime)
    {
        var now = Local;
        var roundTrip = now - askedAt;
        if (!(roundTrip >= 0) || !double.IsFinite(serverTime))
            return;
        var offset = serverTime + roundTrip / 2 - now;
        // This computer has slept, and its clock has stood still. The earlier answers are wrong now.
        if (Math.Abs(offset - _offset) > roundTrip / 2 + ShortestSleep)
            _count = 0;
        _answers[_count++ % _answers.Length] = (roundTrip, offset);
        _offset = _answers.Take(_count).MinBy(answer => answer.RoundTrip).Offset;
        _slew = Math.Max(0.001, Math.Abs(now + _offset - Shown(now)));
    }

    /// <summary>Called once a frame.</summary>
    public void Advance()
    {
        if (_count == 0)
            return;
        var now = Local;
        var target = now + _offset;
        var shown = Shown(now);
        var error = target - shown;
        _shown =
            _shownAt == 0 ? target
            : error > LargestSmoothed ? target
            // Waits until the displayed time is reached.
            : error < -LargestSmoothed ? _shown
            : shown + Math.Clamp(error, -_slew * (now - _shownAt), _slew * (now - _shownAt));
        _shownAt = now;
    }

    private double Shown(double now) => _shown + (now - _shownAt);
}
